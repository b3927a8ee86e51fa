#pragma once

#include "appearanceswriter.h"
#include "map/localmap.h"

namespace localworld {

/// Writes the banners of world/tables/store.txt to store/NAME.png in the folder: a view of the village that darkens to
/// the left, where the words are, with somebody or something large at the right. Throws std::runtime_error when one
/// can't be written.
void drawStoreBanners(const QString& folder, const TThingTable& things, const TLocalMap& map,
                      const TAppearancesWriter& looks);

}
