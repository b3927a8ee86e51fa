#pragma once

#include "world/world.h"

namespace localworld {

/// An unknown name gets a new character, a copy of the tables' "Stranger".
TPlayer& characterNamed(TWorld& world, const QString& name);

/// The world that he is played in.
QString homeOf(const TPlayer& player);

/// The first container in the backpack, or null.
TObjectPointer bagOf(const TPlayer& player);

}
