#pragma once

#include "pictures.h"

namespace localworld {

/// What no package has and a few shapes make, by its name after "drawn@": a lamppost, a door, the tiles of a roof.
/// Most are one picture. Throws std::out_of_range for an unknown name.
TPictures drawing(const QString& name);

}
