#include "worldmap/worldmapcuboid.h"

#include <gtest/gtest.h>

using namespace velmo::worldmap;

TEST(WorldMapCoordinate, StepsAndDirectionsAnswerEachOther)
{
    for (int number = 0; number < StepDirectionCount; ++number) {
        const auto direction = ECreatureMoveDirection(number);
        EXPECT_EQ(extentFromDirection(direction).toDirection(), direction);
    }
    EXPECT_EQ(extentFromDirection(ECreatureMoveDirection::East), TWorldMapExtent(1, 0, 0));
    EXPECT_EQ(extentFromDirection(ECreatureMoveDirection::None), TWorldMapExtent());

    for (const TWorldMapExtent& noStep : {TWorldMapExtent(0, 0, 0), TWorldMapExtent(1, 0, 1)})
        EXPECT_THROW(noStep.toDirection(), std::invalid_argument);
    try {
        TWorldMapExtent(2, 0, 0).toDirection();
        FAIL();
    } catch (const std::invalid_argument& error) {
        EXPECT_STREQ(error.what(), "2,0,0 cannot be mapped to a single step!");
    }
}

TEST(WorldMapCoordinate, TellsStepsFromJumps)
{
    using enum ECreatureMoveDirection;
    const std::pair<TWorldMapCoordinate, ECreatureMoveDirection> cases[] = {
        {{100, 99, 7}, North},     {{101, 101, 7}, SouthEast}, {{99, 99, 7}, NorthWest}, {{100, 100, 7}, None},
        {{100, 100, 6}, None},     {{102, 100, 7}, JumpEast},  {{98, 105, 7}, JumpWest}, {{100, 97, 7}, JumpNorth},
        {{101, 100, 8}, JumpEast}, {{100, 101, 6}, JumpSouth},
    };
    for (const auto& [to, direction] : cases)
        EXPECT_EQ(directionBetween({100, 100, 7}, to), direction) << to;
}

TEST(WorldMapCoordinate, OrdersByColumnThenRowThenFloor)
{
    EXPECT_LT(TWorldMapCoordinate(5, 1, 9), TWorldMapCoordinate(5, 2, 0));
    EXPECT_LT(TWorldMapCoordinate(4, 100, 15), TWorldMapCoordinate(5, 0, 0));
    EXPECT_EQ(TWorldMapSubfieldCoordinate(TWorldMapCoordinate(100, 200, 7)),
              TWorldMapSubfieldCoordinate(3216, 6416, 7));
}

TEST(WorldMapCuboid, IntersectsAndClips)
{
    const TWorldMapCuboid box({10, 10, 7}, {5, 5, 1});
    EXPECT_EQ(box.intersected({{12, 8, 7}, {5, 5, 1}}), TWorldMapCuboid({12, 10, 7}, {3, 3, 1}));
    EXPECT_EQ(box.intersected({{15, 10, 7}, {5, 5, 1}}), TWorldMapCuboid({15, 10, 7}, {0, 5, 1}));
    EXPECT_EQ(box.intersected({{16, 10, 7}, {5, 5, 1}}), TWorldMapCuboid());
    EXPECT_EQ(TWorldMapCuboid({-3, 10, 0}, {18, 14, 8}).clipToLayers(7, 1), TWorldMapCuboid({0, 10, 7}, {15, 14, 1}));
}

TEST(WorldMapCuboid, IsValidWithFieldsAndCornersFromTheOrigin)
{
    EXPECT_FALSE(TWorldMapCuboid({1, 1, 1}, {3, 0, 3}).isValid());
    EXPECT_FALSE(TWorldMapCuboid({-1, 5, 5}, {9, 9, 9}).isValid());
    EXPECT_FALSE(TWorldMapCuboid({0, -1, 9}, {9, 9, 9}).isValid());
    EXPECT_TRUE(TWorldMapCuboid({3, -1, -2}, {9, 9, 9}).isValid());
}

TEST(WorldMapCuboid, IsShearedFromFloorToFloor)
{
    const TWorldMapCuboid box({100, 50, 5}, {18, 14, 3});
    const struct {
        unsigned index;
        TWorldMapCoordinate field;
    } cases[] = {{0, {100, 50, 5}}, {13, {100, 63, 5}}, {14, {101, 50, 5}}, {252, {99, 49, 6}}};
    for (const auto& c : cases) {
        const auto field = box.calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(c.index);
        EXPECT_EQ(field, c.field) << c.index;
        EXPECT_TRUE(box.contains(field)) << c.index;
        EXPECT_TRUE(box.getLayerCuboid(field.z).contains(field)) << c.index;
    }
    EXPECT_FALSE(box.contains({117, 50, 6}));
    EXPECT_FALSE(box.contains({100, 50, 8}));
    EXPECT_EQ(box.getLayerCuboid(7), TWorldMapCuboid({98, 48, 7}, {18, 14, 1}));
    EXPECT_EQ(box.expandedByDepth(), TWorldMapCuboid({97, 47, 5}, {24, 20, 3}));
    EXPECT_EQ(TWorldMapCuboid({10, 10, 3}, {5, 4, 2}).getCenter(), TWorldMapCoordinate(12, 12, 3));
}
