#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/reward.pb.h"

using namespace localworld;

namespace {

struct TWall {
    int streak = 0;
    int position = 0;
    int jokersNeeded = 0;
    std::vector<std::string> history{};
};

TWall wallOf(TPeer& peer)
{
    peer.send(GameclientMessageOpenRewardWall());
    peer.send(GameclientMessageDailyRewardHistory());
    const auto wall = peer.last<GameserverMessageOpenRewardWall>();
    TWall seen{.streak = int(wall.reward_streak_length()),
               .position = int(wall.next_reward_position()),
               .jokersNeeded = int(wall.jokers_needed_for_collecting())};
    const auto history = peer.last<GameserverMessageDailyRewardHistory>();
    for (const DailyRewardHistoryEntry& entry : history.entries())
        seen.history.push_back(entry.description());
    return seen;
}

}

TEST_F(LivingWorld, TheRewardWallAgreesWithItsHistory)
{
    constexpr int Days = 7;
    const struct {
        const char* name;
        int streak;
        int jokersNeeded;
    } cases[] = {{"Brenna", 2, 1}, {"Corvin", 13, 0}, {"Dagny", 5, 3}, {"Fenna", 0, 0}};
    std::deque<TPeer> others;
    for (const auto& c : cases) {
        const TWall wall = wallOf(others.emplace_back(world, c.name));
        EXPECT_EQ(wall.streak, c.streak) << c.name;
        EXPECT_EQ(wall.jokersNeeded, c.jokersNeeded) << c.name;
        ASSERT_EQ(int(wall.history.size()), c.streak) << c.name;
        EXPECT_EQ(wall.position, c.streak % Days) << c.name;
        if (c.streak > 0)
            EXPECT_EQ(wall.history[0], "Collected day " + std::to_string((c.streak - 1) % Days + 1)) << c.name;
    }
}

TEST_F(LivingWorld, ADailyRewardIsNotedOnce)
{
    GameclientMessageCollectDailyReward collect;
    collect.set_flag(true);
    DailyRewardObjectInfo* const potions = collect.add_objects();
    potions->mutable_object()->set_type_id(quint32(world.scenery.type("antidote potion").id));
    potions->set_count(9);
    wallOf(aldric);
    aldric.send(collect);
    aldric.send(collect);
    const TWall wall = wallOf(aldric);
    EXPECT_EQ(wall.streak, 4);
    EXPECT_EQ(wall.position, 4);
    EXPECT_EQ(wall.history,
              (std::vector<std::string>{"Collected day 4", "Collected day 3", "Collected day 2", "Collected day 1"}));
}
