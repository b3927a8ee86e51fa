#pragma once

#include "world/world.h"

namespace localworld {

/// Tells the seeker where the other is, if the other's options allow it.
void search(TPlayer& seeker, TPlayer& sought);

}
