#include "worldmap/worldmapcuboid.h"

#include <algorithm>
#include <limits>

namespace velmo::worldmap {

TWorldMapCuboid::TWorldMapCuboid(const TWorldMapCoordinate& topLeft, const TWorldMapExtent& extent)
    : highestTopLeftCoordinate(topLeft), lowestBottomRightCoordinate(topLeft.translatedBy(extent)), extent(extent)
{
}

TWorldMapCuboid::TWorldMapCuboid(const TWorldMapCoordinate& field) : TWorldMapCuboid(field, {1, 1, 1}) {}

TWorldMapCuboid::TWorldMapCuboid(const TWorldMapCoordinate& topLeft, int width, int height)
    : TWorldMapCuboid(topLeft, {width, height, 1})
{
}

std::size_t TWorldMapCuboid::fieldCount() const
{
    if (extent.x < 1 || extent.y < 1 || extent.z < 1)
        return 0;
    return std::size_t(extent.x) * std::size_t(extent.y) * std::size_t(extent.z);
}

TWorldMapCuboid TWorldMapCuboid::intersected(const TWorldMapCuboid& other) const
{
    const auto& a = highestTopLeftCoordinate;
    const auto& b = other.highestTopLeftCoordinate;
    const TWorldMapCoordinate topLeft(std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z));

    const auto& aEnd = lowestBottomRightCoordinate;
    const auto& bEnd = other.lowestBottomRightCoordinate;
    const TWorldMapExtent size(std::min(aEnd.x, bEnd.x) - topLeft.x, std::min(aEnd.y, bEnd.y) - topLeft.y,
                               std::min(aEnd.z, bEnd.z) - topLeft.z);
    if (size.x < 0 || size.y < 0 || size.z < 0)
        return {};
    return {topLeft, size};
}

TWorldMapCuboid TWorldMapCuboid::clipToLayers(int firstFloor, int floorCount) const
{
    constexpr int Everything = std::numeric_limits<int>::max();
    return intersected({{0, 0, firstFloor}, {Everything, Everything, floorCount}});
}

bool TWorldMapCuboid::isValid() const
{
    const TWorldMapCoordinate origin;
    return extent.x > 0 && extent.y > 0 && extent.z > 0 &&
           unsigned(extent.x) * unsigned(extent.y) * unsigned(extent.z) != 0 && !(highestTopLeftCoordinate < origin) &&
           !(lowestBottomRightCoordinate < origin);
}

TWorldMapCoordinate TWorldMapCuboid::getCenter() const
{
    return highestTopLeftCoordinate.translatedBy({extent.x / 2, extent.y / 2, 0});
}

TWorldMapCuboid TWorldMapCuboid::getLayerCuboid(int floor) const
{
    const int shear = floor - highestTopLeftCoordinate.z;
    return {highestTopLeftCoordinate.translatedBy({-shear, -shear, shear}), extent.x, extent.y};
}

TWorldMapCoordinate
TWorldMapCuboid::calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(unsigned index) const
{
    const auto width = unsigned(extent.x);
    const auto height = unsigned(extent.y);
    const int row = int(index % height);
    const int column = int(index / height % width);
    const int layer = int(index / (width * height) % unsigned(extent.z));
    return highestTopLeftCoordinate.translatedBy({column - layer, row - layer, layer});
}

TWorldMapCuboid TWorldMapCuboid::expandedByDepth() const
{
    const int depth = extent.z;
    return {highestTopLeftCoordinate.translatedBy({-depth, -depth, 0}),
            {extent.x + 2 * depth, extent.y + 2 * depth, depth}};
}

}
