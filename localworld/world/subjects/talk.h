#pragma once

#include "world/world.h"

namespace localworld {

/// To all who are near enough for the mode.
void say(TWorld& world, const TCreature& speaker, ETextMode mode, const QString& text);
/// A message about something said, up to its mode. What players say has a number, by which it can be reported.
TByteWriter statement(TWorld& world, const TCreature& speaker, ETextMode mode);

}
