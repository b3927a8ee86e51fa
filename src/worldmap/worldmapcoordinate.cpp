#include "worldmap/worldmapcoordinate.h"

#include <array>
#include <QDebug>
#include <sstream>
#include <stdexcept>

namespace velmo::worldmap {

namespace {

const std::array<TWorldMapExtent, 8> StepByDirection = {{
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

int TWorldMapExtent::toDirection() const
{
    for (std::size_t direction = 0; direction < StepByDirection.size(); ++direction) {
        if (*this == StepByDirection[direction])
            return int(direction);
    }
    std::ostringstream text;
    text << *this << " cannot be mapped to a single step!";
    throw std::invalid_argument(text.str());
}

TWorldMapExtent extentFromDirection(int direction)
{
    return direction >= 0 && direction < int(StepByDirection.size()) ? StepByDirection[std::size_t(direction)]
                                                                     : TWorldMapExtent();
}

TWorldMapCoordinate TWorldMapCoordinate::translatedBy(const TWorldMapExtent& extent) const
{
    return {x + extent.x, y + extent.y, z + extent.z};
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
