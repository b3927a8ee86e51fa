#include "appearances/appearancesfile.h"
#include "dailyreward/dailyrewardprotocolmessagehandler.h"
#include "dailyreward/dailyrewardstorage.h"
#include "velmoprotobuf/protocol/reward.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::dailyreward;
using namespace velmo::protobuf::protocol;

namespace {

struct DailyRewards : testing::Test {
    std::shared_ptr<TDailyRewardStorage> storage = std::make_shared<TDailyRewardStorage>();
    TDailyRewardProtocolMessageHandler handler{storage, appearances()};

    enum EType : quint16 { Flask = 1, Apple };
    static std::shared_ptr<velmo::appearances::TAppearancesManager> appearances()
    {
        TAppearancesFile file;
        file.addObject(Flask).mutable_flags()->set_liquidcontainer(true);
        file.addObject(Apple);
        return file.load();
    }
};

}

TEST_F(DailyRewards, KeepsADeadlineAndJokersOnlyForTheStatesThatHaveThem)
{
    using enum EDailyRewardStreakState;
    const struct {
        int sent;
        EDailyRewardStreakState state;
        quint32 expiry;
        int jokers;
    } cases[] = {
        {int(AlreadyCollected), AlreadyCollected, 0, 0},
        {int(Running), Running, 5000, 2},
        {int(Expired), Expired, 0, 2},
        {99, Frozen, 0, 0},
    };
    for (const auto& c : cases) {
        GameserverMessageOpenRewardWall message;
        message.set_streak_state(c.sent);
        message.set_streak_deadline(5000);
        message.set_jokers_needed_for_collecting(2);
        handler.handleOpenRewardWallMessage(message);
        EXPECT_EQ(storage->dailyRewardStreakState(), c.state);
        EXPECT_EQ(storage->rewardWallState().rewardStreakExpiry, c.expiry) << c.sent;
        EXPECT_EQ(storage->jokersNeededForCollecting(), c.jokers) << c.sent;
    }
}

TEST_F(DailyRewards, ChangesNothingForAWallThatItDoesNotUnderstand)
{
    GameserverMessageOpenRewardWall wall;
    wall.set_reward_streak_length(4);
    handler.handleOpenRewardWallMessage(wall);
    wall.set_reward_streak_length(9);
    wall.set_notice_kind(3);
    EXPECT_THROW(handler.handleOpenRewardWallMessage(wall), std::invalid_argument);
    EXPECT_EQ(storage->rewardWallState().rewardStreakLength, 4);

    GameserverMessageDailyRewardBasic rewards;
    auto* const day = rewards.add_reward_sets();
    day->mutable_first_reward()->set_reward_type(1);
    for (const EType type : {Flask, Apple})
        day->mutable_first_reward()->add_objects()->mutable_object()->set_type_id(type);
    day->mutable_second_reward()->set_reward_type(2);
    handler.handleDailyRewardBasicMessage(rewards);
    rewards.add_reward_sets()->mutable_first_reward()->set_reward_type(7);
    EXPECT_THROW(handler.handleDailyRewardBasicMessage(rewards), std::invalid_argument);
    ASSERT_EQ(storage->dailyRewards().size(), 1u);
    const auto& objects = storage->dailyRewards()[0].free.objects;
    ASSERT_EQ(objects.size(), 1u) << "vessels are left out";
    EXPECT_EQ(objects[0].typeId, Apple);
}
