#include "renderer/map/rendervolumeprovider.h"

#include "world/worldmapstorage.h"
#include "worldmap/protocolareas.h"
#include "worldmap/worldmapviewport.h"

namespace velmo::renderer {

using namespace worldmap;

namespace {

/// Below the ground.
constexpr int FloorsSeenAbove = 2;

/// The field of a higher floor that is drawn at the same place.
TWorldMapCoordinate drawnOver(const TWorldMapCoordinate& field, int floor)
{
    return {field.x + field.z - floor, field.y + field.z - floor, floor};
}

bool isCoveredBy(const TWorldMapStorage& storage, const TWorldMapCoordinate& field, int floor)
{
    const TWorldMapField* const inFront = storage.findField(drawnOver(field, floor));
    if (inFront && (inFront->hasGround() || inFront->hasBottomObject()) && !inFront->hasDontHideObject())
        return true;
    const TWorldMapField* const above = storage.findField({field.x, field.y, floor});
    return above && above->hasGround() && !above->hasDontHideObject();
}

}

int calculateFirstVisibleFloor(const TWorldMapStorage& storage, const TWorldMapCoordinate& center)
{
    constexpr QPoint CenterAndNeighbours[] = {{-1, 0}, {0, -1}, {0, 0}, {0, 1}, {1, 0}};

    int first =
        center.z <= GroundFloor ? HighestFloor : std::clamp(center.z - FloorsSeenAbove, GroundFloor + 1, DeepestFloor);
    for (const QPoint& step : CenterAndNeighbours) {
        const TWorldMapCoordinate place(center.x + step.x(), center.y + step.y(), center.z);
        const TWorldMapField* const field = storage.findField(place);
        if (place.x < 0 || place.y < 0 || (field && field->hasSightBlockingObject()))
            continue;
        for (int floor = center.z - 1; floor >= first; --floor)
            if (isCoveredBy(storage, place, floor))
                first = floor + 1;
    }
    return first;
}

bool isFieldVisibleFromAbove(const TWorldMapStorage& storage, const TWorldMapCoordinate& field, int firstVisibleFloor)
{
    for (int floor = field.z - 1; floor >= firstVisibleFloor; --floor)
        if (storage.hasGround(drawnOver(field, floor)))
            return false;
    return true;
}

TRenderVolumeProvider::TRenderVolumeProvider(std::shared_ptr<TWorldMapViewport> viewport,
                                             std::shared_ptr<const TWorldMapStorage> storage)
    : viewport(std::move(viewport)), storage(std::move(storage))
{
}

void TRenderVolumeProvider::update()
{
    const TWorldMapCoordinate center = viewport->getCenterCoordinate();
    const int first = calculateFirstVisibleFloor(*storage, center);
    const TWorldMapCuboid volume = viewport->getWorldMapVolume().clipToLayers(first, DeepestFloor + 1 - first);

    // The viewport tells the columns and rows of the centre's floor.
    const TWorldMapCoordinate& corner = volume.highestTopLeftCoordinate;
    renderVolume = {drawnOver({corner.x, corner.y, center.z}, corner.z), volume.extent};
}

TWorldMapCuboid TRenderVolumeProvider::getVisibleCuboid() const
{
    return viewport->getVisibleCuboid();
}

int TRenderVolumeProvider::getCenterFloor() const
{
    return viewport->getCenterFloor();
}

}
