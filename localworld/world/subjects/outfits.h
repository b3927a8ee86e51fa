#pragma once

#include "world/scenery.h"

#include <map>

namespace localworld {

/// The outfits that the rules offer as "look", "mount" or "summon", by their numbers.
std::map<int, QString> outfitChoices(const TScenery& scenery, const QString& kind);

}
