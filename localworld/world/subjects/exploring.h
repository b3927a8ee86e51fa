#pragma once

#include "world/world.h"

namespace localworld {

/// Of how many sub-areas the player has found every viewpoint.
int exploredAreas(TPlayer& player);

}
