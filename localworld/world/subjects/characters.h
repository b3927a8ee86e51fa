#pragma once

#include "world/world.h"

namespace localworld {

/// An unknown name gets a new character, a copy of the tables' "Stranger".
TPlayer& characterNamed(TWorld& world, const QString& name);

/// The first container in the backpack, or null.
TObjectPointer bagOf(const TPlayer& player);

}
