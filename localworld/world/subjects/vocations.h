#pragma once

#include "world/world.h"

namespace localworld {

/// With him a player chooses once what he wants to be.
inline const QString VocationTeacher = "Father Aldous";
/// Whether he may do so now.
bool mayChooseVocation(const TPlayer& player);

}
