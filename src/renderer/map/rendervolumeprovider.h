#pragma once

#include "worldmap/worldmapcuboid.h"

#include <memory>

namespace velmo::worldmap {
class TWorldMapStorage;
class TWorldMapViewport;
}

namespace velmo::renderer {

/// The highest floor that is drawn for a player on this field: what would cover him or the open fields beside him is
/// left out, and all above it.
int calculateFirstVisibleFloor(const worldmap::TWorldMapStorage& storage, const worldmap::TWorldMapCoordinate& center);

/// No ground is drawn over the field.
bool isFieldVisibleFromAbove(const worldmap::TWorldMapStorage& storage, const worldmap::TWorldMapCoordinate& field,
                             int firstVisibleFloor);

/// Knows which fields are drawn in this frame: those around the viewport's centre, from the first visible floor down.
class TRenderVolumeProvider {
public:
    TRenderVolumeProvider(std::shared_ptr<worldmap::TWorldMapViewport> viewport,
                          std::shared_ptr<const worldmap::TWorldMapStorage> storage);

    /// After the viewport has moved for the frame.
    void update();

    const worldmap::TWorldMapCuboid& getRenderVolume() const { return renderVolume; }
    /// In place of update, for a view that follows no player.
    void setRenderVolume(const worldmap::TWorldMapCuboid& volume) { renderVolume = volume; }

    worldmap::TWorldMapCuboid getVisibleCuboid() const;
    int getCenterFloor() const;
    const std::shared_ptr<worldmap::TWorldMapViewport>& getViewport() const { return viewport; }

private:
    const std::shared_ptr<worldmap::TWorldMapViewport> viewport;
    const std::shared_ptr<const worldmap::TWorldMapStorage> storage;
    worldmap::TWorldMapCuboid renderVolume{worldmap::TWorldMapCoordinate(0, 0, 0)};
};

}
