#pragma once

#include "worldmap/worldmapcuboid.h"

#include <map>

namespace velmo::minimap {

struct TMinimapDataOfOneField;

/// What the minimap reads of the world around the player.
class IMinimapFieldSource {
public:
    virtual ~IMinimapFieldSource() = default;

    virtual const worldmap::TWorldMapCuboid& getStoredVolume() const = 0;
    virtual bool hasField(const worldmap::TWorldMapCoordinate& field) const = 0;
    virtual TMinimapDataOfOneField getMinimapDataOfField(const worldmap::TWorldMapCoordinate& field) const = 0;
    /// Of the fields that are there.
    virtual std::map<worldmap::TWorldMapCoordinate, TMinimapDataOfOneField> getMinimapDataOfFloor(int floor) const = 0;
};

}
