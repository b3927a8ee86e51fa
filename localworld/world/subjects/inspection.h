#pragma once

#include "world/world.h"

namespace localworld {

/// All that a player wears, then himself.
QByteArray inspectedPlayerRecord(const TWorld& world, const TPlayer& seen);

}
