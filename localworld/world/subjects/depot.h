#pragma once

#include "world/world.h"

namespace localworld {

/// Where the player keeps his things, wherever he stands.
TObject& depotOf(TWorld& world, TPlayer& player);

/// A chest or a stash that the player can reach. Who has one can also trade on the market.
std::optional<TPosition> depotBeside(TWorld& world, const TPlayer& player);

/// In the order of a locker's slots.
enum ECompartment { Depot, Inbox };

/// The same one at every depot.
TObject& lockerOf(TWorld& world, TPlayer& player);

/// He must have so many there.
void takeFromStash(TPlayer& player, int typeId, int pieces);

}
