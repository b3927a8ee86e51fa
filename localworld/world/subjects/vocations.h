#pragma once

#include "world/world.h"

namespace localworld {

/// With him a player chooses once what he wants to be.
inline const QString VocationTeacher = "Father Aldous";
/// Whether that is still ahead of the player.
bool mayChooseVocation(const TPlayer& player);

}
