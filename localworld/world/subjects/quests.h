#pragma once

#include "world/world.h"

namespace localworld {

struct TQuestStep;

bool hasFinishedQuest(TPlayer& player, int quest);
void finishAllQuests(TPlayer& player);
/// Of the begun quest with the last instruction, or else of the first; null for none.
const TQuestStep* currentStep(TPlayer& player);
/// Of those beside whom that step wants him to stand, the nearest on his floor that hasn't been counted. Null for none.
const TCreature* nearestUncounted(TWorld& world, TPlayer& player);

}
