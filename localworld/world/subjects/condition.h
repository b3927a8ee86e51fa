#pragma once

#include "world/world.h"

namespace localworld {

/// Of the way to the next level.
int levelPercent(const TPlayer& player);
/// In percent. Who was away for long gets half as much again, since the news promise him more. It isn't told as the
/// bonus of the well rested, which only premium has and whose end clients tell by the stamina.
int experienceRate(const TPlayer& player);
void beginState(TWorld& world, TPlayer& player, EState state, int seconds);
/// Whether members of a party are close enough to share what they earn.
bool isInSharingRange(const TPlayer& player, const TPlayer& other);
/// Shared with who is near of the party, where its leader wants that.
void earnExperience(TWorld& world, TPlayer& player, int experience);
/// One try brings a skill a little further.
void practise(TWorld& world, TPlayer& player, ESkill skill);

}
