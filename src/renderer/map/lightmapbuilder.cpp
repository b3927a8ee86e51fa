#include "renderer/map/lightmapbuilder.h"

#include "renderer/projection.h"
#include "world/worldmapstorage.h"
#include "worldmap/protocolareas.h"

namespace velmo::worldmap {

namespace {

/// From a field to those for which it may be a roof.
std::vector<TWorldMapExtent> offsetsToShadedFields()
{
    std::vector<TWorldMapExtent> offsets;
    for (int floors = 1; floors <= GroundFloor; ++floors) {
        offsets.emplace_back(0, 0, floors);
        offsets.emplace_back(-1, -1, floors);
    }
    return offsets;
}

/// At the rim it answers for all fields beyond.
std::vector<TWorldMapExtent> offsetsToFieldsShadedFromRim()
{
    std::vector<TWorldMapExtent> offsets;
    for (int floors = 1; floors <= GroundFloor; ++floors)
        for (int west = 0; west <= floors; ++west)
            for (int north = 0; north <= floors; ++north)
                offsets.emplace_back(-west, -north, floors);
    return offsets;
}

}

TLightMapBuilder::TLightMapBuilder(std::shared_ptr<const TWorldMapStorage> mapStorage)
    : storage(std::move(mapStorage))
    , isUnderOpenSky(
          storage, [this](const TWorldMapCoordinate& field) { return storage->isUnderOpenSky(field); },
          offsetsToShadedFields(), offsetsToFieldsShadedFromRim())
{
}

const TLightMap& TLightMapBuilder::build(const TWorldMapCuboid& volume, int centerFloor,
                                         const TLightConditions& conditions,
                                         std::span<const TWorldMapLightSource> sources)
{
    const QPoint corner = renderer::toWorldPixel(volume.highestTopLeftCoordinate);
    lightMap.reset(renderer::fieldAt(corner, centerFloor), {volume.extent.x, volume.extent.y}, conditions);

    for (int floor = volume.lowestBottomRightCoordinate.z - 1; floor >= volume.highestTopLeftCoordinate.z; --floor) {
        if (floor == centerFloor)
            lightMap.applySeparator();
        lightFloor(volume.getLayerCuboid(floor), conditions.separatorFactor);
        for (const TWorldMapLightSource& source : sources)
            if (source.position.z == floor)
                lightMap.addLightSource(source, ground);
    }
    repeatUnknownEdges(volume);
    return lightMap;
}

void TLightMapBuilder::lightFloor(const TWorldMapCuboid& floor, float separatorFactor)
{
    const TWorldMapCoordinate& first = floor.highestTopLeftCoordinate;
    ground.clear();
    for (int y = first.y; y < floor.lowestBottomRightCoordinate.y; ++y) {
        for (int x = first.x; x < floor.lowestBottomRightCoordinate.x; ++x) {
            const TWorldMapCoordinate place(x, y, first.z);
            const TWorldMapField* const field = storage->findField(place);
            ground.push_back(field && field->hasGround());
            if (TLightMap::TColor* const color = ground.back() ? lightMap.getColorAt(place) : nullptr) {
                // On the player's floor, what comes through a grate is dimmed a second time.
                const TLightMap::TColor fromBelow = *color * separatorFactor;
                lightMap.applyLevelColor(place, lightMap.getOwnLevel(), isUnderOpenSky(place));
                if (field->hasTranslucentObject())
                    *color = brighter(*color, fromBelow);
            }

            // Daylight falls through the translucent objects of the ground floor.
            const TWorldMapCoordinate surface(x, y, GroundFloor);
            if (place.z == GroundFloor + 1 && storage->hasTranslucentObject(surface))
                lightMap.applyLevelColor(place, TLightMap::ELevel::Surface, isUnderOpenSky(surface));
        }
    }
}

void TLightMapBuilder::repeatUnknownEdges(const TWorldMapCuboid& volume)
{
    // During a step the stored volume and the drawn one lie a field apart.
    const QPoint stored = renderer::toWorldPixel(storage->getStoredVolume().highestTopLeftCoordinate);
    const QPoint drawn = renderer::toWorldPixel(volume.highestTopLeftCoordinate);
    if (stored.x() != drawn.x())
        lightMap.duplicateSecondColumn();
    if (stored.y() != drawn.y())
        lightMap.duplicateSecondRow();
}

}
