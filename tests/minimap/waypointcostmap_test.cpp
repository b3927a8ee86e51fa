#include "minimap/waypointcostmap.h"

#include <gtest/gtest.h>
#include <QImage>

using velmo::minimap::TWaypointCostMap;
using velmo::worldmap::TWorldMapCoordinate;

TEST(WaypointCostMap, KnowsOnlyWhatItWasTold)
{
    TWaypointCostMap map;
    map.setWaypointCostInTiles({300, 70, 7}, 90);
    EXPECT_EQ(map.getWaypointCostFromTiles({300, 70, 7}), 90);
    for (const TWorldMapCoordinate& field : {TWorldMapCoordinate(300, 70, 6), {301, 70, 7}, {44, 70, 7}, {300, 326, 7}})
        EXPECT_EQ(map.getWaypointCostFromTiles(field), TWaypointCostMap::Unknown);
}

TEST(WaypointCostMap, KeepsNegativeCoordinatesApart)
{
    TWaypointCostMap map;
    map.setWaypointCostInTiles({-1, -3, 7}, 90);
    map.setWaypointCostInTiles({0, -3, 7}, 80);
    std::array<quint8, 3> row;
    map.readRow({-2, -3, 7}, row);
    EXPECT_EQ(row, (std::array<quint8, 3>{TWaypointCostMap::Unknown, 90, 80}));
    EXPECT_EQ(map.getWaypointCostFromTiles({255, 253, 7}), TWaypointCostMap::Unknown);
}

TEST(WaypointCostMap, TakesTilesFromImages)
{
    TWaypointCostMap map;
    map.setWaypointCostInTiles({300, 70, 7}, 90);
    QImage image(256, 256, QImage::Format_Indexed8);
    image.fill(100);
    image.scanLine(2)[3] = 255;
    map.storeWaypointCostTile({256, 0, 7}, image);
    map.storeWaypointCostTile({256, 0, 7}, QImage(8, 8, QImage::Format_Indexed8));
    EXPECT_EQ(map.getWaypointCostFromTiles({300, 70, 7}), 100);
    EXPECT_EQ(map.getWaypointCostFromTiles({259, 2, 7}), TWaypointCostMap::NotWalkable);

    map.removeWaypointCostTiles({{256, 0, 7}});
    EXPECT_EQ(map.getWaypointCostFromTiles({300, 70, 7}), TWaypointCostMap::Unknown);
}

TEST(WaypointCostMap, ReadsRowsAcrossTiles)
{
    TWaypointCostMap map;
    map.setWaypointCostInTiles({255, 10, 7}, 1);
    map.setWaypointCostInTiles({512, 10, 7}, 3);
    std::vector<quint8> costs(260);
    map.readRow({254, 10, 7}, costs);
    for (int i = 0; i < int(costs.size()); ++i)
        EXPECT_EQ(costs[i], map.getWaypointCostFromTiles({254 + i, 10, 7})) << i;
}
