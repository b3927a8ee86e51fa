#pragma once

#include <QImage>

namespace localworld {

/// Writes the cells of a strip as the frames of an endless animation, which Qt reads but can't write. Colours beyond
/// the first 127 become the nearest of those.
bool saveGif(const QImage& strip, QSize cell, const QString& path);

}
