#pragma once

#include "pictures.h"

namespace localworld {

/// A square of four or five fields, whichever repeats without a seam, laid out with the pictures in turn.
QImage groundPattern(const TPictures& pictures);
/// With a few blades of grass on every eighth field.
QImage withBlades(QImage pattern);

QImage fieldOfPattern(const QImage& pattern, QPoint field);

/// A rugged edge of the ground that runs into this field of the pattern. thingforms.h tells the forms; a short edge
/// leaves most of a path free.
QImage groundEdge(const QImage& pattern, QPoint field, int form, bool isShort);

}
