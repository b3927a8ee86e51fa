#pragma once

#include "world/world.h"

namespace localworld {

/// Leaves a corpse, but of no summon. A player may enter the world again at once; the others come back by themselves
/// after a while, except visitors and summons.
void kill(TWorld& world, TCreature& victim, TCreature* killer = nullptr);

}
