#pragma once

#include "appearanceswriter.h"
#include "map/localmap.h"

namespace localworld {

/// Pictures to look at after a change of the tables: everything with its id, sheet by sheet, and the village.
void drawContactSheets(const QString& folder, const TThingTable& things, const TLocalMap& map,
                       const TAppearancesWriter& looks);

}
