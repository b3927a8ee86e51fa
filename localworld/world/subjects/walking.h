#pragma once

#include "world/world.h"

namespace localworld {

/// How fast a creature is: factor * ln(speed + offset) + constant. A straight step takes 1000 times its ground's cost,
/// divided by that, in milliseconds, and up to the next beat.
inline constexpr struct {
    int factor = 400;
    int offset = 50;
    int constant = -1750;
} SpeedFormula;

bool isInVillage(const TWorld& world, const TPosition& field);
/// A monster whose home lies outside of the village stays out of it and doesn't hit into it.
bool isKeptOut(const TWorld& world, const TCreature& monster, const TPosition& field);
/// Somebody can stand here, and stays here.
bool isFree(TWorld& world, const TPosition& field);
/// The nearest such field that can be reached without passing a wall.
TPosition freeFieldNear(TWorld& world, const TPosition& field);
/// People keep their boots dry, and no monster hides what a corpse still holds. Where no other way leads, they must.
bool likesToStepOn(TWorld& world, const TCreature& creature, const TPosition& field);
/// Puts a creature onto a free field there at once.
void teleport(TWorld& world, TCreature& creature, const TPosition& field);
/// Where stairs, a hole and the like lead; nothing for what stays on its floor.
std::optional<TPosition> otherEndOf(const TObject& object);

/// Gives a creature its path to a field beside the goal; walkOn sets out. False when there is no way.
bool walkTowards(TWorld& world, TCreature& creature, const TPosition& goal);
/// Returns when the player stands at the field. Else this answer ends with a refusal: a silent one when he can walk
/// there, where his message is answered anew.
void approach(TRequest& request, const TPosition& field);
/// Takes the path's next step, if its time has come. At the end a player does what he came for.
void walkOn(TWorld& world, TCreature& creature);

}
