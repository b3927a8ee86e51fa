#include "groundpictures.h"

#include "drawings.h"
#include "things/thingforms.h"

#include <array>
#include <cmath>
#include <QPainter>

namespace localworld {

namespace {

constexpr int Last = FieldSize - 1;

/// The outline of an edge, turned so that it comes from the north or the west.
class TEdgeOutline {
public:
    /// The bays run out towards the field's borders, so that neighbouring pieces fit each other.
    TEdgeOutline(int seed, bool isShort) : reach(isShort ? 4 : 9)
    {
        constexpr double Pi = 3.14159265358979;
        const double swing = isShort ? 3 : 7;
        const auto chance = [seed](int number) { return scrambled(seed, number) % 201 / 100.0 - 1; };
        for (int i = 0; i < FieldSize; ++i) {
            const double angle = Pi * (i + 0.5) / FieldSize;
            const double waves = 0.55 * chance(0) + 0.4 * chance(1) * std::cos(2 * angle + 3 * chance(2)) +
                                 0.15 * std::sin(7 * angle + 3 * chance(3));
            bays[std::size_t(i)] = swing * std::sin(angle) * waves;
        }
    }

    /// These tell how many pixels lie between the outline and a place; below 0 it is outside.
    double depthInSide(int along, int inwards) const { return reach + bays[std::size_t(along)] - inwards; }
    double depthInCorner(int right, int down) const { return reach - std::sqrt(right * right + down * down); }

    /// Like two sides with the angle between them rounded off, which makes slanting shores of steps.
    double depthInAngle(int right, int down) const
    {
        const int middle = std::min(FieldSize, reach * 3 + 8);
        const int toRight = std::max(0, middle - right), toBottom = std::max(0, middle - down);
        const double bay = bays[std::size_t((right + Last - down) / 2)] / 2;
        return std::sqrt(toRight * toRight + toBottom * toBottom) - (middle - reach) + bay;
    }

private:
    int reach;
    std::array<double, FieldSize> bays;
};

}

QImage groundPattern(const TPictures& pictures)
{
    const QSize tile = pictures[0].size();
    const int size = (tile.width() % 5 == 0 ? 5 : 4) * FieldSize;
    QImage pattern = transparentPicture({size, size});
    QPainter painter(&pattern);
    for (int row = 0; row * tile.height() < size; ++row) {
        for (int column = 0; column * tile.width() < size; ++column) {
            const QImage& picture = pictures[std::size_t(column * 7 + row * 3) % pictures.size()];
            painter.drawImage(column * tile.width(), row * tile.height(), picture);
        }
    }
    painter.end();
    return pattern;
}

QImage withBlades(QImage pattern)
{
    const TPictures blades = drawing(QStringLiteral("blades"));
    return overlaid(overlaid(pattern, blades[0], QPoint(1, 0) * FieldSize), blades[1], QPoint(2, 2) * FieldSize);
}

QImage fieldOfPattern(const QImage& pattern, QPoint field)
{
    return pattern.copy(QRect(field * FieldSize, FieldPicture));
}

QImage groundEdge(const QImage& pattern, QPoint field, int form, bool isShort)
{
    constexpr QRgb Shadow = qRgba(0, 0, 0, 50);
    constexpr bool FromEast[EdgeFormCount] = {0, 1, 1, 1, 0, 0, 0, 0, 1, 1, 0, 0};
    constexpr bool FromSouth[EdgeFormCount] = {0, 0, 0, 1, 1, 1, 0, 0, 0, 1, 1, 0};

    const TEdgeOutline outline((field.y() * 5 + field.x()) * EdgeFormCount + form, isShort);
    const auto depthAt = [&](int right, int down) {
        if (form >= FirstAngleEdge)
            return outline.depthInAngle(right, down);
        if (form % 2 == 1)
            return outline.depthInCorner(right, down);
        return form % 4 == 0 ? outline.depthInSide(right, down) : outline.depthInSide(down, right);
    };
    return withPixels(fieldOfPattern(pattern, field), [&](QRgb pixel, int x, int y) {
        const double depth = depthAt(FromEast[form] ? Last - x : x, FromSouth[form] ? Last - y : y);
        // The outermost pixels are a chequer, which lets the grounds blend.
        if (depth > 1 || (depth > 0 && (x + y) % 2 == 0))
            return pixel;
        return depth > -1 ? Shadow : 0;
    });
}

}
