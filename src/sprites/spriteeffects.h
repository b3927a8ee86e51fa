#pragma once

#include <QImage>

namespace velmo::appearances {
struct TOutfitColorSet;
}

namespace velmo::sprites {

enum class ESpriteEffect;

/// Gives the parts of an outfit their colours. Yellow, red, green and blue of the mask stand for head, torso, legs
/// and detail; whatever has another colour there stays as it is. Both pictures are premultiplied.
QImage colorByMask(QImage picture, const QImage& mask, const appearances::TOutfitColorSet& colors);

/// The result is premultiplied.
QImage applyEffect(const QImage& picture, ESpriteEffect effect, const QColor& color);

}
