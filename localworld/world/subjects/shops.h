#pragma once

#include "world/world.h"

namespace localworld {

/// Shows the wares of the person that the player talks to.
void openShop(TWorld& world, TPlayer& player);
void closeShop(TPlayer& player);

}
