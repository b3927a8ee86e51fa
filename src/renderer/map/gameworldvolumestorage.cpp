#include "renderer/map/gameworldvolumestorage.h"

#include "appearances/appearanceinstancefactory.h"
#include "creatures/creaturemovementspeedcalculator.h"
#include "effects/effectstorage.h"
#include "renderer/map/rendervolumeprovider.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "renderer/worldmapcamera.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "world/ambientlightstorage.h"
#include "world/worldmapstorage.h"
#include "worldmap/worldmapviewport.h"

#include <stdexcept>

namespace velmo::game {

using namespace worldmap;
using protobuf::protocol::MapField;
using std::make_shared;

namespace {

/// Large sprites reach into the view from the south and the east.
constexpr QMargins FieldsAroundView(1, 1, 2, 2);

}

TGameWorldVolumeStorage::TGameWorldVolumeStorage(std::shared_ptr<appearances::TAppearanceInstanceFactory> factory,
                                                 std::shared_ptr<config::TClientOptions> clientOptions,
                                                 std::shared_ptr<shared::IClockService> clock)
    : factory(std::move(factory))
    , clock(std::move(clock))
    , camera(make_shared<renderer::TWorldMapCameraViewport>())
    , storage(make_shared<TWorldMapStorage>(make_shared<creatures::TCreatureMovementSpeedCalculator>(), this->clock))
    , volumeProvider(make_shared<renderer::TRenderVolumeProvider>(make_shared<TWorldMapViewport>(), storage))
    , renderProvider(make_shared<TWorldMapRenderProvider>(
          volumeProvider, storage, make_shared<TAmbientLightStorage>(0), make_shared<effects::TEffectStorage>(0),
          std::move(clientOptions), this->factory->getAppearanceInstanceTracker()))
{
    camera->setAdditionalColumnsAndRows(FieldsAroundView);
}

TGameWorldVolumeStorage::~TGameWorldVolumeStorage() = default;

void TGameWorldVolumeStorage::loadMapFields(const TWorldMapCuboid& box, const protobuf::protocol::MapFields& fields)
{
    storage->setStoredVolume({});
    if (!box.isValid())
        return;
    storage->setStoredVolume(box.expandedByDepth());

    const TWorldMapExtent& extent = box.extent;
    int index = 0;
    for (const MapField& source : fields.fields()) {
        const TWorldMapCoordinate coordinate = box.highestTopLeftCoordinate.translatedBy(
            {index / extent.y % extent.x, index % extent.y, index / (extent.x * extent.y) % extent.z});
        index += int(source.skip_count()) + 1;
        const auto field = storage->getOrCreateField(coordinate);
        if (!field)
            continue;
        TWorldMapField::TInstances instances;
        for (const auto& object : source.objects())
            if (!object.HasExtension(protobuf::protocol::CreatureData::extension))
                if (auto instance = factory->createFromProtocolObject(object, coordinate, clock->nowMilliseconds()))
                    instances.push_back(std::move(instance));
        field->setAppearanceInstances(std::move(instances));
    }
    if (const int expected = extent.x * extent.y * extent.z; index != expected)
        throw std::runtime_error(
            QStringLiteral("Number of processed fields (%1) doesn't fit the number of fields in the area to read (%2)")
                .arg(index)
                .arg(expected)
                .toStdString());
}

void TGameWorldVolumeStorage::synchronizeCameraViewport()
{
    volumeProvider->setRenderVolume(camera->calculateVisibleCuboid());
    renderProvider->update(clock->nowMilliseconds());
}

}
