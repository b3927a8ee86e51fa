#include "outfitmask.h"

namespace localworld {

namespace {

constexpr struct {
    const char* name;
    QRgb color;
} Parts[] = {{"head", 0xFFFFFF00}, {"torso", 0xFFFF0000}, {"legs", 0xFF00FF00}, {"detail", 0xFF0000FF}};

/// Outlines keep their black.
bool takesColour(QRgb pixel)
{
    return qAlpha(pixel) == 255 && brightnessOf(pixel) >= 255 * 16 / 100;
}

/// A pixel with five neighbours of one part joins it.
QImage withGapsClosed(const QImage& mask, const QImage& body)
{
    return withPixels(mask, [&](QRgb own, int x, int y) {
        if (!takesColour(body.pixel(x, y)))
            return own;
        int counts[std::size(Parts)] = {};
        for (int i = 0; i < 9; ++i) {
            const QRgb neighbour = i == 4 ? 0 : pixelAt(mask, x + i % 3 - 1, y + i / 3 - 1);
            for (std::size_t part = 0; part < std::size(Parts); ++part) {
                if (neighbour == Parts[part].color && ++counts[part] == 5)
                    return neighbour;
            }
        }
        return own;
    });
}

}

TOutfitMask::TOutfitMask(const TThing& outfit)
{
    for (const QString& property : outfit.properties) {
        const auto range = [&](int index) {
            const QString text = property.section('=', 1).section(',', index, index);
            return TRange{text.section('-', 0, 0).toInt(), text.section('-', 1).toInt()};
        };
        for (const auto& part : Parts) {
            if (property.section('=', 0, 0) == QLatin1String(part.name))
                rules.push_back({part.color, range(0), range(1), range(2)});
        }
    }
}

QImage TOutfitMask::maskOf(const QImage& body) const
{
    const QImage mask = withPixels(body, [&](QRgb pixel, int, int y) {
        const QColor color = QColor(pixel).toHsv();
        const auto rule = std::find_if(rules.begin(), rules.end(), [&](const TRule& rule) {
            return rule.hue.contains(std::max(0, color.hue())) &&
                   rule.saturation.contains(color.saturation() * 100 / 255) && rule.rows.contains(y);
        });
        return takesColour(pixel) && rule != rules.end() ? rule->part : 0;
    });
    return withGapsClosed(withGapsClosed(mask, body), body);
}

QImage readyToDye(const QImage& body, const QImage& mask)
{
    std::map<QRgb, int> brightest;
    withPixels(mask, [&](QRgb part, int x, int y) {
        brightest[part] = std::max(brightest[part], brightnessOf(body.pixel(x, y)));
        return part;
    });
    return withPixels(body, [&](QRgb pixel, int x, int y) {
        const QRgb part = mask.pixel(x, y);
        if (part == 0)
            return pixel;
        const int grey = 64 + 191 * brightnessOf(pixel) / brightest[part];
        return qRgb(grey, grey, grey);
    });
}

}
