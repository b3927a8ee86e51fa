#pragma once

#include "worldmap/worldmapcuboid.h"

#include <memory>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::protobuf::protocol {
class MapFields;
}
namespace velmo::renderer {
class TRenderVolumeProvider;
class TWorldMapCameraViewport;
}
namespace velmo::worldmap {
class TWorldMapRenderProvider;
class TWorldMapStorage;
}

namespace velmo::game {

/// A small piece of the world beside the live one, such as a house, drawn in the same way. TWorldMapQuickItem shows it.
class TGameWorldVolumeStorage {
public:
    TGameWorldVolumeStorage(std::shared_ptr<appearances::TAppearanceInstanceFactory> factory,
                            std::shared_ptr<config::TClientOptions> clientOptions,
                            std::shared_ptr<shared::IClockService> clock);
    ~TGameWorldVolumeStorage();

    /// Replaces all fields. They come column by column and floor by floor, the floors straight below each other, and
    /// creatures are left out. A box without fields empties it. Throws std::runtime_error, after it has taken them,
    /// when their number doesn't fit the box.
    void loadMapFields(const worldmap::TWorldMapCuboid& box, const protobuf::protocol::MapFields& fields);
    /// After the camera has moved or fields were loaded.
    void synchronizeCameraViewport();

    const std::shared_ptr<worldmap::TWorldMapRenderProvider>& getWorldMapRenderProvider() const
    {
        return renderProvider;
    }
    const std::shared_ptr<renderer::TWorldMapCameraViewport>& getCameraViewport() const { return camera; }

private:
    const std::shared_ptr<appearances::TAppearanceInstanceFactory> factory;
    const std::shared_ptr<shared::IClockService> clock;
    const std::shared_ptr<renderer::TWorldMapCameraViewport> camera;
    const std::shared_ptr<worldmap::TWorldMapStorage> storage;
    const std::shared_ptr<renderer::TRenderVolumeProvider> volumeProvider;
    const std::shared_ptr<worldmap::TWorldMapRenderProvider> renderProvider;
};

}
