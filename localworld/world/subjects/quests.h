#pragma once

#include "world/world.h"

namespace localworld {

struct TQuestStep;

bool hasFinishedQuest(TPlayer& player, int quest);
/// Of the quests that he has begun; null for none.
const TQuestStep* firstOpenStep(TPlayer& player);

}
