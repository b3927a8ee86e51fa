#include "renderer/map/worldmappicker.h"

#include "creatures/creature.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "renderer/map/rendervolumeprovider.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "renderer/projection.h"
#include "world/worldmapstorage.h"

namespace velmo::worldmap {

using namespace renderer;

TWorldMapPicker::TWorldMapPicker(std::shared_ptr<const TRenderVolumeProvider> volumeProvider,
                                 std::shared_ptr<const TWorldMapRenderProvider> renderProvider,
                                 std::shared_ptr<const TWorldMapStorage> storage)
    : volumeProvider(std::move(volumeProvider)), renderProvider(std::move(renderProvider)), storage(std::move(storage))
{
}

std::shared_ptr<TWorldMapField> TWorldMapPicker::pickField(QPoint point) const
{
    const TWorldMapCuboid& volume = volumeProvider->getRenderVolume();
    for (int floor = volume.highestTopLeftCoordinate.z; floor < volume.lowestBottomRightCoordinate.z; ++floor)
        if (auto field = storage->getField(fieldAt(point, floor)); field && field->hasLookableGroundOrBottom())
            return field;
    return {};
}

std::optional<TWorldMapPickResult> TWorldMapPicker::pick(QPoint point) const
{
    const auto field = pickField(point);
    if (!field)
        return {};
    const TWorldMapCoordinate onCenterFloor = fieldAt(point, volumeProvider->getCenterFloor());
    const auto creature = field->getTopCreatureInstance();
    return TWorldMapPickResult{.coordinate = field->getCoordinate(),
                               .centerFloorCoordinate = onCenterFloor,
                               .lightness = renderProvider->getLightnessAtField(onCenterFloor),
                               .walkability = field->getWalkability(),
                               .lookObject = field->getTopLookObject(),
                               .useObject = field->getTopUseObject(),
                               .moveObject = field->getTopMoveObject(),
                               .multiUseObject = field->getTopMultiUseObject(),
                               .corpseContainer = field->getTopCorpseContainer(),
                               .topCreature = {field->getStackPosition(creature), creature}};
}

TWorldMapField::TPlaceholder TWorldMapPicker::pickCreature(QPoint point) const
{
    const TWorldMapSubfieldCoordinate onFloor = subfieldAt(point, volumeProvider->getCenterFloor());
    TWorldMapField::TPlaceholder found;
    storage->forEachFieldInside(volumeProvider->getVisibleCuboid(), [&](const auto& field) {
        if (found || !field->hasCreature())
            return;
        const auto placeholder = field->getTopCreatureInstance();
        const auto creature = placeholder ? placeholder->getCreature() : nullptr;
        if (!creature)
            return;
        const TWorldMapSubfieldCoordinate corner = creature->getDisplacedSubfieldPosition();
        if (QRect(corner.x, corner.y, FieldPixels, FieldPixels).contains(onFloor.x, onFloor.y))
            found = placeholder;
    });
    return found;
}

}
