#include "appearances/appearanceinstancefactory.h"
#include "prey/preyhandlers.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/prey.pb.h"

#include <gmock/gmock.h>

using namespace velmo::prey;
using namespace velmo::protobuf::protocol;

namespace {

class Prey : public testing::Test {
protected:
    std::shared_ptr<TPreyStorage> preys = std::make_shared<TPreyStorage>();
    std::shared_ptr<TPreyHuntingTaskStorage> tasks = std::make_shared<TPreyHuntingTaskStorage>();
    TPreyProtocolMessageHandler handler{preys, tasks, nullptr};

    GameserverMessagePreyData prey(EPreySlotState state, int slot = 0)
    {
        GameserverMessagePreyData message;
        message.set_slot(quint32(slot));
        message.set_state(int(state));
        message.set_unlock_option(0);
        message.set_bonus_type(3);
        message.set_bonus_value(34);
        message.set_bonus_grade(7);
        message.set_time_until_free_list_reroll(60);
        message.set_automatic_extend_type(1);
        return message;
    }

    GameserverMessagePreyHuntingTaskData task(EHuntingTaskSlotState state, std::vector<quint32> races)
    {
        GameserverMessagePreyHuntingTaskData message;
        message.set_slot(1);
        message.set_state(int(state));
        message.set_amount_to_hunt(12);
        message.set_amount_hunted(9);
        message.set_reward_rating(3);
        for (const quint32 race : races)
            message.add_races()->set_race_id(race);
        return message;
    }
};

}

TEST_F(Prey, AStateWithoutItsListIsInactive)
{
    const auto& slot = *preys->getPreyData()[0];
    auto choice = prey(EPreySlotState::WildcardSelection);
    handler.handlePreyDataMessage(choice);
    EXPECT_EQ(slot.getState(), EPreySlotState::Inactive);

    choice.add_race_ids(21);
    choice.add_race_ids(22);
    handler.handlePreyDataMessage(choice);
    EXPECT_EQ(slot.getState(), EPreySlotState::WildcardSelection);
    EXPECT_EQ(slot.getMonsterRaceList(), (std::vector<quint16>{21, 22}));
    EXPECT_EQ(slot.getBonus(), (TPreyBonus{EPreyBonusType::ImprovedLoot, 34, 7}));

    handler.handlePreyDataMessage(prey(EPreySlotState::Locked));
    EXPECT_EQ(slot.getState(), EPreySlotState::Locked);
    EXPECT_TRUE(slot.getMonsterRaceList().empty());
}

TEST_F(Prey, UnknownNumbersChangeNothing)
{
    EXPECT_FALSE(preys->hasReceivedAllSlots());
    for (int slot = 0; slot < 5; ++slot)
        EXPECT_NO_THROW(handler.handlePreyDataMessage(prey(EPreySlotState::Locked, slot)));
    EXPECT_TRUE(preys->hasReceivedAllSlots());
    EXPECT_THROW(handler.handlePreyDataMessage(prey(EPreySlotState(99))), std::exception);
    auto odd = prey(EPreySlotState::Inactive);
    odd.set_automatic_extend_type(9);
    EXPECT_THROW(handler.handlePreyDataMessage(odd), std::exception);
    EXPECT_EQ(preys->getPreyData()[0]->getState(), EPreySlotState::Locked);
}

TEST_F(Prey, ATaskKnowsWhatItPays)
{
    GameserverMessagePreyHuntingTaskBaseData table;
    auto* const race = table.add_races();
    race->set_race_id(44);
    race->set_difficulty(2);
    for (const quint32 tokens : {1u, 9u}) {
        auto* const row = table.add_reward_ratings();
        row->set_difficulty(2);
        row->set_reward_rating(3);
        row->mutable_normal_hunt()->set_amount_to_hunt(12);
        row->mutable_normal_hunt()->set_reward_tokens(tokens);
    }
    handler.handlePreyHuntingTaskBaseDataMessage(table);
    handler.handlePreyHuntingTaskDataMessage(task(EHuntingTaskSlotState::Running, {44}));

    const auto& content = tasks->getPreyHuntingTaskData()[1]->getContent();
    EXPECT_EQ(content.amountHunted, 9);
    EXPECT_EQ(content.races.at(0).reward(3).smallHuntReward, 9) << "the later row counts";
    EXPECT_EQ(content.races.at(0).reward(5).smallHuntReward, 0);
    EXPECT_EQ(tasks->getRunningTaskRaceIds(), std::set<quint16>{44});
    EXPECT_EQ(preys->getPreyData()[2]->getHuntingTaskRaces(), std::set<quint16>{44}) << "the preys mark it";

    EXPECT_NO_THROW(handler.handlePreyHuntingTaskDataMessage(task(EHuntingTaskSlotState(42), {})));
    EXPECT_EQ(content.state, EHuntingTaskSlotState::Running);
    EXPECT_NO_THROW(handler.handlePreyHuntingTaskDataMessage(task(EHuntingTaskSlotState::Finished, {})));
}

TEST_F(Prey, EachMessageMarksTheTasksAnew)
{
    std::vector<int> changes(SlotCount);
    for (const auto& data : tasks->getPreyHuntingTaskData())
        QObject::connect(data.get(), &TPreyHuntingTaskData::preyHuntingTaskChanged, [&] { ++changes[data->slot]; });
    handler.handlePreyDataMessage(prey(EPreySlotState::Locked));
    EXPECT_THAT(changes, testing::Each(1));
}

TEST_F(Prey, NoPriceIsSoHighThatItTurnsNegative)
{
    GameserverMessagePreyPrices prices;
    prices.set_list_reroll_price(0xFFFFFFFF);
    prices.set_task_list_reroll_price(0xFFFFFFFF);
    prices.set_task_cancel_price(0xFFFFFFFF);
    handler.handlePreyPricesMessage(prices);
    EXPECT_GT(preys->getListRerollPrice(), 0);
    EXPECT_GT(tasks->getPrices().goldReroll, 0);
    EXPECT_GT(tasks->getPrices().cancelHuntingTask, 0);
}
