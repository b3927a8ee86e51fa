#pragma once

#include "world/world.h"

namespace localworld {

/// In the order of a locker's slots.
enum ECompartment { Depot, Inbox };

/// The same one at every depot.
TObject& lockerOf(TWorld& world, TPlayer& player);

}
