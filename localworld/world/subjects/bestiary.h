#pragma once

#include "world/world.h"

namespace localworld {

/// Whether there is nothing left to find out about the race.
bool isKnownCompletely(TPlayer& player, const TThing& race);

}
