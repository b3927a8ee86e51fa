#pragma once

#include "world/world.h"

namespace localworld {

/// Where the player keeps his things, wherever he stands.
TObject& depotOf(TWorld& world, TPlayer& player);

}
