#pragma once

#include "world/world.h"

namespace localworld {

/// Whether there is nothing left to find out about the race.
bool isKnownCompletely(TPlayer& player, const TThing& race);

/// Those that he can still spend.
int charmPointsOf(TPlayer& player);

/// By the number of the race. What a player has killed once he knows, also on the map.
int killsOf(TPlayer& player, int race);

/// The words of a property, such as places, with their spaces.
QStringList listed(const TThing& thing, const QString& property);

}
