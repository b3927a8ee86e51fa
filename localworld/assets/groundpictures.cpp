#include "groundpictures.h"

#include <array>
#include <cmath>
#include <random>

namespace localworld {

namespace {

constexpr int FieldSize = 32;
constexpr int PatternSize = GroundPattern * FieldSize;

/// Numbers from -1 to 1 on a grid of `Count` x `Count`, smooth between and repeating at the borders.
template <int Count>
class TNoise {
public:
    explicit TNoise(unsigned seed)
    {
        std::minstd_rand random(seed);
        for (double& value : values)
            value = double(random() % 2001) / 1000 - 1;
    }

    /// `x` and `y` from 0 to 1.
    double at(double x, double y) const
    {
        const int column = int(x * Count), row = int(y * Count);
        const double right = smooth(x * Count - column), down = smooth(y * Count - row);
        const double upper = std::lerp(value(column, row), value(column + 1, row), right);
        const double lower = std::lerp(value(column, row + 1), value(column + 1, row + 1), right);
        return std::lerp(upper, lower, down);
    }

private:
    static double smooth(double t) { return t * t * (3 - 2 * t); }
    double value(int column, int row) const { return values[std::size_t(row % Count * Count + column % Count)]; }

    std::array<double, Count * Count> values;
};

QRgb shaded(QRgb pixel, double factor)
{
    const auto shade = [factor](int value) { return std::clamp(int(value * factor), 0, 255); };
    return qRgba(shade(qRed(pixel)), shade(qGreen(pixel)), shade(qBlue(pixel)), qAlpha(pixel));
}

/// How far an edge reaches into its field where two fields meet.
constexpr int MeetingReach = 9;

/// How many pixels the edge reaches into a field, `along` pixels from the pattern's corner.
double reachAt(int along)
{
    static const TNoise<19> Rough(5);
    static const TNoise<43> Fine(6);

    const double place = double(along % PatternSize) / PatternSize;
    const int inField = along % FieldSize;
    const double freedom = std::min({1.0, inField / 8.0, (FieldSize - 1 - inField) / 8.0});
    return MeetingReach + freedom * (5 * Rough.at(place, 0.3) + 2 * Fine.at(place, 0.7));
}

double depthInCorner(int right, int down)
{
    return MeetingReach - std::hypot(right, down) + (right * 7 + down * 3) % 5 * 0.5;
}

/// Like two sides with the angle between them rounded off, which makes slanting shores of steps.
double depthInAngle(int right, int down)
{
    constexpr int Radius = FieldSize - MeetingReach;

    if (right < MeetingReach || down < MeetingReach)
        return MeetingReach - std::min(right, down);
    return std::hypot(FieldSize - right, FieldSize - down) - Radius + (right * 5 + down * 3) % 7 * 0.4;
}

/// The pixels between the edge's outline and this one; below 0 it lies outside.
double depthInEdge(int x, int y, int form, int column, int row)
{
    // Everything is turned so that the edge comes from the north or the west.
    const bool isFromEast = (form >= 1 && form <= 3) || form == 8 || form == 9;
    const bool isFromSouth = (form >= 3 && form <= 5) || form == 9 || form == 10;
    const int right = isFromEast ? FieldSize - 1 - x : x;
    const int down = isFromSouth ? FieldSize - 1 - y : y;
    if (form >= 8)
        return depthInAngle(right, down);
    if (form % 2 == 1)
        return depthInCorner(right, down);
    return form % 4 == 0 ? reachAt(column * FieldSize + x) - down : reachAt(row * FieldSize + y) - right;
}

}

QImage variedGround(const QImage& ground, int column, int row)
{
    static const TNoise<5> Wide(3);
    static const TNoise<16> Narrow(8);

    QImage result = ground.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < FieldSize; ++y) {
        auto* const line = reinterpret_cast<QRgb*>(result.scanLine(y));
        for (int x = 0; x < FieldSize; ++x) {
            const double u = double(column * FieldSize + x) / PatternSize;
            const double v = double(row * FieldSize + y) / PatternSize;
            line[x] = shaded(line[x], 1 + 0.05 * Wide.at(u, v) + 0.04 * Narrow.at(u, v));
        }
    }
    return result;
}

QImage groundEdge(const QImage& ground, int form, int column, int row)
{
    constexpr QRgb Shadow = qRgba(0, 0, 0, 70);

    QImage result = ground.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < FieldSize; ++y) {
        auto* const line = reinterpret_cast<QRgb*>(result.scanLine(y));
        for (int x = 0; x < FieldSize; ++x) {
            const double depth = depthInEdge(x, y, form, column, row);
            if (depth <= 0)
                line[x] = depth > -2 ? Shadow : 0;
        }
    }
    return result;
}

}
