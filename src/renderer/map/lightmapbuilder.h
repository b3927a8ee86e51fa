#pragma once

#include "renderer/map/lightmap.h"
#include "world/cacheforworldmapstoragelookupmembers.h"

#include <span>

namespace velmo::worldmap {

/// Lights the map as it is drawn, from the deepest floor up: solid ground shuts out the light below it, and each floor
/// adds its own sources.
class TLightMapBuilder {
public:
    explicit TLightMapBuilder(std::shared_ptr<const TWorldMapStorage> storage);

    /// Always the same map, filled anew.
    const TLightMap& build(const TWorldMapCuboid& volume, int centerFloor, const TLightConditions& conditions,
                           std::span<const TWorldMapLightSource> sources);

private:
    void lightFloor(const TWorldMapCuboid& floor, float separatorFactor);
    void repeatUnknownEdges(const TWorldMapCuboid& volume);

    const std::shared_ptr<const TWorldMapStorage> storage;
    TCacheForWorldmapStorageLookupMembers isUnderOpenSky;
    TLightMap lightMap;
    /// Of the floor in hand, by cell.
    std::vector<bool> ground;
};

}
