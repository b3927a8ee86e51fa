#pragma once

#include "worldmap/worldmapcuboid.h"

/// The areas of TWorldMapCoordinate::calculateFullMapCuboid and its kin, field by field: the reader of the
/// server's map messages and the handler that stores the fields must agree on them.
namespace velmo::worldmap {

constexpr int HighestFloor = 0;
constexpr int GroundFloor = 7;
constexpr int DeepestFloor = 15;

/// The field at a place of a map message. The player's floor is the one that the message leads to: above ground
/// the floors come from the lowest up, below ground from the highest down.
TWorldMapCoordinate calculateFieldOfArea(const TWorldMapCuboid& area, unsigned index, int playerFloor);

}
