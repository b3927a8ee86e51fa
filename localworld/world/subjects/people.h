#pragma once

#include "world/world.h"

namespace localworld {

/// Begins a talk with the person of the village who stands there.
void greetOnField(TRequest& request, const TPosition& field);

}
