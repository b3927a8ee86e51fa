#pragma once

#include <ostream>
#include <QtGlobal>

namespace velmo::shared {

/// Three numbers that name a place or an offset; the unit is that of the deriving type.
class TCoordinate {
public:
    TCoordinate() = default;
    constexpr TCoordinate(qint32 x, qint32 y, qint32 z) : x(x), y(y), z(z) {}

    TCoordinate operator+(const TCoordinate& other) const { return {x + other.x, y + other.y, z + other.z}; }

    qint32 x = 0;
    qint32 y = 0;
    qint32 z = 0;
};

/// Marks coordinates that stand for an offset or a size.
class TExtent {};

inline std::ostream& operator<<(std::ostream& stream, const TCoordinate& coordinate)
{
    return stream << coordinate.x << ',' << coordinate.y << ',' << coordinate.z;
}

}
