#pragma once

#include <functional>
#include <memory>
#include <QObject>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::keyboard {

/// Publishes what a button of an action bar is set to do in the current hotkey preset.
class TActionButtonGameActionHandler : public QObject {
    Q_OBJECT

public:
    /// Whether a text casts a spell.
    using TSpellTest = std::function<bool(const QString& text)>;

    TActionButtonGameActionHandler(std::shared_ptr<const config::TClientOptions> clientOptions, TSpellTest isSpell);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    std::shared_ptr<const config::TClientOptions> clientOptions;
    TSpellTest isSpell;
};

}
