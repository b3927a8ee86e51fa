#pragma once

#include "session/sessiondumpgamesession.h"

namespace velmo::effects {
class TEffectGameActionHandler;
}
namespace velmo::shared {
class TDownloadPool;
}
namespace velmo::tutorial {
class TSessiondumpHints;
class TSessiondumpHintsProcessor;
class TTutorialProgressUploader;
class TTutorialSessiondumpGameActionHandler;
}

namespace velmo::game {

struct TTutorialSessiondumpGameSessionMetaInfo;

/// Plays a recorded session for a newcomer as if it were his own character, and stops at the hints until he has done
/// what they ask for. From the moment when the hints are there until the session ends, in whatever way, the client is
/// in tutorial mode.
class TTutorialSessiondumpGameSession : public TSessiondumpGameSession {
    Q_OBJECT

public:
    using TSessiondumpGameSession::TSessiondumpGameSession;
    ~TTutorialSessiondumpGameSession() override;

    void initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo) override;
    /// The replay begins as soon as the hints are loaded. When they can't be, or make no sense, it is a
    /// connectionError.
    void start() override;
    void quit() override;

protected:
    void processReplayStep() override;
    void onSessiondumpFinished() override { end(); }

private:
    void startWithHints(const QByteArray& document);
    void failToLoadHints(const QString& reason);
    void createGameActionHandlers();
    /// TSessiondumpPlayer::Never when all hints are finished.
    qint64 nextHintTime() const;
    void publishDueHints(qint64 time);
    /// The recorded character gets the newcomer's name, and the tutorial's outfit for his sex.
    void disguisePlayerCreature();
    void endTutorialMode();

    std::shared_ptr<TTutorialSessiondumpGameSessionMetaInfo> tutorialMetaInfo;
    std::shared_ptr<shared::TDownloadPool> hintsDownload;
    /// Null until they are loaded.
    std::shared_ptr<tutorial::TSessiondumpHints> hints;
    std::shared_ptr<tutorial::TSessiondumpHintsProcessor> hintsProcessor;
    std::shared_ptr<tutorial::TTutorialProgressUploader> progressUploader;
    std::shared_ptr<tutorial::TTutorialSessiondumpGameActionHandler> tutorialGameActionHandler;
    std::shared_ptr<effects::TEffectGameActionHandler> effectGameActionHandler;
    bool isInTutorialMode = false;
};

}
