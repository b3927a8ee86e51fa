#pragma once

#include "world/world.h"

namespace localworld {

struct TQuestStep;

bool hasFinishedQuest(TPlayer& player, int quest);
/// Nobody has anything to do for him any more.
void finishAllQuests(TPlayer& player);
/// Of the quests that he has begun; null for none.
const TQuestStep* firstOpenStep(TPlayer& player);

}
