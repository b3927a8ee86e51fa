#pragma once

#include "world/object.h"

namespace localworld {

/// What a player reads who looks at it.
QString describe(const TObject& object);
/// "33.00 oz".
QString weightText(int weight);
/// What somebody has written on it, else what the tables have for its like.
QString inscriptionOf(const TObject& object);

}
