#include "worldmap/worldmapviewport.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::worldmap;

namespace {

class WorldMapViewport : public testing::Test {
protected:
    TWorldMapViewport viewport;
    QSignalSpy changed{&viewport, &TWorldMapViewport::worldMapVolumeChanged};
};

}

TEST_F(WorldMapViewport, StartsWithAVolumeThatAgreesWithItsCentre)
{
    viewport.setCenter(TWorldMapSubfieldCoordinate(256, 192, 4));
    EXPECT_EQ(viewport.getWorldMapVolume(), TWorldMapCuboid({0, 0, 0}, {18, 14, 8}));
    EXPECT_EQ(changed.count(), 0);
}

TEST_F(WorldMapViewport, HoldsTheFloorsThatCanBeSeen)
{
    struct {
        int floor, first, count;
    } cases[] = {{0, 0, 8}, {7, 0, 8}, {8, 8, 3}, {9, 8, 4}, {10, 8, 5}, {14, 12, 4}, {15, 13, 3}};
    for (const auto& c : cases) {
        viewport.setCenter(TWorldMapCoordinate(100, 100, c.floor));
        EXPECT_EQ(viewport.getWorldMapVolume(), TWorldMapCuboid({92, 94, c.first}, {18, 14, c.count})) << c.floor;
    }
}

TEST_F(WorldMapViewport, AnnouncesAMoveOnlyWhenItReachesAnotherField)
{
    viewport.setCenter(TWorldMapSubfieldCoordinate(3200, 3200, 7));
    EXPECT_EQ(changed.count(), 1);
    viewport.setCenter(TWorldMapSubfieldCoordinate(3231, 3231, 7));
    EXPECT_EQ(changed.count(), 1);
    EXPECT_EQ(viewport.getCenterCoordinate(), TWorldMapCoordinate(100, 100, 7));
    EXPECT_EQ(viewport.getVisibleCuboid(), TWorldMapCuboid({93, 95, 7}, 15, 11));
    EXPECT_EQ(viewport.getVisibleTopLeftSubfieldCoordinate(),
              TWorldMapSubfieldCoordinate(93 * 32 + 31, 95 * 32 + 31, 0));
    EXPECT_EQ(viewport.getCameraTopLeftSubfieldCoordinate(),
              TWorldMapSubfieldCoordinate(93 * 32 + 31, 95 * 32 + 31, 7));
}

TEST_F(WorldMapViewport, FollowsTheSizeOfTheWindow)
{
    viewport.setSizeInPixels(480, 352);
    EXPECT_EQ(changed.count(), 0);
    viewport.setSizeInPixels(481, 352);
    EXPECT_EQ(changed.count(), 1);
    EXPECT_EQ(viewport.getWorldMapVolume().extent, TWorldMapExtent(19, 14, 8));
}

TEST_F(WorldMapViewport, ResetsTheVolumeWithTheMargins)
{
    viewport.setHorizontalMargins(1, 2);
    EXPECT_EQ(viewport.getWorldMapVolume(), TWorldMapCuboid({0, 0, 0}, {18, 14, 8}));
    viewport.setHorizontalMargins(0, 0);
    EXPECT_EQ(viewport.getWorldMapVolume(), TWorldMapCuboid({1, 0, 0}, {15, 14, 8}));
    viewport.setVerticalMargins(0, 0);
    EXPECT_EQ(viewport.getWorldMapVolume(), TWorldMapCuboid({1, 1, 0}, {15, 11, 8}));
    EXPECT_EQ(changed.count(), 0);
}
