#include "minimap/minimaptile.h"

#include <gtest/gtest.h>

using namespace velmo::minimap;
using velmo::worldmap::TWorldMapCoordinate;

namespace {
const TMinimapTileID Id(1024, 768, 7);
const TWorldMapCoordinate A(1030, 770, 7), B(1279, 1023, 7);
}

TEST(MinimapTile, RoundsColoursDownAndCapsCosts)
{
    TMinimapTile tile(Id);
    tile.setColorAndWaypointCost(A, {60, 200, 255}, 251, false);
    tile.setColorIndex(B, 256 + 220);
    tile.setWaypointCost(B, 0, true);

    EXPECT_EQ(tile.getColorImage().pixelIndex(6, 2), 59);
    EXPECT_EQ(tile.getColor(A), QColor(51, 153, 255));
    EXPECT_EQ(tile.getColor(B), QColor(Qt::black));
    EXPECT_EQ(tile.getWaypointCost(A), 250);
    EXPECT_EQ(tile.getWaypointCost(B), 255);
    EXPECT_EQ(tile.getUnexploredMaskImage().pixel(6, 2), 0u);
    EXPECT_EQ(tile.getUnexploredMaskImage().pixel(7, 2), 0xFF000000);
}

TEST(MinimapTile, IsNotChangedByWhatItKnowsOrByFieldsOutside)
{
    TMinimapTile tile(Id);
    const qint64 picture = tile.getColorImage().cacheKey();
    tile.setColor(A, Qt::black);
    tile.setColorAndWaypointCost({1280, 770, 7}, Qt::red, 1, false);
    tile.setColorAndWaypointCost({1030, 767, 7}, Qt::red, 1, false);

    EXPECT_FALSE(tile.isChanged());
    EXPECT_EQ(tile.getColorImage().cacheKey(), picture);
}

TEST(MinimapTile, TakesFromAnotherOnlyWhatItDoesNotKnow)
{
    TMinimapTile tile(Id), other(Id);
    tile.setColor(A, Qt::red);
    tile.setWaypointCost(B, 10, false);
    other.setColorAndWaypointCost(A, Qt::blue, 20, false);
    other.setColorAndWaypointCost(B, Qt::green, 30, false);
    const TMinimapTile copy = tile;
    tile.mergeFrom(other);

    EXPECT_EQ(tile.getColor(A), QColor(Qt::red));
    EXPECT_EQ(tile.getWaypointCost(A), 20);
    EXPECT_EQ(tile.getColor(B), QColor(Qt::green));
    EXPECT_EQ(tile.getWaypointCost(B), 10);
    EXPECT_TRUE(tile.isLoaded());
    EXPECT_EQ(copy.getColor(B), QColor(Qt::black));
}
