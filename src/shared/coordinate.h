#pragma once

#include <ostream>
#include <tuple>

namespace shared {

/// Three whole numbers that name a place or a distance. What they count is up to the derived type; use one of
/// those, so that fields and pixels can't be mixed up.
class TCoordinate {
public:
    int x = 0;
    int y = 0;
    int z = 0;

    TCoordinate() = default;
    TCoordinate(int x, int y, int z) : x(x), y(y), z(z) {}
    virtual ~TCoordinate() = default;

    virtual TCoordinate operator+(const TCoordinate& other) const { return {x + other.x, y + other.y, z + other.z}; }
};

/// Marks a coordinate type as a distance or a size.
class TExtent {};

inline bool operator==(const TCoordinate& a, const TCoordinate& b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z;
}

/// By x, then y, then z.
inline bool operator<(const TCoordinate& a, const TCoordinate& b)
{
    return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z);
}

/// Writes "x,y,z".
inline std::ostream& operator<<(std::ostream& stream, const TCoordinate& coordinate)
{
    return stream << coordinate.x << ',' << coordinate.y << ',' << coordinate.z;
}

}
