#pragma once

#include "world/world.h"

namespace localworld {

/// Gives one that the player lacks. False when he has them all.
bool bless(TWorld& world, TPlayer& player);

}
