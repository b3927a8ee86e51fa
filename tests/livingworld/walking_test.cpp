#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/clientplayer.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/servereffects.pb.h"
#include "velmoprotobuf/protocol/servermap.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/walking.h"

using namespace localworld;

namespace {

/// As paths count their steps.
enum EPathStep { East = 1, North = 3, West = 5, South = 7 };

GameclientMessageGoPath path(std::initializer_list<int> steps)
{
    GameclientMessageGoPath message;
    for (const int step : steps)
        message.add_directions(step);
    return message;
}

}

TEST_F(LivingWorld, TellsAPlayerWhoEntersAboutHimselfAndTheDay)
{
    EXPECT_EQ(aldric.last<GameserverMessageLoginSuccess>().player_creature_id(), aldric.player.id);
    EXPECT_EQ(aldric.last<GameserverMessagePlayerDataCurrent>().level(), 42u);
    EXPECT_EQ(aldric.last<GameserverMessageAmbientLight>().intensity(), 255u);

    aldric.forget();
    world.setTimeOfDay(23, 10);
    EXPECT_EQ(aldric.last<GameserverMessageAmbientLight>().intensity(), 200u);
    EXPECT_EQ(aldric.last<GameserverMessageVelmoTime>().hour(), 23u);
    aldric.wait(1000);
    EXPECT_EQ(aldric.all<GameserverMessageAmbientLight>().size(), 1u) << "only changes are told";
}

TEST_F(LivingWorld, LamppostsBurnFromDuskToMorning)
{
    const auto field = world.scenery.map.fieldsWith(world.scenery.type("lamppost").id).front();
    const TObjectPointer lamp = world.fields[TPosition::of(field)].find("unlit lamppost");
    ASSERT_TRUE(lamp);
    aldric.goTo(*lamp->field + QPoint(0, 1));
    for (const auto& [hour, name] : {std::pair{19, "lamppost"}, {6, "lamppost"}, {7, "unlit lamppost"}}) {
        world.setTimeOfDay(hour);
        aldric.wait(1000);
        EXPECT_EQ(lamp->type->name, name) << hour;
    }
}

TEST_F(LivingWorld, PeopleStrollAboutWithoutWadingIntoTheWater)
{
    world.isStill = false;
    const TCreature& tam = *world.creature("Old Tam");
    aldric.goTo(tam.home + QPoint(0, -2));
    std::set<TPosition> visited;
    for (int second = 0; second < 120; ++second) {
        aldric.wait(1000);
        visited.insert(tam.position);
        ASSERT_FALSE(world.fields[tam.position].isWater()) << second;
    }
    EXPECT_GT(visited.size(), 1u);
}

TEST_F(LivingWorld, StepsTakeTheirTimeAndAPathCanBeStopped)
{
    const TPosition start = meadow();
    aldric.goTo(start);
    aldric.send<GameclientMessageGoNorth>();
    aldric.send<GameclientMessageGoSouthEast>();
    EXPECT_EQ(aldric.player.position - start, QPoint(0, -1)) << "the second step waits for the first";
    aldric.wait(3000);
    EXPECT_EQ(aldric.player.position - start, QPoint(1, 0));

    aldric.send(path({West, West, South, East, North}));
    aldric.wait(5000);
    EXPECT_EQ(aldric.player.position, start);

    aldric.send(path({West, West, West}));
    aldric.send<GameclientMessageStop>();
    aldric.wait(3000);
    EXPECT_EQ(aldric.player.position - start, QPoint(-1, 0));
    EXPECT_EQ(aldric.all<GameserverMessageStop>().size(), 1u);
}

TEST_F(LivingWorld, BlockedAndRefusedStepsSnapBack)
{
    const TPosition start = meadow();
    aldric.goTo(start);
    spawn(world, "Wolf", start + QPoint(0, -1));
    aldric.send<GameclientMessageGoNorth>();
    EXPECT_EQ(aldric.all<GameserverMessageSnapBack>().size(), 1u);
    EXPECT_THAT(aldric.texts(), testing::HasSubstr("A wolf is in the way."));

    world.refusedStep = 2;
    aldric.send(path({East, East, East}));
    aldric.wait(3000);
    EXPECT_EQ(aldric.player.position - start, QPoint(1, 0));
    EXPECT_EQ(aldric.all<GameserverMessageSnapBack>().size(), 2u);

    world.refusedStep = 0;
    lay("locked door", aldric.player.position + QPoint(0, -1));
    aldric.send<GameclientMessageGoNorth>();
    EXPECT_THAT(aldric.texts(), testing::HasSubstr("The door is locked."));
}

TEST_F(LivingWorld, AClosedDoorOpensToAPlayerWhoWalksIntoIt)
{
    const TObjectPointer door = onMap("closed door");
    aldric.goTo(*door->field + QPoint(0, 2));
    aldric.send(path({North, North, North}));
    aldric.wait(5000);
    EXPECT_EQ(door->type->name, "open door");
    EXPECT_EQ(aldric.player.position, *door->field + QPoint(0, -1));
}

TEST_F(LivingWorld, TheWorldLeadsDiagonallyOnlyWhereNoOtherWayIs)
{
    const TPosition start = meadow(), goal = start + QPoint(3, 0);
    aldric.goTo(start);
    ASSERT_TRUE(walkTowards(world, aldric.player, goal));
    EXPECT_EQ(aldric.player.path, (std::deque<QPoint>{{1, 0}, {1, 0}}));

    for (const QPoint step : std::span(Steps).first(StraightSteps))
        lay("locked door", start + step);
    ASSERT_TRUE(walkTowards(world, aldric.player, goal));
    EXPECT_EQ(aldric.player.path.size(), 2u);
    EXPECT_EQ(aldric.player.path.front().manhattanLength(), 2);
}

TEST_F(LivingWorld, TheWorldLeadsAPlayerThroughAClosedDoorButNoMonster)
{
    const TObjectPointer door = onMap("closed door");
    const TPosition outside = *door->field + QPoint(0, 2), inside = *door->field + QPoint(0, -1);
    aldric.goTo(outside);
    const TCreature& cat = spawn(world, "Cat", inside);
    TCreature& rat = spawn(world, "Giant Rat", outside + QPoint(1, 0));
    EXPECT_FALSE(walkTowards(world, rat, cat.position));

    aldric.sendAbout<GameclientMessageFollow>(cat);
    aldric.wait(5000);
    EXPECT_EQ(door->type->name, "open door");
    EXPECT_TRUE(aldric.player.position.isNear(cat.position));
}

TEST_F(LivingWorld, AWayToAMeekAnimalEndsBesideIt)
{
    const TPosition start = meadow();
    aldric.goTo(start);
    TCreature& sheep = spawn(world, "Sheep", start + QPoint(3, 0));
    EXPECT_FALSE(sheep.blocksWay()) << "or clients wouldn't let him set out";
    aldric.forget();
    aldric.send(path({East, East, East}));
    aldric.wait(3000);
    EXPECT_EQ(aldric.player.position - start, QPoint(2, 0));
    EXPECT_EQ(aldric.player.facing, EFacing::East);
    EXPECT_EQ(aldric.all<GameserverMessageStop>().size(), 1u);
    EXPECT_TRUE(aldric.all<GameserverMessageSnapBack>().empty());

    aldric.goTo(start);
    aldric.send(path({East, East, East}));
    world.move(sheep, start + QPoint(3, 3));
    aldric.wait(5000);
    EXPECT_TRUE(aldric.player.position.isNear(sheep.position)) << "although it has strolled on";
}

TEST_F(LivingWorld, WhoWalksPastSomebodyIsNotGreeted)
{
    const TPosition start = meadow() + QPoint(-3, -3);
    aldric.goTo(start);
    TCreature& sheep = spawn(world, "Sheep", start + QPoint(6, 4));
    sheep.kind = ECreatureKind::Person;
    aldric.forget();
    aldric.send(path({East, East, East, East, East, East, South, South, South, South}));
    aldric.wait(8000);
    EXPECT_EQ(aldric.player.position - start, QPoint(6, 3)) << "the first ten steps of a longer way";
    EXPECT_EQ(aldric.all<GameserverMessageSnapBack>().size(), 1u) << "then the client finds the rest of it";
    EXPECT_TRUE(aldric.all<GameserverMessageStop>().empty());
    EXPECT_EQ(aldric.player.client.listener, nullptr);

    aldric.send(path({South, South}));
    aldric.wait(3000);
    EXPECT_EQ(aldric.player.position - start, QPoint(6, 5)) << "past her";

    aldric.send<GameclientMessageGoNorth>();
    EXPECT_EQ(aldric.player.client.listener, &sheep) << "and this is meant for her";
}

TEST_F(LivingWorld, NoWolfReachesTheMarket)
{
    const TCreature& wolf = *world.creature("Wolf");
    const TPosition market = TPosition::of(world.scenery.map.start());
    EXPECT_TRUE(isKeptOut(world, wolf, market));
    EXPECT_FALSE(isKeptOut(world, wolf, wolf.home));
    EXPECT_FALSE(isKeptOut(world, *world.creature("Chicken"), market));
}

TEST_F(LivingWorld, StairsLeadUpAndDownWhileOthersWatch)
{
    TPeer brenna(world, "Brenna");
    const TLocalMap& map = world.scenery.map;
    int climbs = 0;
    for (int z = map.highestFloor(); z <= map.lowestFloor(); ++z) {
        for (int index = 0; index < map.area().width() * map.area().height(); ++index) {
            const TPosition field =
                TPosition{index % map.area().width(), index / map.area().width(), z} + map.area().topLeft();
            if (!map.isWalkable({field.x, field.y, z}) || isFree(world, field) ||
                !world.fields[field].creatures.empty())
                continue;
            aldric.goTo(field);
            brenna.goTo(field);
            aldric.player.path = {field - aldric.player.position};
            walkOn(world, aldric.player);
            aldric.wait(3000);
            brenna.read();
            EXPECT_EQ(std::abs(aldric.player.position.z - z), 1);
            EXPECT_TRUE(isFree(world, freeFieldNear(world, aldric.player.position))) << "a way that ends nowhere";
            ++climbs;
        }
    }
    EXPECT_GE(climbs, 4);
}

TEST_F(LivingWorld, PlayersSeeEachOtherAndTheAnimalsComeAndGo)
{
    world.isStill = false;
    const TCreature& sheep = spawn(world, "Sheep", aldric.player.position);
    TPeer brenna(world, "Brenna");
    std::set<TPosition> pastures;
    for (int round = 0; round < 12; ++round) {
        for (TPeer* peer : {&aldric, &brenna}) {
            const int step = 1 + 2 * world.between(0, 3);
            peer->send(path({step, step, step, step, step, step}));
            peer->wait(1500);
            pastures.insert(sheep.position);
        }
    }
    EXPECT_GT(pastures.size(), 1u);

    brenna.send<GameclientMessageQuitGame>();
    EXPECT_FALSE(brenna.player.isLoggedIn);
    aldric.read();
}

TEST_F(LivingWorld, CrowdedFieldsStayRight)
{
    const TPosition start = meadow();
    aldric.goTo(start);
    TObjects heap;
    for (int count = 0; count < 12; ++count)
        heap.push_back(lay("sword", start + QPoint(1, 0)));
    for (const int step : {East, West}) {
        aldric.send(path({step}));
        aldric.wait(1000);
    }
    for (const TObjectPointer& sword : heap) {
        world.take(*sword);
        aldric.read();
    }
}
