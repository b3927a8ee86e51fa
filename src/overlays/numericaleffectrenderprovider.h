#pragma once

#include "worldmap/worldmapcuboid.h"

#include <memory>
#include <QColor>
#include <vector>

namespace velmo::worldmap {
class TWorldMapStorage;
}

namespace velmo::effects {

class TEffectStorage;

struct TNumericalEffectDisplayItem {
    /// From 0 to 1.
    double progress = 0;
    qint32 value = 0;
    QColor color;
};

struct TNumericalEffectsAtCoordinate {
    worldmap::TWorldMapCoordinate coordinate;
    /// Of what lies on the field.
    int elevation = 0;
    /// The newest first.
    std::vector<TNumericalEffectDisplayItem> items = {};
};

/// Tells which of the rising numbers can be seen.
class TNumericalEffectRenderProvider {
public:
    TNumericalEffectRenderProvider(std::shared_ptr<TEffectStorage> effectStorage,
                                   std::shared_ptr<worldmap::TWorldMapStorage> map)
        : effectStorage(std::move(effectStorage)), map(std::move(map))
    {
    }

    /// Those on the volume's floors. What a floor above hides is left out, except on the centre floor.
    std::vector<TNumericalEffectsAtCoordinate> getNumericalEffectsInVolume(const worldmap::TWorldMapCuboid& volume,
                                                                           int centerFloor) const;

private:
    const std::shared_ptr<TEffectStorage> effectStorage;
    const std::shared_ptr<worldmap::TWorldMapStorage> map;
};

}
