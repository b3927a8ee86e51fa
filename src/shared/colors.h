#pragma once

#include <QColor>

namespace velmo::shared {

/// A colour of the 6 x 6 x 6 cube; black from 216 on.
QColor colorFromEightBitIndex(quint8 index);

inline constexpr int OutfitColorCount = 134;

/// White outside the palette.
QColor outfitColorFromIndex(int index);
/// The first index with this colour, or 0.
int outfitColorIndexOf(const QColor& color);

/// The colour of a health bar that is filled to this fraction.
QColor hitpointsBarColor(float filled);

}
