#pragma once

#include "world/world.h"

namespace localworld {

/// An unknown name gets a new character, a copy of the tables' "Stranger".
TPlayer& characterNamed(TWorld& world, const QString& name);

std::vector<const TPlayer*> playableCharacters(TWorld& world);

}
