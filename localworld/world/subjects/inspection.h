#pragma once

#include "world/player.h"

namespace localworld {

/// All that a player wears, then himself.
QByteArray inspectedPlayerRecord(const TPlayer& seen);

}
