#include "sprites/spriteeffects.h"

#include "appearances/outfitconfiguration.h"
#include "shared/premultiplied.h"
#include "sprites/spriteidentifier.h"

#include <algorithm>

namespace velmo::sprites {

namespace {

/// The function sees and returns plain colours.
template <class Function>
void forEachPixel(QImage& premultiplied, Function function)
{
    for (int y = 0; y < premultiplied.height(); ++y) {
        auto* const line = reinterpret_cast<QRgb*>(premultiplied.scanLine(y));
        std::transform(line, line + premultiplied.width(), line,
                       [&](QRgb pixel) { return qPremultiply(function(qUnpremultiply(pixel))); });
    }
}

QRgb multiply(QRgb pixel, QRgb color)
{
    return qRgba(qRed(pixel) * qRed(color) / 255, qGreen(pixel) * qGreen(color) / 255,
                 qBlue(pixel) * qBlue(color) / 255, qAlpha(pixel));
}

QRgb tint(QRgb pixel, const QColor& color)
{
    const int alpha = int(color.alphaF() * qAlpha(pixel));
    if (alpha <= 0)
        return 0;
    const auto mix = [](int a, int b) { return (a + b) * 127 / 255; };
    return qRgba(mix(color.red(), qRed(pixel)), mix(color.green(), qGreen(pixel)), mix(color.blue(), qBlue(pixel)),
                 alpha);
}

}

QImage colorByMask(QImage picture, const QImage& mask, const appearances::TOutfitColorSet& colors)
{
    const struct {
        QRgb mask, color;
    } parts[] = {
        {0xFFFFFF00, colors.head.rgb()},
        {0xFFFF0000, colors.torso.rgb()},
        {0xFF00FF00, colors.legs.rgb()},
        {0xFF0000FF, colors.detail.rgb()},
    };

    const QSize size = picture.size().boundedTo(mask.size());
    for (int y = 0; y < size.height(); ++y) {
        auto* const line = reinterpret_cast<QRgb*>(picture.scanLine(y));
        const auto* const maskLine = reinterpret_cast<const QRgb*>(mask.constScanLine(y));
        for (int x = 0; x < size.width(); ++x) {
            for (const auto& part : parts) {
                if (maskLine[x] == part.mask)
                    line[x] = multiply(line[x], part.color);
            }
        }
    }
    return picture;
}

QImage applyEffect(const QImage& picture, ESpriteEffect effect, const QColor& color)
{
    QImage result = shared::premultiplied(picture);
    if (effect == ESpriteEffect::Tint) {
        forEachPixel(result, [&](QRgb pixel) { return tint(pixel, color); });
    } else if (effect == ESpriteEffect::Recolor) {
        forEachPixel(result, [&](QRgb pixel) {
            return qRgba(color.red(), color.green(), color.blue(), int(color.alphaF() * qAlpha(pixel)));
        });
    }
    return result;
}

}
