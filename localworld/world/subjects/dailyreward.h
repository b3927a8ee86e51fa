#pragma once

#include "world/world.h"

namespace localworld {

/// Whether the wall has a reward for the player now.
bool isRewardWaiting(TWorld& world, TPlayer& player);

}
