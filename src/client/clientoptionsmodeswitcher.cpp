#include "client/clientoptionsmodeswitcher.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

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
    input::act(pGameAction, this, [this](const input::TGameActionSwitchClientOptions& wanted) {
        const bool isTutorial = wanted.mode == TutorialMode;
        if (isTutorial == clientOptions->areTutorialOptionsInForce())
            return;

        if (isTutorial)
            clientOptions->switchToTutorialOptions();
        else
            clientOptions->switchToPlayersOptions();
        emit configureSidebarFromClientOptions();
    });
}

}
