#include "dailyreward/dailyrewardprotocolmessagehandler.h"

#include "appearances/appearancesmanager.h"
#include "dailyreward/dailyrewardstorage.h"
#include "input/gameactions.h"
#include "network/messageconnections.h"
#include "shared/resource.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/reward.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::dailyreward {

using namespace protobuf::protocol;
using input::makeGameAction;

namespace {

/// The server's number.
constexpr int RewardMessageDialog = 40;

[[noreturn]] void throwUnknownValue()
{
    throw std::invalid_argument("invalid enum value");
}

TDailyReward readReward(const DailyReward& message, const appearances::TAppearancesManager& appearances)
{
    if (message.reward_type() != TDailyReward::PickItems && message.reward_type() != TDailyReward::FixedItems)
        throwUnknownValue();
    TDailyReward reward{.kind = TDailyReward::EKind(message.reward_type()),
                        .pickCount = int(message.pick_count()),
                        .preyWildcards = int(message.total_kind_2()),
                        .xpBoost = int(message.total_kind_3())};
    for (const DailyRewardObjectInfo& object : message.objects()) {
        // Without its liquid a vessel says nothing.
        const auto* const type = appearances.findObjectType(quint16(object.object().type_id()));
        if (!type || (!type->liquidpool && !type->liquidcontainer))
            reward.objects.push_back({quint16(object.object().type_id()), QString::fromStdString(object.name()),
                                      object.value(), quint8(object.count())});
    }
    return reward;
}

EDailyRewardStreakState readStreakState(int state)
{
    using enum EDailyRewardStreakState;
    return state >= int(AlreadyCollected) && state <= int(NeverCollected) ? EDailyRewardStreakState(state) : Frozen;
}

}

void TDailyRewardProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using THandler = TDailyRewardProtocolMessageHandler;
    receive(queue, this, &THandler::handleRestingAreaStateMessage, &THandler::handleOpenRewardWallMessage,
            &THandler::handleDailyRewardBasicMessage, &THandler::handleDailyRewardHistoryMessage,
            &THandler::handleCloseRewardWallMessage, &THandler::handleResourceBalanceMessage,
            &THandler::handleDailyRewardCollectionStateMessage, &THandler::handleShowMessageDialogMessage);
}

void TDailyRewardProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using THandler = TDailyRewardProtocolMessageHandler;
    send(this, queue, &THandler::sendOpenRewardWall, &THandler::sendDailyRewardHistory,
         &THandler::sendCollectDailyReward);
}

void TDailyRewardProtocolMessageHandler::publish(int gameActionType)
{
    emit publishGameAction(makeGameAction<input::TGameActionSimple>(gameActionType));
}

void TDailyRewardProtocolMessageHandler::requestOpenRewardWall()
{
    emit sendOpenRewardWall({});
}

void TDailyRewardProtocolMessageHandler::requestDailyRewardHistory()
{
    emit sendDailyRewardHistory({});
}

void TDailyRewardProtocolMessageHandler::collectDailyReward(bool useInstantRewardAccess,
                                                            const TDailyRewardItemWithCountList& objects)
{
    GameclientMessageCollectDailyReward message;
    message.set_flag(useInstantRewardAccess);
    for (const TDailyRewardItemWithCount& object : objects) {
        DailyRewardObjectInfo* info = message.add_objects();
        info->mutable_object()->set_type_id(object.typeId);
        info->set_count(object.count);
    }
    emit sendCollectDailyReward(message);
}

void TDailyRewardProtocolMessageHandler::handleRestingAreaStateMessage(const GameserverMessageRestingAreaState& message)
{
    emit restingAreaStateChanged(message.is_in_resting_area(), message.is_active(),
                                 QString::fromStdString(message.text()));
}

void TDailyRewardProtocolMessageHandler::handleOpenRewardWallMessage(const GameserverMessageOpenRewardWall& message)
{
    if (message.notice_kind() < 0 || message.notice_kind() > int(EDailyRewardCollectRestriction::Refused))
        throwUnknownValue();
    const EDailyRewardStreakState state = readStreakState(message.streak_state());
    const bool isRunning = state == EDailyRewardStreakState::Running;
    const bool needsJokers = isRunning || state == EDailyRewardStreakState::Expired;
    storage->setRewardWallState({.nextDailyRewardPosition = quint8(message.next_reward_position()),
                                 .dailyRewardUnlockTime = message.next_reward_unlock_time(),
                                 .isUsingRewardShrine = message.is_using_reward_shrine(),
                                 .collectRestriction = EDailyRewardCollectRestriction(message.notice_kind()),
                                 .collectRestrictionText = QString::fromStdString(message.notice_text()),
                                 .rewardStreakLength = quint16(message.reward_streak_length()),
                                 .rewardStreakExpiry = isRunning ? message.streak_deadline() : 0});
    storage->setDailyRewardStreakState(state);
    storage->setJokersNeededForCollecting(needsJokers ? quint16(message.jokers_needed_for_collecting()) : 0);
    publish(input::EGameActionType::OpenRewardWallDialog);
}

void TDailyRewardProtocolMessageHandler::handleDailyRewardBasicMessage(const GameserverMessageDailyRewardBasic& message)
{
    std::vector<TDailyRewardSet> days;
    for (const DailyRewardSet& day : message.reward_sets())
        days.push_back({readReward(day.first_reward(), *appearances), readReward(day.second_reward(), *appearances)});
    std::vector<TRestingAreaBonusInfo> bonuses;
    for (const RestingAreaBonusEntry& bonus : message.resting_area_bonuses())
        bonuses.push_back({quint16(bonus.value()), QString::fromStdString(bonus.text())});
    storage->setDailyRewards(std::move(days));
    storage->setRestingAreaBonuses(std::move(bonuses), quint16(message.value_3()));
}

void TDailyRewardProtocolMessageHandler::handleDailyRewardHistoryMessage(
    const GameserverMessageDailyRewardHistory& message)
{
    constexpr int Support = 1, Last = 2;
    std::vector<TDailyRewardHistoryEntry> history;
    for (const DailyRewardHistoryEntry& entry : message.entries()) {
        if (entry.changed_by_support() < 0 || entry.changed_by_support() > Last)
            throwUnknownValue();
        history.push_back({entry.timestamp(), entry.changed_by_support() == Support,
                           QString::fromStdString(entry.description()), quint16(entry.new_reward_streak_length())});
    }
    storage->setDailyRewardHistory(history);
}

void TDailyRewardProtocolMessageHandler::handleCloseRewardWallMessage(const GameserverMessageCloseRewardWall&)
{
    publish(input::EGameActionType::CloseRewardWallDialog);
}

void TDailyRewardProtocolMessageHandler::handleResourceBalanceMessage(const GameserverMessageResourceBalance& message)
{
    if (message.resource_type() == shared::EResource::InstantRewardAccess)
        storage->setInstantRewardAccessAmount(quint32(message.amount()));
    else if (message.resource_type() == shared::EResource::DailyRewardJoker)
        storage->setDailyRewardJokerAmount(quint16(message.amount()));
}

void TDailyRewardProtocolMessageHandler::handleDailyRewardCollectionStateMessage(
    const GameserverMessageDailyRewardCollectionState& message)
{
    publish(message.ready_to_pick_up() ? input::EGameActionType::DailyRewardReadyToPickUp
                                       : input::EGameActionType::DailyRewardNotReadyToPickUp);
    storage->setDailyRewardReadyToPickUp(message.ready_to_pick_up());
}

void TDailyRewardProtocolMessageHandler::handleShowMessageDialogMessage(
    const GameserverMessageShowMessageDialog& message)
{
    if (message.message_type() == RewardMessageDialog) {
        emit publishGameAction(
            makeGameAction<input::TGameActionShowMessageDialog>(QString::fromStdString(message.text())));
    }
}

}
