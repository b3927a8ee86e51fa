#include "picturechanges.h"

#include "buildingpictures.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <QRegularExpression>
#include <stdexcept>

namespace localworld {

namespace {

/// What follows the word of a change.
struct TValues {
    std::vector<double> numbers;
    QRgb color = 0;

    int operator[](std::size_t index) const { return int(numbers[index]); }
};

/// Red, green and blue.
using TChannels = std::array<double, 3>;

double greyOf(const TChannels& channels)
{
    return (channels[0] + channels[1] + channels[2]) / 3;
}

TChannels channelsOf(QRgb pixel)
{
    return {double(qRed(pixel)), double(qGreen(pixel)), double(qBlue(pixel))};
}

TChannels meanOf(const QImage& picture)
{
    return channelsOf(picture.scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation).pixelColor(0, 0).rgb());
}

/// `change(pixel, channel)` gives the new value of one channel.
template <class Function>
QImage withChannels(const QImage& picture, Function change)
{
    return withPixels(picture, [&](QRgb pixel, int, int) {
        const TChannels old = channelsOf(pixel);
        const auto channel = [&](std::size_t i) { return std::clamp(int(change(old, i) + 0.5), 0, 255); };
        return qRgba(channel(0), channel(1), channel(2), qAlpha(pixel));
    });
}

QImage withContrast(const QImage& picture, const TValues& percent)
{
    const TChannels mean = meanOf(picture);
    return withChannels(picture, [&](auto& old, auto i) { return std::lerp(mean[i], old[i], percent[0] / 100.0); });
}

QImage withColour(const QImage& picture, const TValues& percent)
{
    return withChannels(picture, [&](auto& old, auto i) { return std::lerp(greyOf(old), old[i], percent[0] / 100.0); });
}

QImage mixedWithColour(const QImage& picture, const TValues& values)
{
    const double mean = greyOf(meanOf(picture));
    const TChannels color = channelsOf(values.color);
    return withChannels(picture, [&](auto& old, auto i) {
        return std::lerp(old[i], color[i] * greyOf(old) / mean, values[0] / 100.0);
    });
}

QImage brightnessOnColour(const QImage& picture, const TValues& values)
{
    const double mean = greyOf(meanOf(picture));
    const TChannels color = channelsOf(values.color);
    return withChannels(
        picture, [&](auto& old, auto i) { return color[i] * std::lerp(1.0, greyOf(old) / mean, values[0] / 100.0); });
}

/// What gets smaller than a field stays in its middle.
QImage scaledBy(const QImage& picture, const TValues& factor)
{
    const QImage result = resized(picture, picture.size() * factor.numbers[0]);
    if (result.width() >= FieldSize || result.height() >= FieldSize)
        return result;
    const QSize margin = (FieldPicture - result.size()) / 2;
    return overlaid(transparentPicture(FieldPicture), result, {margin.width(), margin.height()});
}

QImage withSize(const QImage& picture, const TValues& size)
{
    const int height = size.numbers.size() > 1 ? size[1] : qRound(double(size[0]) * picture.height() / picture.width());
    return resized(picture, {size[0], height});
}

/// The outer columns of each side, without those between.
QImage narrowed(const QImage& picture, const TValues& width)
{
    const int half = width[0] / 2;
    const QImage left = picture.copy(0, 0, half, picture.height()).copy(0, 0, width[0], picture.height());
    return overlaid(left, picture.copy(picture.width() - half, 0, half, picture.height()), {half, 0});
}

QImage raised(const QImage& picture, int pixels)
{
    return picture.copy(0, 0, picture.width(), picture.height() + pixels);
}

/// Height runs up and to the left.
QImage leaningTree(const QImage& picture, const TValues&)
{
    constexpr QSize Canvas(64, 64);
    constexpr int Lean = 9, Trunk = 46, Foot = 62;

    const QImage tree = withoutShadow(picture);
    const int height = tree.height();
    const QImage leaning = withPixels(transparentPicture({tree.width() + Lean, height}), [&](QRgb, int x, int y) {
        return pixelAt(tree, x - Lean * y / (height - 1), y);
    });
    const int left = std::min(Trunk - Lean - tree.width() / 2, Canvas.width() - 1 - visibleRect(leaning).right());
    return overlaid(ovalShadow(Canvas, {50, 60}, {26, 7}, 39), leaning, {left, Foot - height});
}

/// On its back, flat and pale.
QImage deadCreature(const QImage& picture, const TValues&)
{
    constexpr int Height = 75, Colour = 60, Light = 80, Rise = 6;

    const QImage body = trimmed(withoutShadow(picture)).mirrored(false, true);
    const QImage flat = resized(body, {body.width(), body.height() * Height / 100});
    return standing(raised(shaded(withColour(flat, {{Colour}}), Light), Rise));
}

/// Snow lies on the given percentage of the pixels, the brightest, and on those with nothing above them.
QImage snowedOn(const QImage& picture, const TValues& percent)
{
    constexpr int Outline = 24;
    const QColor shade("#C4D4EC");
    const auto takesSnow = [](QRgb pixel) { return qAlpha(pixel) == 255 && brightnessOf(pixel) >= Outline; };

    std::vector<int> levels;
    withPixels(picture, [&](QRgb pixel, int, int) {
        if (takesSnow(pixel))
            levels.push_back(brightnessOf(pixel));
        return pixel;
    });
    std::sort(levels.begin(), levels.end());
    const int least = levels.at(levels.size() * std::size_t(100 - percent[0]) / 100);
    return withPixels(picture, [&](QRgb pixel, int x, int y) {
        if (!takesSnow(pixel) || (brightnessOf(pixel) <= least && qAlpha(pixelAt(picture, x, y - 3)) > 0))
            return pixel;
        const auto white = [&](int value) { return value + (255 - value) * brightnessOf(pixel) / levels.back(); };
        return qRgb(white(shade.red()), white(shade.green()), white(shade.blue()));
    });
}

using P = const QImage&;
using V = const TValues&;

constexpr struct {
    const char* word;
    std::size_t fewestNumbers;
    QImage (*change)(P, V);
} Changes[] = {
    {"", 0, [](P picture, V values) { return painted(picture, values.color); }},
    {"light", 1, [](P picture, V percent) { return shaded(picture, percent[0]); }},
    {"contrast", 1, withContrast},
    {"colour", 1, withColour},
    {"mix", 1, mixedWithColour},
    {"on", 1, brightnessOnColour},
    {"snow", 1, snowedOn},
    {"x", 1, scaledBy},
    {"size", 1, withSize},
    {"narrow", 1, narrowed},
    {"cut", 4, [](P picture, V part) { return picture.copy(part[0], part[1], part[2], part[3]); }},
    {"trim", 0, [](P picture, V) { return trimmed(picture); }},
    {"stands", 0, [](P picture, V) { return standing(raised(trimmed(picture), 2)); }},
    {"raise", 1, [](P picture, V pixels) { return standing(raised(picture, pixels[0])); }},
    {"leans", 0, leaningTree},
    {"dead", 0, deadCreature},
    {"flip", 0, [](P picture, V) { return picture.mirrored(true, false); }},
    {"turn", 0, [](P picture, V) { return turnedLeft(picture); }},
    {"up", 1, [](P picture, V pixels) { return moved(picture, 0, -pixels[0]); }},
    {"down", 1, [](P picture, V pixels) { return moved(picture, 0, pixels[0]); }},
    {"left", 1, [](P picture, V pixels) { return moved(picture, -pixels[0], 0); }},
    {"right", 1, [](P picture, V pixels) { return moved(picture, pixels[0], 0); }},
    {"cap", 0, [](P picture, V values) { return cappedWall(picture, values.color); }},
    {"east", 0, [](P picture, V) { return eastFace(picture); }},
    {"doorway", 0, [](P picture, V values) { return withDoorway(picture, values.color); }},
    {"window", 0, [](P picture, V values) { return withWindow(picture, values.color); }},
};

}

QImage changed(const QImage& picture, const QString& change)
{
    static const QRegularExpression Form(QStringLiteral("^([a-z]*)([-0-9.,]*)(#[0-9A-Fa-f]{6})?$"));

    const auto match = Form.match(change);
    TValues values{{}, QColor(match.captured(3)).rgb()};
    for (const QString& number : match.captured(2).split(',', Qt::SkipEmptyParts))
        values.numbers.push_back(number.toDouble());
    for (const auto& known : Changes) {
        if (match.hasMatch() && match.captured(1) == known.word && values.numbers.size() >= known.fewestNumbers)
            return known.change(picture, values);
    }
    throw std::runtime_error("No such change of a picture: " + change.toStdString());
}

QImage withSoftShadow(const QImage& picture)
{
    constexpr QRgb Shadow = qRgba(0, 0, 0, 105);

    const auto isColoured = [](QRgb pixel) { return qAlpha(pixel) > 0 && brightnessOf(pixel) > 0; };
    return withPixels(picture, [&](QRgb pixel, int x, int y) {
        if (qAlpha(pixel) == 0)
            return QRgb(0);
        for (int i = 0; i < 9; ++i) {
            if (isColoured(pixelAt(picture, x + i % 3 - 1, y + i / 3 - 1)))
                return pixel;
        }
        return Shadow;
    });
}

bool isShadow(QRgb pixel)
{
    return qAlpha(pixel) < 128 && brightnessOf(pixel) < 16;
}

QImage withoutShadow(const QImage& picture)
{
    return withPixels(picture, [](QRgb pixel, int, int) { return isShadow(pixel) ? 0 : pixel; });
}

}
