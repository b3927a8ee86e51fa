#pragma once

#include "server/bytes.h"
#include "shared/coordinate.h"

#include <algorithm>
#include <compare>
#include <QPoint>

namespace localworld {

/// Where somebody looks, as the protocol counts.
enum class EFacing : quint8 { North, East, South, West };

/// A field of the world.
struct TPosition {
    int x = 0;
    int y = 0;
    int z = 0;

    static TPosition of(const velmo::shared::TCoordinate& field) { return {field.x, field.y, field.z}; }
    static TPosition read(TByteReader& in) { return {in.u16(), in.u16(), in.u8()}; }

    auto operator<=>(const TPosition&) const = default;
    TPosition operator+(QPoint step) const { return {x + step.x(), y + step.y(), z}; }
    QPoint operator-(const TPosition& other) const { return {x - other.x, y - other.y}; }
    TPosition above() const { return {x, y, z - 1}; }
    TPosition below() const { return {x, y, z + 1}; }

    /// On the same floor, and at most so many straight or diagonal steps away.
    bool isNear(const TPosition& other, int steps = 1) const
    {
        return z == other.z && std::max(std::abs(x - other.x), std::abs(y - other.y)) <= steps;
    }
};

/// The straight steps in the order of EFacing, then the diagonal ones.
inline constexpr QPoint Steps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
inline constexpr int StraightSteps = 4;

/// Who goes diagonally looks east or west.
inline EFacing facingAlong(QPoint way)
{
    if (std::abs(way.x()) >= std::abs(way.y()))
        return way.x() > 0 ? EFacing::East : EFacing::West;
    return way.y() > 0 ? EFacing::South : EFacing::North;
}

}
