#pragma once

#include "world/world.h"

namespace localworld {

/// What a player reads who looks at it.
QString describe(const TWorld& world, const TObject& object);
/// "Faint Kindling, 00:59 hours left".
QString bindingText(const TWorld& world, const TBinding& binding);
/// "33.00 oz".
QString weightText(int weight);
/// What somebody has written on it, else what the tables have for it or its like.
QString inscriptionOf(const TObject& object);

}
