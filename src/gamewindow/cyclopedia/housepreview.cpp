#include "gamewindow/cyclopedia/housepreview.h"

#include "config/clientoptions.h"
#include "cyclopedia/staticdata.h"
#include "game/igamesession.h"
#include "qmlcomponents/worldmapcameraqmltypes.h"
#include "renderer/map/gameworldvolumestorage.h"
#include "renderer/map/worldmapquickitem.h"
#include "shared/guardedcall.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "worldmap/protocolareas.h"

namespace velmo::gamewindow {

using namespace worldmap;
using qmlcomponents::TWorldMapCameraViewportQmlType;

THousePreview::THousePreview() = default;
THousePreview::~THousePreview() = default;

void THousePreview::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    fields.reset();
    if (!session)
        return;
    fields = std::make_unique<game::TGameWorldVolumeStorage>(session->getAppearanceInstanceFactory(),
                                                             std::make_shared<config::TClientOptions>(),
                                                             session->getClockService());
    setHouseWorldMapQuickItem(worldMap);
}

void THousePreview::showHouse(cyclopedia::THouseID house)
{
    const cyclopedia::TStaticHouseMapArea place = cyclopedia::findStaticHouseMapArea(house);
    const bool isKnown = place.area.isValid();
    highestFloor = isKnown ? place.area.highestTopLeftCoordinate.z : 0;
    lowestFloor = isKnown ? place.area.lowestBottomRightCoordinate.z - 1 : 0;
    emit restrictingLayersChanged();

    if (fields) {
        protobuf::protocol::MapFields message;
        message.ParseFromArray(place.mapFields.constData(), place.mapFields.size());
        shared::callGuarded(this, [&] { fields->loadMapFields(place.area, message); });
        fields->synchronizeCameraViewport();
    }
    if (viewport)
        viewport->getViewport()->setCenterSubfieldCoordinate(centreOf(cyclopedia::findStaticHouseInformation(house)));
    if (worldMap)
        worldMap->update();
}

TWorldMapSubfieldCoordinate THousePreview::centreOf(const cyclopedia::TStaticHouseInformation& house)
{
    const TWorldMapCoordinate& field = house.position;
    return {field.x * SubfieldsPerField, field.y * SubfieldsPerField, field.z};
}

void THousePreview::readView(THousesInfoCyclopediaContext& context) const
{
    if (!viewport)
        return;
    context.cameraCenter = viewport->getViewport()->getCenterSubfieldCoordinate();
    context.cameraScaleFactor = viewport->scaleFactor();
}

void THousePreview::restoreView(const THousesInfoCyclopediaContext& context)
{
    if (!viewport)
        return;
    viewport->getViewport()->setCenterSubfieldCoordinate(context.cameraCenter);
    viewport->setScaleFactor(context.cameraScaleFactor);
}

void THousePreview::setHouseWorldMapQuickItem(QObject* pWorldMap)
{
    worldMap = qobject_cast<TWorldMapQuickItem*>(pWorldMap);
    if (!worldMap || !fields)
        return;
    worldMap->setProviderAndCamera(fields->getWorldMapRenderProvider(), fields->getCameraViewport());
    onHouseViewportChanged();
}

void THousePreview::setHouseCameraViewport(QObject* pViewport)
{
    if (viewport)
        viewport->disconnect(this);
    viewport = qobject_cast<TWorldMapCameraViewportQmlType*>(pViewport);
    if (viewport)
        connect(viewport, &TWorldMapCameraViewportQmlType::viewportChanged, this,
                &THousePreview::onHouseViewportChanged);
    onHouseViewportChanged();
}

/// The document's camera leads that of the fields.
void THousePreview::onHouseViewportChanged()
{
    if (!worldMap || !fields || !viewport)
        return;
    const renderer::TWorldMapCameraViewport& leader = *viewport->getViewport();
    renderer::TWorldMapCameraViewport& camera = *fields->getCameraViewport();
    const bool isAboveGround = leader.getCenterSubfieldCoordinate().z <= GroundFloor;
    camera.setItemSize(leader.getItemSize().isEmpty() ? QSize(0, 0) : leader.getItemSize());
    // A new size takes effect with another centre.
    camera.setCenterSubfieldCoordinate({});
    camera.setScaleFactor(leader.getScaleFactor());
    // What lies above the floor that is looked at would hide it.
    camera.setVisibleFloorRange(leader.getCenterSubfieldCoordinate().z, isAboveGround ? GroundFloor : DeepestFloor);
    camera.setCenterSubfieldCoordinate(leader.getCenterSubfieldCoordinate());
    worldMap->setProperty("renderScaleFactor", leader.getScaleFactor());
    fields->synchronizeCameraViewport();
    worldMap->update();
}

}
