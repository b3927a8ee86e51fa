#pragma once

#include "world/world.h"

namespace localworld {

/// Outfits and mounts, by their numbers. What the store doesn't sell is everybody's.
bool owns(TPlayer& player, int look);
void own(TPlayer& player, int look);

}
