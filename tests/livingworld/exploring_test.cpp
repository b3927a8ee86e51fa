#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "world/subjects/belongings.h"
#include "world/subjects/death.h"
#include "world/subjects/inhabitants.h"

#include <ranges>

using namespace localworld;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

using CyclopediaMapData = GameserverMessageCyclopediaMapData;

constexpr int Village = 1, NorthernWood = 2, Cellars = 11;

class Exploring : public LivingWorld {
protected:
    /// The last news that have such a part.
    CyclopediaMapData newsWith(bool (CyclopediaMapData::*hasPart)() const)
    {
        for (const auto& message : aldric.all<CyclopediaMapData>() | std::views::reverse) {
            if ((message.*hasPart)())
                return message;
        }
        throw std::runtime_error("no such news");
    }
    /// The encyclopedia hides the map, where others are told.
    std::string refusal() { return aldric.last<GameserverMessageShowModalDialog>().text(); }
    void explore(int district)
    {
        GameclientMessageCyclopediaMapAction action;
        action.set_first_id(quint32(district));
        aldric.send(action);
    }
    void donate(int region, int gold)
    {
        GameclientMessageCyclopediaMapAction action;
        action.set_second_id(quint32(region));
        action.set_value(quint64(gold));
        aldric.send(action);
    }
};

}

TEST_F(Exploring, FindsAllPointsOfADistrict)
{
    auto progress = newsWith(&CyclopediaMapData::has_area_unlock).area_unlock();
    EXPECT_THAT(progress.first_area_list(), Contains(Village));
    EXPECT_THAT(progress.second_area_list(), Contains(NorthernWood));
    EXPECT_THAT(progress.second_area_list(), Not(Contains(Cellars)));

    explore(Village);
    EXPECT_EQ(refusal(), "You have found everything there.");
    explore(NorthernWood);
    const auto viewpoints = newsWith(&CyclopediaMapData::has_viewpoints).viewpoints();
    EXPECT_EQ(viewpoints.id(), quint32(NorthernWood));
    ASSERT_EQ(viewpoints.found_size(), 7);

    const int gold = aldric.count("gold coin");
    const qint64 experience = aldric.player.experience;
    for (const auto& viewpoint : viewpoints.found()) {
        const auto& field = viewpoint.position();
        if (viewpoint.state() == 0)
            aldric.goTo(TPosition{int(field.x()), int(field.y()), int(field.z())});
    }
    EXPECT_THAT(aldric.texts(), HasSubstr("(7 of 7)"));
    EXPECT_EQ(aldric.player.experience, experience + 50 * aldric.player.level);
    EXPECT_EQ(aldric.count("gold coin") % 100, gold % 100);
    EXPECT_THAT(newsWith(&CyclopediaMapData::has_area_unlock).area_unlock().first_area_list(), Contains(NorthernWood));
    EXPECT_EQ(newsWith(&CyclopediaMapData::has_viewpoints).viewpoints().id(), 0u);
}

TEST_F(Exploring, TakesGoldForARegionUntilItHasEnough)
{
    constexpr int Heights = 101, LowCountry = 102;
    aldric.player.bankBalance = 100'000;
    const auto amount = [&] {
        const auto news = newsWith(&CyclopediaMapData::has_area_donations);
        for (const auto& donation : news.area_donations().donations()) {
            if (donation.area_id() == Heights)
                return std::pair(int(donation.amount()), donation.active());
        }
        return std::pair(-1, false);
    };
    donate(LowCountry, 100);
    EXPECT_EQ(refusal(), "Nobody there knows what to do with gold.");
    donate(Heights, 4000);
    EXPECT_EQ(amount(), std::pair(4000, false));
    donate(Heights, 4000);
    EXPECT_EQ(amount(), std::pair(5000, true));
    donate(Heights, 1);
    EXPECT_EQ(refusal(), "They have all that they need.");
    TCreature& troll = *world.creature("Frost Troll");
    kill(world, troll);
    aldric.wait(25'000);
    EXPECT_TRUE(troll.isInWorld) << "sooner than elsewhere";
    aldric.wait(3600 * 1000);
    EXPECT_EQ(amount(), std::pair(0, false));
}

TEST_F(Exploring, KnowsTheRacesThatItHasBeaten)
{
    const auto news = [&] { return newsWith(&CyclopediaMapData::has_monster_knowledge).monster_knowledge(); };
    EXPECT_ANY_THROW(news());
    aldric.goTo(meadow());
    const auto meet = [&](const char* race) {
        kill(world, spawn(world, race, aldric.player.position + QPoint(1, 0)), &aldric.player);
    };
    meet("Wolf");
    EXPECT_ANY_THROW(news()) << "he has known wolves for long";
    meet("Cobra");
    EXPECT_TRUE(news().known());
    EXPECT_EQ(int(news().race_id()), world.scenery.things.find("outfit", "Cobra").id);
}
