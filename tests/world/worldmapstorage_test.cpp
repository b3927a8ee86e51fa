#include "minimap/minimapdataofonefield.h"
#include "world/ambientlightstorage.h"
#include "world/cacheforworldmapstoragelookupmembers.h"
#include "world/smallworld.h"

#include <gmock/gmock.h>

using namespace velmo::worldmap;
using testing::ElementsAre;

namespace {
struct WorldMapStorage : testing::Test, TSmallWorld {};
}

TEST_F(WorldMapStorage, HasFieldsOnlyInsideItsVolume)
{
    EXPECT_FALSE(TWorldMapStorage(speeds, clock).getOrCreateField({0, 0, 0}));
    EXPECT_TRUE(worldMap->getOrCreateField({92, 94, 7}));
    EXPECT_TRUE(worldMap->getOrCreateField({99, 101, 0}));
    EXPECT_FALSE(worldMap->getOrCreateField({91, 94, 7}));
    EXPECT_FALSE(worldMap->getOrCreateField({117, 101, 0}));
    EXPECT_EQ(worldMap->getWalkability({91, 94, 7}), EWalkability::Blocked);

    worldMap->setHorizontalMargins(2, 1);
    worldMap->setStoredVolume({{10, 10, 7}, 18, 14});
    EXPECT_EQ(worldMap->getStoredVolume(), TWorldMapCuboid({8, 10, 7}, 21, 14));
}

TEST_F(WorldMapStorage, DropsWhatTheVolumeLeavesBehind)
{
    const TCoordinate west(92, 100, 7);
    const auto creature = spawn(5, west);
    const auto kept = put({92, 101, 7}, {Grass});
    put(Home, {Grass, Stone});
    std::vector<TCoordinate> changed;
    QObject::connect(worldMap.get(), &TWorldMapStorage::informationAtWorldMapCoordinateHasChanged,
                     [&](const TCoordinate& field) { changed.push_back(field); });

    worldMap->setStoredVolume(TCoordinate(101, 100, 7).calculateFullMapCuboid());
    EXPECT_THAT(changed, ElementsAre(west, kept->getCoordinate()));
    EXPECT_FALSE(creature->isPlaced());
    EXPECT_THAT(stackAt(Home), ElementsAre(Grass, Stone));

    changed.clear();
    kept->removeAppearanceInstance(0);
    worldMap->getField(Home)->removeAppearanceInstance(1);
    EXPECT_THAT(changed, ElementsAre(Home));
}

TEST_F(WorldMapStorage, ListsTheFieldsOfABoxInTheOrderOfCoordinates)
{
    const TWorldMapCuboid box({100, 99, 5}, {4, 3, 3});
    std::set<TCoordinate> expected;
    for (int z = 4; z <= 7; ++z) {
        for (int i = 0; i < 100; ++i) {
            const auto field = worldMap->getOrCreateField({96 + i % 10, 95 + i / 10, z});
            if (field && box.contains(field->getCoordinate()))
                expected.insert(field->getCoordinate());
        }
    }
    std::vector<TCoordinate> listed;
    for (const auto& [coordinate, field] : worldMap->getFieldsInside(box))
        listed.push_back(coordinate);
    EXPECT_EQ(listed.size(), box.fieldCount());
    EXPECT_THAT(listed, testing::ElementsAreArray(expected));
}

TEST_F(WorldMapStorage, TurnsAMovedCreatureAndShowsSingleStepsOnly)
{
    const auto creature = spawn(5, Home);
    put({101, 99, 7}, {Grass});
    put({99, 99, 7}, {Grass});

    worldMap->moveCreature(Home, 1, {101, 99, 7});
    EXPECT_EQ(creature->getLookDirection(), ECreatureLookDirection::East);
    EXPECT_EQ(creature->getMovementEndTime(), clock->milliseconds + 300);
    EXPECT_THAT(stackAt(Home), ElementsAre(Grass));

    worldMap->moveCreature({101, 99, 7}, 1, {99, 99, 7});
    EXPECT_EQ(creature->getLookDirection(), ECreatureLookDirection::West);
    EXPECT_FALSE(creature->isMoving());

    EXPECT_THROW(worldMap->moveCreature({99, 99, 7}, 0, Home), std::runtime_error);
    EXPECT_THROW(worldMap->moveCreature({99, 99, 7}, 1, {98, 99, 7}), std::runtime_error);
    EXPECT_THAT(stackAt({99, 99, 7}), ElementsAre(Grass));
}

TEST_F(WorldMapStorage, SeesTheSkyWhereNoRoofIs)
{
    put(Home, {Grass});
    EXPECT_TRUE(worldMap->isUnderOpenSky(Home));
    EXPECT_FALSE(worldMap->isUnderOpenSky({100, 100, 8}));
    put({100, 100, 6}, {Grass});
    EXPECT_FALSE(worldMap->isUnderOpenSky(Home));
    EXPECT_TRUE(worldMap->isUnderOpenSky({100, 100, 6}));
    // The outer wall of a house has the light of the street before it.
    put(Home, {Grass, Wall});
    EXPECT_TRUE(worldMap->isUnderOpenSky(Home));
}

TEST_F(WorldMapStorage, TellsCostsAndColoursOfFields)
{
    const TCoordinate swamp(101, 100, 7), wall(102, 100, 7), fire(103, 100, 7), goal(104, 100, 7);
    put(swamp, {Swamp});
    put(wall, {Grass, Wall});
    put(fire, {Grass, Fire});
    put(goal, {Grass, Fire});
    put({100, 100, 6}, {Grass});

    const auto floor = worldMap->getMinimapDataOfFloor(7);
    ASSERT_EQ(floor.size(), 4u);
    EXPECT_EQ(floor.at(swamp).waypointCost, 250);
    EXPECT_FALSE(floor.at(swamp).obstacle);
    EXPECT_TRUE(floor.at(fire).obstacle && !floor.at(fire).impassable);
    EXPECT_TRUE(floor.at(wall).impassable);
    EXPECT_EQ(floor.at(wall).color, QColor(255, 0, 0));

    const auto costs = worldMap->createWaypointCostMap(swamp, goal);
    const auto unknown = velmo::minimap::TWaypointCostMap::Unknown;
    EXPECT_EQ(costs->getWaypointCostFromTiles(wall), unknown);
    EXPECT_EQ(costs->getWaypointCostFromTiles(fire), unknown);
    EXPECT_EQ(costs->getWaypointCostFromTiles(goal), 150);
}

TEST_F(WorldMapStorage, IsAskedAgainByItsCacheOnlyAfterChanges)
{
    int questions = 0;
    TCacheForWorldmapStorageLookupMembers hasGround(
        worldMap, [&](const TCoordinate& field) { return ++questions && worldMap->hasGround(field); }, {{1, 1, 0}});
    const TCoordinate dependent(101, 101, 7);
    const auto askBoth = [&] {
        questions = 0;
        hasGround(Home);
        hasGround(dependent);
        return questions;
    };

    EXPECT_EQ(askBoth(), 2);
    EXPECT_EQ(askBoth(), 0);
    put(dependent, {Grass});
    EXPECT_EQ(askBoth(), 1);
    EXPECT_TRUE(hasGround(dependent));
    put(Home, {Grass});
    EXPECT_EQ(askBoth(), 2);
    worldMap->setStoredVolume(dependent.calculateFullMapCuboid());
    EXPECT_EQ(askBoth(), 2);
    EXPECT_FALSE(hasGround({0, 0, 7}));
    EXPECT_EQ(questions, 2);
}

TEST(AmbientLightStorage, FadesFromTheSecondLightOn)
{
    TAmbientLightStorage sky(10200);
    sky.setAmbientLight({128, QColor(255, 102, 0)});
    EXPECT_EQ(sky.getAmbientLightColor(), QColor(128, 51, 0));

    sky.advanceToTimestamp(5000);
    sky.setAmbientLight({28, QColor(250, 200, 0)});
    for (qint64 now = 5000; now <= 6000; now += 10)
        sky.advanceToTimestamp(now);
    EXPECT_EQ(sky.getAmbientLight(), (TLight{103, QColor(250, 127, 0)}));
    sky.advanceToTimestamp(70000);
    EXPECT_EQ(sky.getAmbientLight(), (TLight{28, QColor(250, 200, 0)}));

    TAmbientLightStorage sudden(0);
    for (const quint8 intensity : {10, 200}) {
        sudden.setAmbientLight({intensity, Qt::white});
        sudden.advanceToTimestamp(intensity);
        EXPECT_EQ(sudden.getAmbientLight().intensity, intensity);
    }
}

TEST(AmbientLightStorage, RunsTheDayOnFromWhenItWasTold)
{
    TAmbientLightStorage sky(10200);
    sky.setTimeOfDay(0.5f);
    sky.advanceToTimestamp(2'000'000);
    EXPECT_FLOAT_EQ(sky.getTimeOfDay(), 0.5f);
    sky.advanceToTimestamp(2'900'000);
    EXPECT_FLOAT_EQ(sky.getTimeOfDay(), 0.75f);
}
