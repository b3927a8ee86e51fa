#pragma once

#include "world/world.h"

namespace localworld {

/// An unknown name gets a new character, a copy of the tables' "Stranger".
TPlayer& characterNamed(TWorld& world, const QString& name);

/// The world that he is played in; empty for who stands in no account's list, such as a tutorial's newcomer.
QString homeOf(const TPlayer& player);

/// The first container in the backpack, or null.
TObjectPointer bagOf(const TPlayer& player);

}
