#pragma once

#include "world/world.h"

namespace localworld {

/// Puts an animal or a monster of the tables, such as "Wolf" or a boss, onto the field or a free one near it. The field
/// becomes its home. With a master, it is a summon of his.
TCreature& spawn(TWorld& world, const QString& race, const TPosition& field, TPlayer* master = nullptr);
/// Gives a creature a new life at its home.
void revive(TWorld& world, TCreature& creature);
/// The same, but in a lively world a rarer one sometimes comes instead, and stays until it is beaten.
void comeBack(TWorld& world, TCreature& creature);

}
