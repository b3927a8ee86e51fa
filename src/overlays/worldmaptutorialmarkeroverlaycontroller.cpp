#include "overlays/worldmaptutorialmarkeroverlaycontroller.h"

#include "game/igamesession.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "qmlcomponents/markerquickitems.h"
#include "qmlcomponents/quickitems.h"
#include "renderer/projection.h"
#include "renderer/worldmapcamera.h"

#include <QQmlEngine>

namespace velmo::worldmap {

using namespace input;

TWorldMapTutorialMarkerOverlayController::TWorldMapTutorialMarkerOverlayController(QQuickItem* overlayItem)
    : overlayItem(overlayItem)
{
}

void TWorldMapTutorialMarkerOverlayController::setSession(const std::shared_ptr<game::IGameSession>& session)
{
    camera = session ? session->getWorldMapCamera() : nullptr;
}

void TWorldMapTutorialMarkerOverlayController::update()
{
    if (!camera || !overlayItem)
        return;
    const qreal fieldSize = qreal(renderer::FieldPixels) * qreal(camera->getScaleFactor());
    for (auto& [id, marker] : markers) {
        if (!marker.item)
            marker.item = createItem(id);
        marker.item->setPosition(camera->mapToItem(renderer::toWorldPixel(marker.field)));
        marker.item->setSize({fieldSize, fieldSize});
    }
}

void TWorldMapTutorialMarkerOverlayController::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    act(
        pGameAction, this,
        [this](const TGameActionAddGUITutorialMarker& marker) {
            if (const auto* field = marker.locationContext ? coordinateOf(*marker.locationContext) : nullptr)
                markers[marker.markerId].field = *field;
            update();
        },
        on(EGameActionType::RemoveAllTutorialMarkers, &TWorldMapTutorialMarkerOverlayController::removeAllMarkers));
}

QQuickItem* TWorldMapTutorialMarkerOverlayController::createItem(int markerId) const
{
    QQuickItem* const item = qmlcomponents::createQuickItemFromUrl(
        QUrl("qrc:/qmlcomponents/VelmoTutorialMarkerTemplate.qml"), qmlEngine(overlayItem), overlayItem, overlayItem);
    static_cast<qmlcomponents::TTutorialMarkerQuickItem*>(item)->setMarkerID(markerId);
    return item;
}

void TWorldMapTutorialMarkerOverlayController::removeAllMarkers()
{
    for (const auto& [id, marker] : markers)
        qmlcomponents::deleteQuickItemLater(marker.item);
    markers.clear();
}

}
