#include "gamewindow/inventory/playerstatuscontroller.h"

#include "creatures/creature.h"
#include "dailyreward/dailyrewardprotocolmessagehandler.h"
#include "game/blessings.h"
#include "game/igamesession.h"

namespace velmo::gamewindow {

using creatures::TCreature;

namespace {

/// True when the value is a new one.
template <typename Value>
bool change(Value& member, const Value& value)
{
    return std::exchange(member, value) != value;
}

}

void TPlayerStatusController::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    sessionConnections.disconnectAll();
    playerData = session ? session->getPlayerData() : nullptr;
    if (!playerData)
        return;

    sessionConnections.follow(playerData, &game::TPlayerData::playerDataChanged, this,
                              &TPlayerStatusController::onPlayerDataChanged);
    sessionConnections.follow(session, &game::IGameSession::playerCreatureAddedToCreatureStorage, this,
                              &TPlayerStatusController::onPlayerCreatureAdded);
    sessionConnections.follow(session->getDailyRewardProtocolMessageHandler(),
                              &dailyreward::TDailyRewardProtocolMessageHandler::restingAreaStateChanged, this,
                              &TPlayerStatusController::onRestingAreaStateChanged);
    onRestingAreaStateChanged(false, false, {});
    onPlayerCreatureAdded(session->getPlayerCreature());
}

void TPlayerStatusController::onPlayerCreatureAdded(const std::weak_ptr<TCreature>& player)
{
    playerCreature = player;
    for (const auto changed : {&TCreature::playerKillerMarkChanged, &TCreature::playerGuildFlagChanged})
        sessionConnections.follow(player.lock(), changed, this, &TPlayerStatusController::onPlayerDataChanged);
    onPlayerDataChanged();
}

void TPlayerStatusController::onPlayerDataChanged()
{
    if (change(soulPoints, int(playerData->soulPoints())))
        emit soulpointsChanged();

    const bool isBoostNew = change(hasCapacityBoost, playerData->baseCapacity() < playerData->capacity());
    if (change(freeCapacity, std::max(playerData->freeCapacity(), 0)) || isBoostNew)
        emit capacityChanged();

    adventurersBlessing = playerData->hasAdventurersBlessing();
    const bool isStatusNew = change(blessingStatus, playerData->blessingStatus());
    if (change(blessings, playerData->blessings()) || isStatusNew)
        emit blessingChanged();

    const auto creature = playerCreature.lock();
    TPlayerCondition now = condition;
    now.states = playerData->playerStates();
    now.isHungry = playerData->food().count() == 0;
    now.playerKillerFlag = creature ? creature->getPlayerKillerMark() : 0;
    now.hasGuildWarFlag = creature && creature->isInGuildWar();
    setCondition(now);
}

void TPlayerStatusController::onRestingAreaStateChanged(bool inRestingArea, bool hasBonus, const QString& bonusText)
{
    TPlayerCondition now = condition;
    now.inRestingArea = inRestingArea;
    now.restingAreaHasBonus = hasBonus;
    now.restingAreaText = bonusText;
    setCondition(now);
}

void TPlayerStatusController::setCondition(const TPlayerCondition& newCondition)
{
    if (!change(condition, newCondition))
        return;
    playerStates = createPlayerStateInfos(condition);
    emit playerStatesChanged();
}

QString TPlayerStatusController::blessingButtonColor() const
{
    using enum game::EBlessingStatus;
    return blessingStatus == Full ? "green" : blessingStatus == Some ? "gold" : "grey";
}

QString TPlayerStatusController::blessingsTooltip() const
{
    if (blessings.empty())
        return qtTrId("inventory_blessing_tooltip_empty");

    QStringList names;
    for (const int blessing : blessings)
        names.append(game::blessingName(blessing));
    return qtTrId("inventory_blessing_tooltip").arg(names.join('\n'));
}

}
