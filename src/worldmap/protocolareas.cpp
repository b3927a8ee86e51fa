#include "worldmap/protocolareas.h"

namespace velmo::worldmap {

namespace {

// The player stands in column 8 and row 6 of these.
constexpr int Width = 18;
constexpr int Height = 14;
constexpr int FieldsWest = 8;
constexpr int FieldsNorth = 6;

constexpr int FloorsSeenUnderground = 2;

}

TWorldMapCuboid TWorldMapCoordinate::calculateFullMapCuboid() const
{
    const bool isUnderground = z > GroundFloor;
    const int firstFloor = isUnderground ? z - FloorsSeenUnderground : 0;
    const int lastFloor = isUnderground ? std::min(z + FloorsSeenUnderground, DeepestFloor) : GroundFloor;
    const int shear = z - firstFloor;
    return {{x - FieldsWest + shear, y - FieldsNorth + shear, firstFloor}, {Width, Height, lastFloor - firstFloor + 1}};
}

TWorldMapCuboid TWorldMapCoordinate::calculateLeftColumnCuboid() const
{
    const TWorldMapCuboid map = calculateFullMapCuboid();
    return {map.highestTopLeftCoordinate, {1, Height, map.extent.z}};
}

TWorldMapCuboid TWorldMapCoordinate::calculateRightColumnCuboid() const
{
    const TWorldMapCuboid map = calculateFullMapCuboid();
    return {map.highestTopLeftCoordinate.translatedBy({Width - 1, 0, 0}), {1, Height, map.extent.z}};
}

TWorldMapCuboid TWorldMapCoordinate::calculateTopRowCuboid() const
{
    const TWorldMapCuboid map = calculateFullMapCuboid();
    return {map.highestTopLeftCoordinate, {Width, 1, map.extent.z}};
}

TWorldMapCuboid TWorldMapCoordinate::calculateBottomRowCuboid() const
{
    const TWorldMapCuboid map = calculateFullMapCuboid();
    return {map.highestTopLeftCoordinate.translatedBy({0, Height - 1, 0}), {Width, 1, map.extent.z}};
}

TWorldMapCuboid TWorldMapCoordinate::calculateTopFloorCuboid() const
{
    const TWorldMapCoordinate topLeft = calculateFullMapCuboid().highestTopLeftCoordinate;
    if (z > GroundFloor)
        return {topLeft, {Width, Height, 1}};
    // Coming up to the surface shows the sky; floors 6 and 7 were seen from below.
    if (z == GroundFloor)
        return {topLeft, {Width, Height, GroundFloor - FloorsSeenUnderground + 1}};
    return {topLeft, {0, 0, 0}};
}

TWorldMapCuboid TWorldMapCoordinate::calculateBottomFloorCuboid() const
{
    const TWorldMapCuboid map = calculateFullMapCuboid();
    // Going below the surface shows this floor and the two below it at once.
    if (z == GroundFloor + 1)
        return {map.highestTopLeftCoordinate.translatedBy(
                    {-FloorsSeenUnderground, -FloorsSeenUnderground, FloorsSeenUnderground}),
                {Width, Height, FloorsSeenUnderground + 1}};

    const int lowest = map.extent.z - 1;
    const TWorldMapCoordinate topLeft = map.highestTopLeftCoordinate.translatedBy({-lowest, -lowest, lowest});
    if (z > GroundFloor && z + FloorsSeenUnderground <= DeepestFloor)
        return {topLeft, {Width, Height, 1}};
    return {topLeft, {0, 0, 0}};
}

TWorldMapCoordinate calculateFieldOfArea(const TWorldMapCuboid& area, unsigned index, int playerFloor)
{
    const unsigned fieldsPerFloor = unsigned(area.extent.x) * unsigned(area.extent.y);
    if (playerFloor <= GroundFloor) {
        const unsigned floor = index / fieldsPerFloor % unsigned(area.extent.z);
        index = index % fieldsPerFloor + (unsigned(area.extent.z) - 1 - floor) * fieldsPerFloor;
    }
    return area.calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(index);
}

}
