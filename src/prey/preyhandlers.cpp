#include "prey/preyhandlers.h"

#include "appearances/appearanceinstancefactory.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "shared/numbers.h"
#include "shared/resource.h"
#include "shared/text/texts.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/prey.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::prey {

using namespace protobuf::protocol;

namespace {

enum EPreyAction {
    ListReroll,
    BonusReroll,
    SelectMonsterFromList,
    FreezeAndShowBestiaryMonsters,
    SelectMonsterFromBestiary,
    ChangeAutoPreyExtendType
};
enum EHuntingTaskAction { TaskListReroll, RewardReroll, RaceSelection, StartHunt, CancelHunt, ClaimReward };
/// The kinds of message boxes that are about preys and hunting tasks.
enum EMessageDialog { PreyMessage = 20, PreyError = 21 };

template <typename Enum>
Enum checked(int number, Enum last)
{
    if (number < 0 || number > int(last))
        throw std::invalid_argument("Invalid enum value");
    return Enum(number);
}

int checkedDifficulty(int difficulty)
{
    if (difficulty < 0 || difficulty >= TPreyHuntingTaskReward::UnknownDifficulty)
        throw std::runtime_error("A hunting task has the unknown difficulty " + std::to_string(difficulty) + '.');
    return difficulty;
}

EPreyUnlockOption unlockOptionOf(const auto& message)
{
    return checked(message.unlock_option(), EPreyUnlockOption::Store);
}

TPreyBonus bonusOf(const GameserverMessagePreyData& message)
{
    return {checked(message.bonus_type(), EPreyBonusType::ImprovedLoot), quint16(message.bonus_value()),
            quint8(message.bonus_grade())};
}

GameclientMessagePreyAction preyAction(TPreyId slot, EPreyAction action)
{
    GameclientMessagePreyAction message;
    message.set_slot(slot);
    message.set_action(action);
    return message;
}

GameclientMessagePreyHuntingTaskAction taskAction(TPreyId slot, EHuntingTaskAction action)
{
    GameclientMessagePreyHuntingTaskAction message;
    message.set_slot(slot);
    message.set_action(action);
    return message;
}

}

TPreyProtocolMessageHandler::TPreyProtocolMessageHandler(
    std::shared_ptr<TPreyStorage> preys, std::shared_ptr<TPreyHuntingTaskStorage> tasks,
    std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory)
    : preys(std::move(preys)), tasks(std::move(tasks)), appearanceInstanceFactory(std::move(appearanceInstanceFactory))
{
}

void TPreyProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TPreyProtocolMessageHandler;
    receive(queue, this, &T::handlePreyTimeLeftMessage, &T::handlePreyDataMessage, &T::handlePreyPricesMessage,
            &T::handleResourceBalanceMessage, &T::handleShowMessageDialogMessage, &T::handlePreyHuntingTaskDataMessage,
            &T::handlePreyHuntingTaskBaseDataMessage);
}

void TPreyProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TPreyProtocolMessageHandler::sendPreyAction,
         &TPreyProtocolMessageHandler::sendPreyHuntingTaskAction);
}

void TPreyProtocolMessageHandler::sendBonusReroll(TPreyId slot)
{
    emit sendPreyAction(preyAction(slot, BonusReroll));
}

void TPreyProtocolMessageHandler::sendListReroll(TPreyId slot)
{
    emit sendPreyAction(preyAction(slot, ListReroll));
}

void TPreyProtocolMessageHandler::sendSelectMonsterFromList(TPreyId slot, int index)
{
    auto message = preyAction(slot, SelectMonsterFromList);
    message.set_option(quint32(index));
    emit sendPreyAction(message);
}

void TPreyProtocolMessageHandler::sendFreezeAndShowBestiaryMonsters(TPreyId slot)
{
    emit sendPreyAction(preyAction(slot, FreezeAndShowBestiaryMonsters));
}

void TPreyProtocolMessageHandler::sendSelectMonsterFromBestiary(TPreyId slot, quint16 raceId)
{
    auto message = preyAction(slot, SelectMonsterFromBestiary);
    message.set_race_id(raceId);
    emit sendPreyAction(message);
}

void TPreyProtocolMessageHandler::sendChangeAutoPreyExtendType(TPreyId slot, EPreyAutomaticExtendType type)
{
    auto message = preyAction(slot, ChangeAutoPreyExtendType);
    message.set_bonus_kind(int(type));
    emit sendPreyAction(message);
}

void TPreyProtocolMessageHandler::sendHuntingTaskListReroll(TPreyId slot)
{
    emit sendPreyHuntingTaskAction(taskAction(slot, TaskListReroll));
}

void TPreyProtocolMessageHandler::sendHuntingTaskRaceSelection(TPreyId slot)
{
    emit sendPreyHuntingTaskAction(taskAction(slot, RaceSelection));
}

void TPreyProtocolMessageHandler::sendHuntingTaskStartHunt(TPreyId slot, quint16 raceId, bool bigHuntAmountSelected)
{
    auto message = taskAction(slot, StartHunt);
    message.set_flag(bigHuntAmountSelected);
    message.set_race_id(raceId);
    emit sendPreyHuntingTaskAction(message);
}

void TPreyProtocolMessageHandler::sendHuntingTaskCancelHunt(TPreyId slot)
{
    emit sendPreyHuntingTaskAction(taskAction(slot, CancelHunt));
}

void TPreyProtocolMessageHandler::sendHuntingTaskRewardReroll(TPreyId slot)
{
    emit sendPreyHuntingTaskAction(taskAction(slot, RewardReroll));
}

void TPreyProtocolMessageHandler::sendHuntingTaskClaimReward(TPreyId slot)
{
    emit sendPreyHuntingTaskAction(taskAction(slot, ClaimReward));
}

void TPreyProtocolMessageHandler::handlePreyTimeLeftMessage(const GameserverMessagePreyTimeLeft& message)
{
    preys->setTimeLeft(TPreyId(message.slot()), message.time_left());
}

void TPreyProtocolMessageHandler::handlePreyDataMessage(const GameserverMessagePreyData& message)
{
    const auto slot = TPreyId(message.slot());
    const auto extendType = checked(message.automatic_extend_type(), EPreyAutomaticExtendType::LockPrey);
    const auto monsters = [&] {
        std::vector<TPreyMonsterInfo> list;
        for (const NameAndOutfit& creature : message.creatures())
            list.push_back(createMonsterInfo(creature));
        return list;
    };
    const std::vector<quint16> races(message.race_ids().begin(), message.race_ids().end());

    switch (checked(message.state(), EPreySlotState::WildcardSelection)) {
    case EPreySlotState::Locked:
        preys->setLocked(slot, unlockOptionOf(message));
        break;
    case EPreySlotState::Inactive:
        preys->setInactive(slot);
        break;
    case EPreySlotState::Active:
        preys->setActive(slot, bonusOf(message),
                         message.creatures().empty() ? TPreyMonsterInfo() : createMonsterInfo(message.creatures(0)));
        preys->setTimeLeft(slot, message.time_left());
        break;
    case EPreySlotState::Selection:
        preys->setSelection(slot, monsters());
        break;
    case EPreySlotState::SelectionChangeMonster:
        preys->setSelectionChangeMonster(slot, bonusOf(message), monsters());
        break;
    case EPreySlotState::ListSelection:
        preys->setListSelection(slot, races);
        break;
    case EPreySlotState::WildcardSelection:
        preys->setWildcardSelection(slot, bonusOf(message), races);
        break;
    }
    preys->setTimeUntilFreeListReroll(slot, message.time_until_free_list_reroll());
    preys->setAutomaticExtendType(slot, extendType);
    markCommonRaces();
}

void TPreyProtocolMessageHandler::handlePreyPricesMessage(const GameserverMessagePreyPrices& message)
{
    preys->setListRerollPrice(shared::withinInt(message.list_reroll_price()));
    preys->setBonusRerollPrice(int(message.bonus_reroll_price()));
    preys->setChoosePreyPrice(int(message.choose_prey_price()));
    tasks->setPrices({.goldReroll = shared::withinInt(message.task_list_reroll_price()),
                      .raceSelection = int(message.task_race_selection_price()),
                      .cancelHuntingTask = shared::withinInt(message.task_cancel_price()),
                      .rerollReward = int(message.task_reward_reroll_price())});
}

void TPreyProtocolMessageHandler::handleResourceBalanceMessage(const GameserverMessageResourceBalance& message)
{
    if (message.resource_type() == shared::EResource::PreyWildcards)
        preys->setPreyWildcardAmount(shared::withinInt(message.amount()));
    else if (message.resource_type() == shared::EResource::HuntingTaskTokens)
        tasks->setPreyHuntingTaskTokens(shared::withinInt(message.amount()));
}

void TPreyProtocolMessageHandler::handleShowMessageDialogMessage(const GameserverMessageShowMessageDialog& message)
{
    if (message.message_type() == PreyError) {
        // Of a slot that it doesn't name.
        for (const auto& prey : preys->getPreyData())
            prey->setListAwaited(false);
        for (const auto& task : tasks->getPreyHuntingTaskData())
            task->setListAwaited(false);
    }
    if (message.message_type() == PreyMessage || message.message_type() == PreyError)
        emit requestShowMessageDialog(QString::fromStdString(message.text()));
}

void TPreyProtocolMessageHandler::handlePreyHuntingTaskBaseDataMessage(
    const GameserverMessagePreyHuntingTaskBaseData& message)
{
    std::map<quint16, int> difficulties;
    for (const PreyHuntingTaskRaceAndDifficulty& race : message.races())
        difficulties[quint16(race.race_id())] = checkedDifficulty(race.difficulty());
    tasks->setRaceDifficulties(difficulties);

    std::vector<TPreyHuntingTaskReward> table;
    for (const PreyHuntingTaskDifficultyRewardRating& row : message.reward_ratings())
        table.push_back({.difficulty = checkedDifficulty(row.difficulty()),
                         .rating = quint8(row.reward_rating()),
                         .smallHuntAmount = quint16(row.normal_hunt().amount_to_hunt()),
                         .smallHuntReward = quint16(row.normal_hunt().reward_tokens()),
                         .bigHuntAmount = quint16(row.big_hunt().amount_to_hunt()),
                         .bigHuntReward = quint16(row.big_hunt().reward_tokens())});
    tasks->setRewardTable(table);
}

void TPreyProtocolMessageHandler::handlePreyHuntingTaskDataMessage(const GameserverMessagePreyHuntingTaskData& message)
{
    using enum EHuntingTaskSlotState;
    const auto slot = TPreyId(message.slot());
    const auto state = EHuntingTaskSlotState(message.state());
    if (state >= Locked && state <= Finished) {
        TPreyHuntingTaskData::TContent content{.state = state};
        if (state == Locked)
            content.unlockOption = unlockOptionOf(message);
        if (state >= SelectionGrid) {
            for (const PreyHuntingTaskRaceAndUnlockState& race : message.races())
                content.races.push_back(tasks->describeRace(quint16(race.race_id()), race.unlocked()));
        }
        if (state >= Running) {
            content.races.resize(1);
            content.bigHuntAmountSelected = message.big_hunt_selected();
            content.amountToHunt = quint16(message.amount_to_hunt());
            content.amountHunted = quint16(message.amount_hunted());
            content.rewardRating = quint8(message.reward_rating());
        }
        tasks->setTask(slot, content);
    }
    markCommonRaces();
    tasks->setTimeUntilFreeListReroll(slot, message.time_until_free_list_reroll());
}

void TPreyProtocolMessageHandler::markCommonRaces()
{
    preys->setHuntingTaskRaces(tasks->getRunningTaskRaceIds());
    tasks->markPreySelectedRaces(preys->getActivePreyRaceIds());
}

TPreyMonsterInfo TPreyProtocolMessageHandler::createMonsterInfo(const NameAndOutfit& creature) const
{
    return {
        shared::capitalizeWords(QString::fromStdString(creature.name())),
        appearanceInstanceFactory->createFromOutfitData(creature.outfit(), appearances::ECreatureLookDirection::South)};
}

void TPreyGameActionHandler::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    using namespace input;
    using namespace EGameActionType;
    using payload::TPreySlot;
    act(
        action, this,
        on(RerollPreyList, [this](const TPreySlot& prey) { messageHandler->sendListReroll(prey.preySlot); }),
        [this](const TGameActionSelectPreyMonsterFromList& choice) {
            messageHandler->sendSelectMonsterFromList(choice.preySlot, choice.listIndex);
        },
        on(RerollPreyBonus, [this](const TPreySlot& prey) { messageHandler->sendBonusReroll(prey.preySlot); }),
        [this](const TGameActionChangeAutoPreyExtendType& change) {
            messageHandler->sendChangeAutoPreyExtendType(
                change.preySlot, checked(change.extendType, EPreyAutomaticExtendType::LockPrey));
        },
        on(ShowPreyBestiaryMonsters,
           [this](const TPreySlot& prey) { messageHandler->sendFreezeAndShowBestiaryMonsters(prey.preySlot); }),
        [this](const TGameActionSelectPreyMonsterFromBestiary& choice) {
            messageHandler->sendSelectMonsterFromBestiary(choice.preySlot, quint16(choice.raceId));
        });
}

}
