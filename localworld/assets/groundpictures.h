#pragma once

#include "pictures.h"

namespace localworld {

/// A ground covers a square of this many fields with different pictures, so that it doesn't look laid out in tiles.
constexpr int GroundPattern = 4;

/// The part of the pattern for one field: the same texture, a little lighter here and darker there, without seams.
QImage variedGround(const QImage& ground, int column, int row);

/// A rugged edge of the ground that runs into the field at this place of the pattern. `form` is the side from which it
/// comes: 0 the north, 1 the north-east and so on clockwise; 8 to 11 stand for two sides at once, north and east, south
/// and east, south and west, north and west.
QImage groundEdge(const QImage& ground, int form, int column, int row);

}
