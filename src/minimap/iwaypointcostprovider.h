#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <set>

namespace velmo::minimap {

class TWaypointCostMap;

/// What finding a way reads of the explored world.
class IWaypointCostProvider {
public:
    virtual ~IWaypointCostProvider() = default;

    virtual const TWaypointCostMap& getWaypointCostTiles() const = 0;
    /// Fields that a way shall keep off for now, whatever they cost.
    virtual const std::set<worldmap::TWorldMapCoordinate>& getObstacleFields() const = 0;
    /// Forgets those that are out of sight.
    virtual void pruneObstacleFields() = 0;
};

}
