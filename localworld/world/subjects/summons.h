#pragma once

#include "world/world.h"

namespace localworld {

/// Brings a creature of the tables to the master. It follows him and fights whom he attacks, until it is beaten or
/// dismissed, or he leaves the world.
TCreature& summon(TWorld& world, TPlayer& master, const QString& race);
/// Sends a summoned creature away, unless it is gone.
void dismiss(TWorld& world, TCreature& creature);

}
