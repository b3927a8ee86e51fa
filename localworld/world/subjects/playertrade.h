#pragma once

#include "world/world.h"

namespace localworld {

/// Reads a side of the player's trade and a place in its offer; refuses where nothing lies.
TObjectPointer readOfferedObject(TRequest& request);

}
