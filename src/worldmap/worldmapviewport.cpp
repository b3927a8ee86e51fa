#include "worldmap/worldmapviewport.h"

#include "worldmap/protocolareas.h"

namespace velmo::worldmap {

namespace {

constexpr int UsualVisibleWidth = 15;
constexpr int UsualVisibleHeight = 11;
constexpr int PixelsPerField = 32;

}

void TWorldMapViewport::setCenter(const TWorldMapSubfieldCoordinate& newCenter)
{
    center = newCenter;
    const TWorldMapCuboid before = getWorldMapVolume();

    const bool isUnderground = center.z > GroundFloor;
    const int firstFloor = isUnderground ? std::clamp(center.z - 2, GroundFloor + 1, DeepestFloor) : 0;
    const int lastFloor = isUnderground ? std::clamp(center.z + 2, GroundFloor + 1, DeepestFloor) : GroundFloor;
    extent.z = lastFloor - firstFloor + 1;
    topLeft = {center.x / SubfieldsPerField - visibleWidth() / 2 - leftMargin,
               center.y / SubfieldsPerField - visibleHeight() / 2 - topMargin, firstFloor};

    if (getWorldMapVolume() != before)
        emit worldMapVolumeChanged();
}

void TWorldMapViewport::setCenter(const TWorldMapCoordinate& field)
{
    setCenter(TWorldMapSubfieldCoordinate(field.x * SubfieldsPerField, field.y * SubfieldsPerField, field.z));
}

void TWorldMapViewport::setSizeInPixels(quint32 width, quint32 height)
{
    const auto fields = [](quint32 pixels) { return int((pixels + PixelsPerField - 1) / PixelsPerField); };
    const TWorldMapExtent newExtent(fields(width) + rightMargin + leftMargin, fields(height) + topMargin + bottomMargin,
                                    extent.z);
    if (newExtent == extent)
        return;
    extent = newExtent;
    emit worldMapVolumeChanged();
}

TWorldMapCuboid TWorldMapViewport::getWorldMapVolume() const
{
    return {topLeft, extent};
}

TWorldMapCuboid TWorldMapViewport::getVisibleCuboid() const
{
    return {getCenterCoordinate().translatedBy({-(UsualVisibleWidth / 2), -(UsualVisibleHeight / 2), 0}),
            UsualVisibleWidth, UsualVisibleHeight};
}

TWorldMapSubfieldCoordinate TWorldMapViewport::getVisibleTopLeftSubfieldCoordinate() const
{
    return {(topLeft.x + leftMargin) * SubfieldsPerField + center.x % SubfieldsPerField,
            (topLeft.y + topMargin) * SubfieldsPerField + center.y % SubfieldsPerField, topLeft.z};
}

TWorldMapCoordinate TWorldMapViewport::getCenterCoordinate() const
{
    return {center.x / SubfieldsPerField, center.y / SubfieldsPerField, center.z};
}

TWorldMapSubfieldCoordinate TWorldMapViewport::getCameraTopLeftSubfieldCoordinate() const
{
    return {center.x - visibleWidth() / 2 * SubfieldsPerField, center.y - visibleHeight() / 2 * SubfieldsPerField,
            center.z};
}

void TWorldMapViewport::setHorizontalMargins(int left, int right)
{
    leftMargin = left;
    rightMargin = right;
    resetVolume();
}

void TWorldMapViewport::setVerticalMargins(int top, int bottom)
{
    topMargin = top;
    bottomMargin = bottom;
    resetVolume();
}

void TWorldMapViewport::resetVolume()
{
    extent = {leftMargin + rightMargin + UsualVisibleWidth, topMargin + bottomMargin + UsualVisibleHeight, 8};
    topLeft.x = center.x / SubfieldsPerField - leftMargin - UsualVisibleWidth / 2;
    topLeft.y = center.y / SubfieldsPerField - topMargin - UsualVisibleHeight / 2;
}

}
