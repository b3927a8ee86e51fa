#pragma once

#include "assetsfolder.h"
#include "mappainter.h"

namespace localworld {

/// Creatures, houses, achievements and quests.
void addStaticData(TAssetsFolder& folder, const TThingTable& things, const TLocalMap& map);
/// The fields of the houses, for their previews.
void addStaticMapData(TAssetsFolder& folder, const TLocalMap& map, const TAppearancesWriter& looks);
/// The map file and its pictures.
void addMap(TAssetsFolder& folder, const TThingTable& things, const TLocalMap& map, const TAppearancesWriter& looks);

}
