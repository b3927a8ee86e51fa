#pragma once

#include <memory>
#include <QObject>

namespace velmo::input {
class IGameAction;
}

namespace velmo::tutorial {

class TSessiondumpHintBase;
class TSessiondumpHints;

/// Knows which hint of the tutorial is next, and lets it see what the player does. The session moves it along the
/// recording's time, takes the hints' game actions and publishes them through it.
class TSessiondumpHintsProcessor : public QObject {
    Q_OBJECT

public:
    explicit TSessiondumpHintsProcessor(std::shared_ptr<TSessiondumpHints> hints);

    /// Empty when all hints are finished.
    const std::shared_ptr<TSessiondumpHintBase>& getCurrentHint() const { return currentHint; }
    /// Goes on to the first hint that isn't finished.
    void updateCurrentHint();

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    const std::shared_ptr<TSessiondumpHints> hints;
    std::shared_ptr<TSessiondumpHintBase> currentHint;
};

}
