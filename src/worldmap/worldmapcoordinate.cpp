#include "worldmap/worldmapcoordinate.h"

#include <array>
#include <QDebug>
#include <sstream>
#include <stdexcept>

namespace velmo::worldmap {

namespace {

constexpr std::array<TWorldMapExtent, StepDirectionCount> StepByDirection = {{
    {0, -1, 0},
    {1, -1, 0},
    {1, 0, 0},
    {1, 1, 0},
    {0, 1, 0},
    {-1, 1, 0},
    {-1, 0, 0},
    {-1, -1, 0},
}};

}

ECreatureMoveDirection TWorldMapExtent::toDirection() const
{
    for (std::size_t direction = 0; direction < StepByDirection.size(); ++direction) {
        if (*this == StepByDirection[direction])
            return ECreatureMoveDirection(direction);
    }
    std::ostringstream text;
    text << *this << " cannot be mapped to a single step!";
    throw std::invalid_argument(text.str());
}

TWorldMapExtent extentFromDirection(ECreatureMoveDirection direction)
{
    return isStep(direction) ? StepByDirection[std::size_t(direction)] : TWorldMapExtent();
}

ECreatureMoveDirection directionBetween(const TWorldMapCoordinate& from, const TWorldMapCoordinate& to)
{
    using enum ECreatureMoveDirection;
    const TWorldMapExtent way = from.extentTo(to);
    if (way.x == 0 && way.y == 0)
        return None;
    if (way.z == 0 && std::abs(way.x) <= 1 && std::abs(way.y) <= 1)
        return way.toDirection();
    if (way.x != 0)
        return way.x > 0 ? JumpEast : JumpWest;
    return way.y > 0 ? JumpSouth : JumpNorth;
}

QDebug operator<<(QDebug stream, const TWorldMapCoordinate& coordinate)
{
    return stream << coordinate.x << "," << coordinate.y << "," << coordinate.z;
}

TWorldMapSubfieldCoordinate::TWorldMapSubfieldCoordinate(const TWorldMapCoordinate& field)
    : TCoordinate(field.x * SubfieldsPerField + SubfieldsPerField / 2,
                  field.y * SubfieldsPerField + SubfieldsPerField / 2, field.z)
{
}

}
