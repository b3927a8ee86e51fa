#pragma once

#include "shared/coordinate.h"
#include "worldmap/directions.h"

#include <functional>
#include <QMetaType>
#include <tuple>

class QDebug;

/// The world is a grid of fields: x grows to the east, y to the south. z is the floor, 0 the highest, 7 the
/// ground level, 15 the deepest. A field is 32 subfield units wide and high.
namespace velmo::worldmap {

constexpr int SubfieldsPerField = 32;

// For all types below.
inline bool operator==(const shared::TCoordinate& a, const shared::TCoordinate& b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z;
}

/// By x, then y, then z.
inline bool operator<(const shared::TCoordinate& a, const shared::TCoordinate& b)
{
    return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z);
}

/// A distance or a size in fields and floors.
class TWorldMapExtent : public shared::TExtent, public shared::TCoordinate {
public:
    using TCoordinate::TCoordinate;

    /// Of an extent of one step on one floor; throws std::invalid_argument for any other.
    ECreatureMoveDirection toDirection() const;
    bool isDiagonal() const { return x != 0 && y != 0; }
};

/// Empty for a direction that is no step.
TWorldMapExtent extentFromDirection(ECreatureMoveDirection direction);

class TWorldMapCuboid;

/// A field of the world.
class TWorldMapCoordinate : public shared::TCoordinate {
public:
    using TCoordinate::TCoordinate;

    TCoordinate addExtent(const TWorldMapExtent& extent) const { return *this + extent; }
    TWorldMapCoordinate translatedBy(const TWorldMapExtent& extent) const
    {
        return {x + extent.x, y + extent.y, z + extent.z};
    }
    TWorldMapExtent extentTo(const TWorldMapCoordinate& other) const { return {other.x - x, other.y - y, other.z - z}; }

    /// What the server tells of the world around a player who stands on this field.
    TWorldMapCuboid calculateFullMapCuboid() const;
    /// What a step to this field uncovers.
    TWorldMapCuboid calculateLeftColumnCuboid() const;
    TWorldMapCuboid calculateRightColumnCuboid() const;
    TWorldMapCuboid calculateTopRowCuboid() const;
    TWorldMapCuboid calculateBottomRowCuboid() const;
    /// What going up or down to this field uncovers; without fields when that is nothing.
    TWorldMapCuboid calculateTopFloorCuboid() const;
    TWorldMapCuboid calculateBottomFloorCuboid() const;
};

ECreatureMoveDirection directionBetween(const TWorldMapCoordinate& from, const TWorldMapCoordinate& to);

QDebug operator<<(QDebug stream, const TWorldMapCoordinate& coordinate);

/// A distance in subfield units. z is a number of floors unless its user says otherwise.
class TWorldMapSubfieldExtent : public shared::TExtent, public shared::TCoordinate {
public:
    using TCoordinate::TCoordinate;
};

/// A point on a floor, in subfield units.
class TWorldMapSubfieldCoordinate : public shared::TCoordinate {
public:
    using TCoordinate::TCoordinate;

    /// The middle of the field.
    explicit TWorldMapSubfieldCoordinate(const TWorldMapCoordinate& field);
};

}

template <>
struct std::hash<velmo::worldmap::TWorldMapCoordinate> {
    std::size_t operator()(const velmo::worldmap::TWorldMapCoordinate& field) const noexcept
    {
        return unsigned(field.y) * 1033u ^ unsigned(field.z) * 1000037u ^ unsigned(field.x);
    }
};

Q_DECLARE_METATYPE(velmo::worldmap::TWorldMapCoordinate)
