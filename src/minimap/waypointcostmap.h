#pragma once

#include "sprites/iminimaptileimages.h"
#include "worldmap/worldmapcoordinate.h"

#include <array>
#include <span>
#include <unordered_map>
#include <vector>

class QImage;

namespace velmo::minimap {

/// What a step onto each field costs, where that is known. Finding a way reads it. It is kept in square tiles, as the
/// minimap's files are: a tile is known by its north-west field, whose x and y are multiples of TileSize.
class TWaypointCostMap {
public:
    static constexpr int TileSize = sprites::IMinimapTileImages::TileSize;
    static constexpr quint8 Unknown = 254;
    static constexpr quint8 NotWalkable = 255;

    quint8 getWaypointCostFromTiles(const worldmap::TWorldMapCoordinate& field) const;
    void setWaypointCostInTiles(const worldmap::TWorldMapCoordinate& field, quint8 cost);

    /// The image has a byte for each field of the tile; any other is ignored.
    void storeWaypointCostTile(const worldmap::TWorldMapCoordinate& tile, const QImage& image);
    void removeWaypointCostTiles(const std::vector<worldmap::TWorldMapCoordinate>& tiles);

    /// The costs of the field and its neighbours to the east, as many as there is room for.
    void readRow(const worldmap::TWorldMapCoordinate& firstField, std::span<quint8> costs) const;

private:
    /// Rows from north to south.
    using TTile = std::array<quint8, TileSize * TileSize>;

    TTile& getOrCreateTile(const worldmap::TWorldMapCoordinate& tile);

    std::unordered_map<worldmap::TWorldMapCoordinate, TTile> tiles;
};

}
