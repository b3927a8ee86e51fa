#pragma once

#include <memory>
#include <QObject>

namespace velmo::input {
class IGameAction;
}
namespace velmo::input::payload {
struct TEnabled;
struct TText;
}

namespace velmo::tutorial {

class TTutorialProgressUploader;

/// What the tutorial does beyond its recording: it reports the player's progress, tells the client when the character
/// has finished it, and gives the client the tutorial's own options and no context menu while it runs.
class TTutorialSessiondumpGameActionHandler : public QObject {
    Q_OBJECT

public:
    TTutorialSessiondumpGameActionHandler(std::shared_ptr<TTutorialProgressUploader> uploader,
                                          const QString& characterName);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void reportProgress(const input::payload::TText& progress);
    void changeTutorialMode(const input::payload::TEnabled& mode);

    const std::shared_ptr<TTutorialProgressUploader> uploader;
    const QString characterName;
};

}
