#include "dailyreward/dailyrewardgameactionhandler.h"

#include "dailyreward/dailyrewardprotocolmessagehandler.h"
#include "dailyreward/dailyrewardstorage.h"
#include "game/playerdata.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

namespace velmo::dailyreward {

TDailyRewardGameActionHandler::TDailyRewardGameActionHandler(
    std::shared_ptr<TDailyRewardProtocolMessageHandler> messageHandler,
    std::shared_ptr<const game::TPlayerData> playerData, std::shared_ptr<const TDailyRewardStorage> storage)
    : messageHandler(std::move(messageHandler)), playerData(std::move(playerData)), storage(std::move(storage))
{
}

void TDailyRewardGameActionHandler::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    using namespace input::EGameActionType;
    input::act(pGameAction, this,
               input::on(RequestOpenRewardWall, &TDailyRewardGameActionHandler::requestOpenRewardWall),
               input::on(RequestDailyRewardHistory, &TDailyRewardGameActionHandler::requestHistory),
               input::on(CollectFixedItemsDailyReward, &TDailyRewardGameActionHandler::collectFixedItems),
               input::on(CollectPickItemsDailyReward, &TDailyRewardGameActionHandler::collect));
}

void TDailyRewardGameActionHandler::requestOpenRewardWall()
{
    if (playerData->hasReachedMain()) {
        messageHandler->requestOpenRewardWall();
    } else {
        emit publishGameAction(
            input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::RewardWallNotAvailable));
    }
}

void TDailyRewardGameActionHandler::requestHistory()
{
    messageHandler->requestDailyRewardHistory();
}

void TDailyRewardGameActionHandler::collect(const TPickedItems& picked)
{
    messageHandler->collectDailyReward(!storage->rewardWallState().isUsingRewardShrine, picked.items);
}

}
