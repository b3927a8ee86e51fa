#pragma once

#include "world/world.h"

namespace localworld {

struct TStoreOffer;

/// The outfits that the rules offer as "look", "mount" or "summon", by their numbers.
std::map<int, QString> outfitChoices(const TScenery& scenery, const QString& kind);

/// By which the store sells the outfit or mount; null for what it doesn't sell.
const TStoreOffer* offerOf(int look);
/// By the number of the look. What the store doesn't sell is everybody's.
bool owns(TPlayer& player, int look);
void own(TPlayer& player, int look);

/// Look 0 hides him. A new disguise takes the place of the last.
void disguise(TWorld& world, TPlayer& player, int look, int seconds);

}
