#include "gamewindow/panels/hitpointmanabarcontroller.h"

#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/statusbar/statusdisplayswitches.h"

namespace velmo::gamewindow {

using config::EClientOption;

THitpointManabarController::THitpointManabarController(std::shared_ptr<config::TClientOptions> clientOptions)
    : clientOptions(std::move(clientOptions))
{
    connect(this->clientOptions.get(), &config::TClientOptions::statusPanelEnabledChanged, this,
            &THitpointManabarController::visibilityChanged);
}

void THitpointManabarController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    sessionConnections.disconnectAll();
    playerData = session ? session->getPlayerData() : nullptr;
    if (!playerData)
        return;

    sessionConnections.follow(playerData, &game::TPlayerData::playerDataChanged, this,
                              &THitpointManabarController::onPlayerDataChanged);
    onPlayerDataChanged();
}

void THitpointManabarController::onPlayerDataChanged()
{
    using T = THitpointManabarController;
    const auto follow = [this](int& shown, int value, void (T::*changed)()) {
        if (std::exchange(shown, value) != value)
            emit(this->*changed)();
    };
    follow(currentHitpoints, playerData->hitPoints(), &T::currentHitpointsChanged);
    follow(maxHitpoints, playerData->maxHitPoints(), &T::maxHitpointsChanged);
    follow(currentMana, playerData->mana(), &T::currentManaChanged);
    follow(maxMana, playerData->maxMana(), &T::maxManaChanged);
}

bool THitpointManabarController::isVisible() const
{
    return clientOptions->getBoolOption(EClientOption::StatusPanelEnabled);
}

void THitpointManabarController::requestContextMenu()
{
    const auto menu = TContextMenuController::instance;
    if (!menu || !playerData)
        return;

    menu->clearEntries();
    addStatusDisplaySwitches(*menu, *clientOptions);
    menu->showAtCursor();
}

}
