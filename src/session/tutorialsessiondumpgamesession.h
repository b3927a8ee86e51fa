#pragma once

#include "session/sessiondumpgamesession.h"

namespace velmo::effects {
class TEffectGameActionHandler;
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
/// what they ask for. The client is in tutorial mode from start until the session ends, in whatever way.
class TTutorialSessiondumpGameSession : public TSessiondumpGameSession {
    Q_OBJECT

public:
    using TSessiondumpGameSession::TSessiondumpGameSession;
    ~TTutorialSessiondumpGameSession() override;

    /// Waits for the hints. Throws std::runtime_error or std::invalid_argument when they can't be loaded or make no
    /// sense.
    void initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo) override;
    void start() override;
    void quit() override;

protected:
    void processReplayStep() override;
    void onSessiondumpFinished() override { end(); }

private:
    void createGameActionHandlers();
    /// TSessiondumpPlayer::Never when all hints are finished.
    qint64 nextHintTime() const;
    void publishDueHints(qint64 time);
    /// The recorded character gets the newcomer's name and looks.
    void disguisePlayerCreature();
    void endTutorialMode();

    std::shared_ptr<TTutorialSessiondumpGameSessionMetaInfo> tutorialMetaInfo;
    std::shared_ptr<tutorial::TSessiondumpHints> hints;
    std::shared_ptr<tutorial::TSessiondumpHintsProcessor> hintsProcessor;
    std::shared_ptr<tutorial::TTutorialProgressUploader> progressUploader;
    std::shared_ptr<tutorial::TTutorialSessiondumpGameActionHandler> tutorialGameActionHandler;
    std::shared_ptr<effects::TEffectGameActionHandler> effectGameActionHandler;
    bool isInTutorialMode = false;
};

}
