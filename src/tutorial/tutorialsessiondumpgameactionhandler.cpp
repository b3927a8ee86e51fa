#include "tutorial/tutorialsessiondumpgameactionhandler.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "tutorial/tutorialprogressuploader.h"

namespace velmo::tutorial {

using namespace input;

namespace {

constexpr char LastProgress[] = "TutorialEnd";

/// What TGameActionSwitchClientOptions switches to.
enum EClientOptionsMode { PlayersOwn, OfTutorial };

}

TTutorialSessiondumpGameActionHandler::TTutorialSessiondumpGameActionHandler(
    std::shared_ptr<TTutorialProgressUploader> uploader, const QString& characterName)
    : uploader(std::move(uploader)), characterName(characterName)
{
}

void TTutorialSessiondumpGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    using T = TTutorialSessiondumpGameActionHandler;
    act(pGameAction, this, on(EGameActionType::TutorialProgress, &T::reportProgress),
        on(EGameActionType::ChangeTutorialModeEnabled, &T::changeTutorialMode));
}

void TTutorialSessiondumpGameActionHandler::reportProgress(const payload::TText& progress)
{
    uploader->uploadTutorialProgress(progress.text);
    if (progress.text == LastProgress)
        emit publishGameAction(makeGameAction<TGameActionFinishedTutorialForCharacter>(characterName));
}

void TTutorialSessiondumpGameActionHandler::changeTutorialMode(const payload::TEnabled& mode)
{
    const auto optionsMode = makeGameAction<TGameActionSwitchClientOptions>(mode.enabled ? OfTutorial : PlayersOwn);
    const auto contextMenu = makeGameAction<TGameActionChangeContextMenuEnabled>(!mode.enabled);
    // The end undoes in the reverse order.
    emit publishGameAction(mode.enabled ? optionsMode : contextMenu);
    emit publishGameAction(mode.enabled ? contextMenu : optionsMode);
}

}
