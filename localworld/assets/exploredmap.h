#pragma once

#include "appearanceswriter.h"
#include "map/localmap.h"

namespace localworld {

/// Writes what somebody has explored who has walked through all of the village, as the client keeps it: a picture of
/// the fields' colours and one of what a step onto them costs. Throws std::runtime_error when one can't be written.
void writeExploredMap(const QString& folder, const TLocalMap& map, const TAppearancesWriter& looks);

}
