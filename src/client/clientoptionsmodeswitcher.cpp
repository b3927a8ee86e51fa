#include "client/clientoptionsmodeswitcher.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"

namespace velmo::client {
namespace {

constexpr int TutorialMode = 1;

}

TClientOptionsModeSwitcher::TClientOptionsModeSwitcher(std::shared_ptr<config::TClientOptions> clientOptions)
    : clientOptions(std::move(clientOptions))
{
}

void TClientOptionsModeSwitcher::handleGameAction(std::shared_ptr<input::IGameAction> pGameAction)
{
    if (!pGameAction || pGameAction->getType() != input::TGameActionSwitchClientOptions::Type)
        return;
    const bool isTutorial = static_cast<input::TGameActionSwitchClientOptions&>(*pGameAction).mode == TutorialMode;
    if (isTutorial == clientOptions->areTutorialOptionsInForce())
        return;

    if (isTutorial)
        clientOptions->switchToTutorialOptions();
    else
        clientOptions->switchToPlayersOptions();
    emit configureSidebarFromClientOptions();
}

}
