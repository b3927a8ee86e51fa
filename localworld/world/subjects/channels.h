#pragma once

#include "world/world.h"

namespace localworld {

void sayInChannel(TWorld& world, TPlayer& speaker, int channel, const QString& text);

}
