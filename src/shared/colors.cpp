#include "shared/colors.h"

#include <algorithm>
#include <array>

namespace velmo::shared {

namespace {

constexpr int HuesPerRow = 19;

std::array<QColor, OutfitColorCount> makeOutfitPalette()
{
    constexpr struct {
        double saturation, value;
    } rows[] = {{0.25, 1.0}, {0.25, 0.75}, {0.5, 0.75}, {0.667, 0.75}, {1.0, 1.0}, {1.0, 0.75}, {1.0, 0.5}};

    std::array<QColor, OutfitColorCount> palette;
    for (int i = 0; i < OutfitColorCount; ++i) {
        const int column = i % HuesPerRow;
        const int row = i / HuesPerRow;
        const QColor color = column == 0 ? QColor::fromHsvF(0.0, 0.0, 1.0 - row / 7.0)
                                         : QColor::fromHsvF(column / 18.0, rows[row].saturation, rows[row].value);
        // As RGB: QColor compares the kind, too.
        palette[i] = color.rgb();
    }
    return palette;
}

const std::array<QColor, OutfitColorCount>& outfitPalette()
{
    static const auto palette = makeOutfitPalette();
    return palette;
}

}

QColor colorFromEightBitIndex(quint8 index)
{
    if (index >= 216)
        return Qt::black;
    return {index / 36 % 6 * 51, index / 6 % 6 * 51, index % 6 * 51};
}

QColor outfitColorFromIndex(int index)
{
    return index >= 0 && index < OutfitColorCount ? outfitPalette()[index] : QColor(Qt::white);
}

int outfitColorIndexOf(const QColor& color)
{
    const auto& palette = outfitPalette();
    const auto found = std::find(palette.begin(), palette.end(), color);
    return found == palette.end() ? 0 : int(found - palette.begin());
}

QColor hitpointsBarColor(float filled)
{
    constexpr struct {
        float below;
        QRgb color;
    } steps[] = {
        {0.04f, qRgb(96, 0, 0)},   {0.1f, qRgb(192, 0, 0)},    {0.3f, qRgb(192, 48, 48)},
        {0.6f, qRgb(192, 192, 0)}, {0.95f, qRgb(96, 192, 96)},
    };
    for (const auto& step : steps) {
        if (filled < step.below)
            return step.color;
    }
    return {0, 192, 0};
}

}
