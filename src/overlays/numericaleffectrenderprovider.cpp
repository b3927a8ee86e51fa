#include "overlays/numericaleffectrenderprovider.h"

#include "effects/effectstorage.h"
#include "effects/numericaleffect.h"
#include "renderer/map/rendervolumeprovider.h"
#include "world/worldmapstorage.h"

namespace velmo::effects {

std::vector<TNumericalEffectsAtCoordinate>
TNumericalEffectRenderProvider::getNumericalEffectsInVolume(const worldmap::TWorldMapCuboid& volume,
                                                            int centerFloor) const
{
    const int topFloor = volume.highestTopLeftCoordinate.z;
    std::vector<TNumericalEffectsAtCoordinate> fields;
    for (const auto& [coordinate, numbers] : effectStorage->getNumericalEffects()) {
        if (coordinate.z < topFloor || coordinate.z >= topFloor + volume.extent.z)
            continue;
        if (coordinate.z != centerFloor && !renderer::isFieldVisibleFromAbove(*map, coordinate, topFloor))
            continue;

        fields.push_back({coordinate, map->getElevation(coordinate)});
        for (const auto& number : numbers)
            fields.back().items.push_back({number->getProgress(), number->getValue(), number->getColor()});
    }
    return fields;
}

}
