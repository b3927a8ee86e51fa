#pragma once

#include "world/world.h"

namespace localworld {

/// Takes a player up through a hole above the field or beside that. False when there is none.
bool climbOut(TWorld& world, TPlayer& player, const TPosition& field);
/// Who has eaten recovers for a while; refuses who is full.
void eat(TWorld& world, TPlayer& player, TObject& food);
/// Refuses a player who has used a potion or a rune within the last second.
void beginUseDelay(TWorld& world, TPlayer& player);

}
