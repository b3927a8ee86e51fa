#pragma once

#include "world/world.h"

namespace localworld {

/// The mode decides who is near enough to hear it.
void say(TWorld& world, const TCreature& speaker, ETextMode mode, const QString& text);
/// A message about something said, up to its mode. What players say has a number, by which it can be reported.
TByteWriter statement(TWorld& world, const TCreature& speaker, ETextMode mode);

}
