#pragma once

#include "sprites/spriteidentifier.h"

#include <QImage>

namespace velmo::sprites {

/// Where the sprite resolver gets the pictures of the explored minimap.
class IMinimapTileImages {
public:
    /// In fields. A picture has a pixel for each of them.
    static constexpr int TileSize = 256;

    virtual ~IMinimapTileImages() = default;

    /// Null while the tile isn't at hand. When it comes or changes, its sprites are removed from the caches.
    virtual QImage getMinimapTileImage(const worldmap::TWorldMapCoordinate& tile, EMinimapTileImage image) = 0;
};

}
