#pragma once

#include "world/world.h"

namespace localworld {

/// The outfits that the rules offer as "look", "mount" or "summon", by their numbers.
std::map<int, QString> outfitChoices(const TScenery& scenery, const QString& kind);

/// Outfits and mounts, by their numbers. What the store doesn't sell is everybody's.
bool owns(TPlayer& player, int look);
void own(TPlayer& player, int look);

}
