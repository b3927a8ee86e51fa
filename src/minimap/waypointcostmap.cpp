#include "minimap/waypointcostmap.h"

#include <algorithm>
#include <QDebug>
#include <QImage>

namespace velmo::minimap {

using worldmap::TWorldMapCoordinate;

namespace {
constexpr int TileSize = TWaypointCostMap::TileSize;

/// Also west and north of the origin.
int placeInTile(int coordinate)
{
    return (coordinate % TileSize + TileSize) % TileSize;
}

TWorldMapCoordinate tileOf(const TWorldMapCoordinate& field)
{
    return {field.x - placeInTile(field.x), field.y - placeInTile(field.y), field.z};
}

int indexInTile(const TWorldMapCoordinate& field)
{
    return placeInTile(field.x) + placeInTile(field.y) * TileSize;
}
}

TWaypointCostMap::TTile& TWaypointCostMap::getOrCreateTile(const TWorldMapCoordinate& tile)
{
    const auto [found, isNew] = tiles.try_emplace(tile);
    if (isNew)
        found->second.fill(Unknown);
    return found->second;
}

quint8 TWaypointCostMap::getWaypointCostFromTiles(const TWorldMapCoordinate& field) const
{
    const auto tile = tiles.find(tileOf(field));
    return tile == tiles.end() ? Unknown : tile->second[indexInTile(field)];
}

void TWaypointCostMap::setWaypointCostInTiles(const TWorldMapCoordinate& field, quint8 cost)
{
    getOrCreateTile(tileOf(field))[indexInTile(field)] = cost;
}

void TWaypointCostMap::storeWaypointCostTile(const TWorldMapCoordinate& tile, const QImage& image)
{
    if (image.size() != QSize(TileSize, TileSize) || image.depth() != 8) {
        qWarning() << "Not an image of waypoint costs:" << tile << image.size() << image.format();
        return;
    }
    TTile& costs = getOrCreateTile(tile);
    for (int row = 0; row < TileSize; ++row)
        std::copy_n(image.constScanLine(row), TileSize, costs.begin() + row * TileSize);
}

void TWaypointCostMap::removeWaypointCostTiles(const std::vector<TWorldMapCoordinate>& removed)
{
    for (const auto& tile : removed)
        tiles.erase(tile);
}

void TWaypointCostMap::readRow(const TWorldMapCoordinate& firstField, std::span<quint8> costs) const
{
    TWorldMapCoordinate field = firstField;
    while (!costs.empty()) {
        const std::size_t count = std::min<std::size_t>(costs.size(), TileSize - placeInTile(field.x));
        if (const auto tile = tiles.find(tileOf(field)); tile != tiles.end())
            std::copy_n(tile->second.begin() + indexInTile(field), count, costs.begin());
        else
            std::fill_n(costs.begin(), count, Unknown);
        costs = costs.subspan(count);
        field.x += int(count);
    }
}

}
