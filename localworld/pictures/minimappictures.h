#pragma once

#include <QImage>

namespace localworld {

/// The parts of the minimap's panel, by what follows "minimap:" in pictures.txt: "rose:idle" or with the arrow that is
/// lit, "rose:ne"; "sky:#TOP:#BOTTOM:sun" or "moon"; "cross:#COLOUR"; "halo:#COLOUR"; "floors". Throws
/// std::runtime_error for another first word.
QImage drawMinimapPicture(const QStringList& arguments, QSize size);

}
