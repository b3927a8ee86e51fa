#pragma once

#include "pictures.h"

namespace localworld {

/// Carries out what follows a colon in the tables: "light92", "mix55#68743A", "leans". The top of
/// things/tables/grounds.txt lists them. Throws std::runtime_error for one that doesn't exist or lacks its numbers.
QImage changed(const QImage& picture, const QString& change);

/// The packages draw shadows in solid black; here the ground shows through them.
QImage withSoftShadow(const QImage& picture);
/// What is black and not opaque.
bool isShadow(QRgb pixel);
QImage withoutShadow(const QImage& picture);

}
