#include "session/tutorialsessiondumpgamesession.h"

#include "game/gameactionrouter.h"
#include "game/gamesessionmetainfo.h"
#include "input/gameactions.h"
#include "sessiondump/sessiondumpplayer.h"
#include "tutorial/tutorialprogressuploader.h"

namespace velmo::game {

using input::makeGameAction;

TTutorialSessiondumpGameSession::~TTutorialSessiondumpGameSession() = default;

void TTutorialSessiondumpGameSession::initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo)
{
    tutorialMetaInfo = std::dynamic_pointer_cast<TTutorialSessiondumpGameSessionMetaInfo>(metaInfo);
    if (!tutorialMetaInfo)
        throw std::invalid_argument("wrong type of TGameSessionMetaInfo submitted");
    TSessiondumpGameSession::initialize(metaInfo);
    // The newcomer's own settings wait for his own game.
    characterId = 0;

    progressUploader = std::make_shared<tutorial::TTutorialProgressUploader>(
        tutorialMetaInfo->progressServiceUrl, tutorialMetaInfo->clientSessionId, tutorialMetaInfo->characterName,
        std::make_shared<shared::TJsonDocumentHttpPostSender>());
}

void TTutorialSessiondumpGameSession::start()
{
    TSessiondumpGameSession::start();
    isInTutorialMode = true;
    gameActionRouter->handleGameAction(makeGameAction<input::TGameActionChangeTutorialModeEnabled>(true));
}

void TTutorialSessiondumpGameSession::quit()
{
    endTutorialMode();
    TSessiondumpGameSession::quit();
}

void TTutorialSessiondumpGameSession::onSessiondumpFinished()
{
    // The player tells it with every step.
    if (std::exchange(isFinished, true))
        return;
    endTutorialMode();
    emit disconnected();
}

void TTutorialSessiondumpGameSession::endTutorialMode()
{
    if (!std::exchange(isInTutorialMode, false))
        return;
    gameActionRouter->handleGameAction(makeGameAction<input::TGameActionRemoveAllTutorialMarkers>());
    gameActionRouter->handleGameAction(makeGameAction<input::TGameActionChangeTutorialModeEnabled>(false));
}

}
