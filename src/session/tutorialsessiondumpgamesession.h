#pragma once

#include "session/sessiondumpgamesession.h"

namespace velmo::tutorial {
class TTutorialProgressUploader;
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

    /// Waits for the hints. Throws std::runtime_error when they can't be loaded or make no sense.
    void initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo) override;
    void start() override;
    void quit() override;

protected:
    void onSessiondumpFinished() override;

private:
    void endTutorialMode();

    std::shared_ptr<TTutorialSessiondumpGameSessionMetaInfo> tutorialMetaInfo;
    std::shared_ptr<tutorial::TTutorialProgressUploader> progressUploader;
    bool isInTutorialMode = false;
    bool isFinished = false;
};

}
