#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <set>

namespace velmo::minimap {
class TWaypointCostMap;
}

namespace velmo::walking {

/// How far a way can be looked for, in fields to each side.
constexpr int AutowalkRange = 110;

bool isWithinAutowalkRange(const worldmap::TWorldMapCoordinate& a, const worldmap::TWorldMapCoordinate& b);

enum class EPathResult {
    /// Already there, or all that is left is a diagonal step onto a destination that can't be walked on.
    NothingToWalk = 0,
    /// The path leads to the destination, or in front of one that can't be walked on.
    Complete = 1,
    /// It is the beginning of a longer way. Ask again when it has been walked.
    Partial = 2,
    DestinationIsHigher = -1,
    DestinationIsLower = -2,
    DestinationIsTooFar = -3,
    NoWay = -4
};

struct TPathRequest {
    worldmap::TWorldMapCoordinate from;
    worldmap::TWorldMapCoordinate to;
    /// Go onto the destination even when it can't be walked on; the server may know better.
    bool stepOntoTarget = false;
    /// To a destination that is one diagonal step away.
    bool allowDiagonalStep = false;
};

/// Finds the cheapest way that crosses no blocked field. Unexplored ones cost the most. Diagonal steps cost three times
/// the field. The path holds its first steps only, at most ten.
EPathResult findPath(const TPathRequest& request, const minimap::TWaypointCostMap& waypointCosts,
                     const std::set<worldmap::TWorldMapCoordinate>& blockedFields,
                     std::vector<worldmap::ECreatureMoveDirection>& path);

}
