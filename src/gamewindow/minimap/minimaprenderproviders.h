#pragma once

#include "minimap/minimapmarkerstorage.h"

#include <QImage>

namespace velmo::minimap {

class TMinimapTileStorage;
class TMinimapVisibleArea;

/// Picks the tiles that the minimap shows.
class TMinimapRenderProvider {
public:
    struct TVisibleTile {
        worldmap::TWorldMapCoordinate origin;
        QImage image;
    };

    TMinimapRenderProvider(std::shared_ptr<const TMinimapTileStorage> tiles,
                           std::shared_ptr<const TMinimapVisibleArea> area)
        : tiles(std::move(tiles)), area(std::move(area))
    {
    }

    std::vector<TVisibleTile> getVisibleTiles() const;

private:
    const std::shared_ptr<const TMinimapTileStorage> tiles;
    const std::shared_ptr<const TMinimapVisibleArea> area;
};

/// Picks the markers that the minimap shows.
class TMinimapMarkerRenderProvider {
public:
    TMinimapMarkerRenderProvider(std::shared_ptr<const TMinimapVisibleArea> area,
                                 std::shared_ptr<const TMinimapMarkerStorage> markers)
        : area(std::move(area)), markers(std::move(markers))
    {
    }

    TMinimapMarkers getVisibleMarkers() const;

private:
    const std::shared_ptr<const TMinimapVisibleArea> area;
    const std::shared_ptr<const TMinimapMarkerStorage> markers;
};

}
