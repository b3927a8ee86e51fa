#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"
#include "world/subjects/death.h"
#include "world/subjects/fight.h"
#include "world/subjects/inhabitants.h"

using namespace localworld;
using testing::HasSubstr;
using testing::Not;

TEST_F(LivingWorld, ACharmHitsTheRaceThatItIsAssignedTo)
{
    constexpr int Blows = 200;
    aldric.goTo(meadow());
    const auto damageTo = [&](const char* race) {
        TCreature& creature = spawn(world, race, aldric.player.position + QPoint(1, 0));
        creature.health = creature.maxHealth = 100'000;
        for (int blow = 0; blow < Blows; ++blow)
            hurt(world, creature, 1, &aldric.player);
        return creature.maxHealth - creature.health;
    };
    EXPECT_EQ(damageTo("Dog"), Blows);
    EXPECT_GT(damageTo("Wolf"), Blows + 4000) << "he begins with Thornbite on wolves";

    for (int blow = 0; blow < Blows; ++blow)
        hurt(world, spawn(world, "Wolf", aldric.player.position + QPoint(1, 0)), 1000, &aldric.player);
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("takes 0 damage"))) << "of what the first blow has killed";
}

TEST_F(LivingWorld, RaidsAreForetoldAndEndWithTheirCreatures)
{
    constexpr int Minute = 60 * 1000, VillageDistrict = 1;
    const auto news = [&] { return aldric.last<GameserverMessageCyclopediaMapData>(); };
    const auto waitUntil = [&](int time) { aldric.wait(int(time - world.now())); };
    world.isLively = true;
    waitUntil(5 * Minute);
    EXPECT_EQ(int(news().imminent_raid().second_id()), VillageDistrict);
    EXPECT_EQ(news().imminent_raid().value(), 2u);
    TCreature* const boss = world.creature("Uncle Grey");
    ASSERT_TRUE(boss);
    kill(world, *boss, &aldric.player);
    EXPECT_THAT(aldric.texts(), HasSubstr("You find on Uncle Grey"));
    EXPECT_EQ(aldric.last<GameserverMessageScreenshotEvent>().event(), int(EEvent::BossKilled));

    waitUntil(6 * Minute);
    EXPECT_EQ(news().raid().state(), 0);
    EXPECT_THAT(aldric.texts(), HasSubstr("The rats have sent a delegation."));
    const TPosition place{int(news().raid().position().x()), int(news().raid().position().y()),
                          int(news().raid().position().z())};
    int count = 0;
    for (TCreature* const creature : world.creatures()) {
        if (creature->isVisitor && creature->position.isNear(place, 5)) {
            kill(world, *creature, &aldric.player);
            ++count;
        }
    }
    EXPECT_EQ(count, 6);
    EXPECT_EQ(news().raid().state(), 1);
    aldric.wait(Minute);
    EXPECT_FALSE(world.creature("Uncle Grey")) << "he comes back at his next hour";
}
