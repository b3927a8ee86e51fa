#pragma once

#include "world/worldmapfield.h"

#include <optional>
#include <QPoint>

namespace velmo::renderer {
class TRenderVolumeProvider;
}

namespace velmo::worldmap {

class TWorldMapRenderProvider;
class TWorldMapStorage;

/// All that a click on the map may mean.
struct TWorldMapPickResult {
    /// Of the field that is seen at the point; the objects are on it.
    TWorldMapCoordinate coordinate;
    /// Of the field of the player's floor that lies at the point, seen or not.
    TWorldMapCoordinate centerFloorCoordinate;
    /// From 0 to 255.
    quint8 lightness;
    EWalkability walkability;
    TStackedObject lookObject;
    TStackedObject useObject;
    TStackedObject moveObject;
    TStackedObject multiUseObject;
    TStackedObject corpseContainer;
    TStackedObject topCreature;
};

/// Tells what is drawn at a point of the map. Points are world pixels.
class TWorldMapPicker {
public:
    TWorldMapPicker(std::shared_ptr<const renderer::TRenderVolumeProvider> volumeProvider,
                    std::shared_ptr<const TWorldMapRenderProvider> renderProvider,
                    std::shared_ptr<const TWorldMapStorage> storage);

    /// The field of the highest drawn floor that has ground or a bottom object to look at there; empty when none has.
    std::shared_ptr<TWorldMapField> pickField(QPoint point) const;
    std::optional<TWorldMapPickResult> pick(QPoint point) const;
    /// On the player's floor, where it is drawn now, which in a step is between two fields. Empty when there is none.
    TWorldMapField::TPlaceholder pickCreature(QPoint point) const;

private:
    const std::shared_ptr<const renderer::TRenderVolumeProvider> volumeProvider;
    const std::shared_ptr<const TWorldMapRenderProvider> renderProvider;
    const std::shared_ptr<const TWorldMapStorage> storage;
};

}
