#pragma once

#include "world/world.h"

namespace localworld {

bool hasFinishedQuest(TPlayer& player, int quest);

}
