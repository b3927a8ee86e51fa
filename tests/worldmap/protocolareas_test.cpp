#include "worldmap/protocolareas.h"

#include <gtest/gtest.h>

using namespace velmo::worldmap;

TEST(ProtocolAreas, FullMapShowsTheFloorsThatThePlayerSees)
{
    struct {
        int floor;
        TWorldMapCuboid map;
    } cases[] = {
        {0, {{92, 94, 0}, {18, 14, 8}}},   {7, {{99, 101, 0}, {18, 14, 8}}},  {8, {{94, 96, 6}, {18, 14, 5}}},
        {9, {{94, 96, 7}, {18, 14, 5}}},   {13, {{94, 96, 11}, {18, 14, 5}}}, {14, {{94, 96, 12}, {18, 14, 4}}},
        {15, {{94, 96, 13}, {18, 14, 3}}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(TWorldMapCoordinate(100, 100, c.floor).calculateFullMapCuboid(), c.map) << c.floor;
}

TEST(ProtocolAreas, AStepUncoversOneEdgeOfTheFullMap)
{
    const TWorldMapCoordinate player(100, 100, 7);
    EXPECT_EQ(player.calculateLeftColumnCuboid(), TWorldMapCuboid({99, 101, 0}, {1, 14, 8}));
    EXPECT_EQ(player.calculateRightColumnCuboid(), TWorldMapCuboid({116, 101, 0}, {1, 14, 8}));
    EXPECT_EQ(player.calculateTopRowCuboid(), TWorldMapCuboid({99, 101, 0}, {18, 1, 8}));
    EXPECT_EQ(player.calculateBottomRowCuboid(), TWorldMapCuboid({99, 114, 0}, {18, 1, 8}));
}

// What the player saw before a change of floor and what the change brings is what he sees after it.
TEST(ProtocolAreas, AChangeOfFloorUncoversWhatWasNotYetKnown)
{
    const auto isComplete = [](const TWorldMapCuboid& before, const TWorldMapCuboid& brought,
                               const TWorldMapCuboid& after) {
        for (int z = after.highestTopLeftCoordinate.z; z < after.lowestBottomRightCoordinate.z; ++z) {
            const bool wasKnown = z >= before.highestTopLeftCoordinate.z && z < before.lowestBottomRightCoordinate.z;
            const bool isBrought = brought.extent.x > 0 && brought.getLayerCuboid(z) == after.getLayerCuboid(z) &&
                                   z >= brought.highestTopLeftCoordinate.z && z < brought.lowestBottomRightCoordinate.z;
            if (wasKnown == isBrought)
                return false;
        }
        return true;
    };
    for (int z = 0; z < 15; ++z) {
        const TWorldMapCoordinate upper(100, 100, z);
        const TWorldMapCoordinate lower(100, 100, z + 1);
        EXPECT_TRUE(
            isComplete(lower.calculateFullMapCuboid(), upper.calculateTopFloorCuboid(), upper.calculateFullMapCuboid()))
            << "up to " << z;
        EXPECT_TRUE(isComplete(upper.calculateFullMapCuboid(), lower.calculateBottomFloorCuboid(),
                               lower.calculateFullMapCuboid()))
            << "down to " << z + 1;
    }
    EXPECT_EQ(TWorldMapCoordinate(100, 100, 8).calculateBottomFloorCuboid(), TWorldMapCuboid({92, 94, 8}, {18, 14, 3}));
}

TEST(ProtocolAreas, FieldsComeFromTheGroundUpOrFromTheCeilingDown)
{
    struct {
        int playerFloor;
        unsigned index;
        TWorldMapCoordinate field;
    } cases[] = {
        {7, 0, {92, 94, 7}},      {7, 1, {92, 95, 7}}, {7, 14, {93, 94, 7}}, {7, 252, {93, 95, 6}},
        {7, 2015, {116, 114, 0}}, {9, 0, {94, 96, 7}}, {9, 1, {94, 97, 7}},  {9, 252, {93, 95, 8}},
    };
    for (const auto& c : cases) {
        const TWorldMapCuboid area = TWorldMapCoordinate(100, 100, c.playerFloor).calculateFullMapCuboid();
        EXPECT_EQ(calculateFieldOfArea(area, c.index, c.playerFloor), c.field) << c.playerFloor << ' ' << c.index;
    }
}
