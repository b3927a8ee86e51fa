#pragma once

#include "pictures.h"

namespace localworld {

/// The sprites of a thing in the order of the appearances file: the layer counts fastest, then the pattern's column,
/// row and depth, then the phase of the animation.
struct TSpriteGrid {
    int width = 1;
    int height = 1;
    int depth = 1;
    int layers = 1;
    TPictures sprites;

    int spritesPerPhase() const { return width * height * depth * layers; }
    int phaseCount() const { return int(sprites.size()) / spritesPerPhase(); }
};

}
