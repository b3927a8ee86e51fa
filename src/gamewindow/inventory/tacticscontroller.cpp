#include "gamewindow/inventory/tacticscontroller.h"

#include "config/characterconfigurationmanager.h"
#include "config/clientoptions.h"
#include "config/sidebaroptions.h"
#include "creatures/creaturestorage.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

namespace velmo::gamewindow {

using namespace input;
using config::TTactics;

TTacticsController::TTacticsController(std::shared_ptr<config::TClientOptions> clientOptions)
    : clientOptions(std::move(clientOptions))
{
}

void TTacticsController::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    sessionConnections.disconnectAll();
    gameSession = std::move(session);
    if (!gameSession)
        return;

    sessionConnections.follow(gameSession->getPlayerData(), &game::TPlayerData::playerDataChanged, this,
                              &TTacticsController::onPlayerDataChanged);
    sessionConnections.follow(gameSession->getSidebarOptions(), &config::TSidebarOptions::sidebarPanelsOptionsChanged,
                              this, &TTacticsController::onOptionsChanged);
    show({});
    onPlayerDataChanged();
}

void TTacticsController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    if (!gameSession)
        return;

    act(
        action, this, [this](const TGameActionSetCombatMode& request) { onCombatModeRequested(request.mode); },
        [this](const TGameActionSetPvPMode& request) { onPvPModeRequested(request.mode); },
        [this](const TGameActionSetChaseOpponents& request) { onChaseModeChangeRequested(request.enabled); },
        [this](const TGameActionSetSecureMode& request) { onSecureModeEnabledRequested(request.enabled); },
        on(EGameActionType::ToggleChaseOpponents, [this] { onChaseModeChangeRequested(!chaseEnabled()); }),
        on(EGameActionType::ToggleSecureMode, [this] { onSecureModeEnabledRequested(!secureModeEnabled()); }),
        on(EGameActionType::PlayerStartedToWalk, &TTacticsController::onPlayerStartedToWalk));
}

template <typename Value>
void TTacticsController::request(Value TTactics::*member, Value value)
{
    TTactics wanted = tactics;
    wanted.*member = value;
    if (!show(wanted))
        return;
    save();
    emit publishGameAction(makeGameAction<TGameActionSetTactics>(tactics));
}

void TTacticsController::onCombatModeRequested(int mode)
{
    if (mode >= Offensive && mode <= Defensive)
        request(&TTactics::combatMode, mode);
}

void TTacticsController::onPvPModeRequested(int mode)
{
    if (mode >= Dove && mode <= RedFist)
        request(&TTactics::pvpMode, mode);
}

void TTacticsController::onChaseModeChangeRequested(bool chaseOpponents)
{
    request(&TTactics::chaseOpponents, chaseOpponents);
}

void TTacticsController::onSecureModeEnabledRequested(bool enabled)
{
    request(&TTactics::secureModeEnabled, enabled);
}

void TTacticsController::onPlayerStartedToWalk()
{
    if (!clientOptions->getBoolOption(config::AutoChaseEnabled) &&
        gameSession->getCreatureStorage()->getAttackTargetId() != 0)
        onChaseModeChangeRequested(false);
}

bool TTacticsController::show(const TTactics& newTactics)
{
    if (std::exchange(tactics, newTactics) == newTactics)
        return false;
    emit tacticsChanged();
    return true;
}

void TTacticsController::save()
{
    if (!gameSession || !gameSession->getCharacterConfigurationManager()->isConfigurationLoaded())
        return;
    const auto options = gameSession->getSidebarOptions();
    config::TSidebarPanelsOptions panels = options->sidebarPanelsOptions();
    panels.tactics = tactics;
    options->setSidebarPanelsOptions(panels);
}

void TTacticsController::onPlayerDataChanged()
{
    const auto player = gameSession->getPlayerData();
    if (player->areTacticsKnown()) {
        show({player->combatMode(), player->chaseEnabled(), player->secureModeEnabled(), player->pvpMode()});
        save();
    }
    if (std::exchange(mayChoosePvpMode, player->exportModeButtonEnable()) != player->exportModeButtonEnable())
        emit exportModeButtonEnableChanged();
}

void TTacticsController::onOptionsChanged()
{
    if (gameSession->getPlayerData()->areTacticsKnown())
        return;
    const TTactics& stored = gameSession->getSidebarOptions()->sidebarPanelsOptions().tactics;
    show({stored.combatMode, stored.chaseOpponents, tactics.secureModeEnabled, tactics.pvpMode});
}

}
