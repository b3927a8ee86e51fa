#include "gamewindow/minimap/editminimapmarkerdialogcontroller.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "minimap/minimapmarkerstorage.h"

namespace velmo::gamewindow {

TEditMinimapMarkerDialogController::TEditMinimapMarkerDialogController(
    QQmlEngine* qmlEngine, QQuickItem* parentItem, std::shared_ptr<minimap::TMinimapMarkerStorage> markerStorage)
    : TSessionDialog(qmlEngine, parentItem), markerStorage(std::move(markerStorage))
{
}

void TEditMinimapMarkerDialogController::ensureItemCreated()
{
    createItems(QStringLiteral("qrc:/qml/EditMinimapMarkerDialog.qml"));
}

void TEditMinimapMarkerDialogController::onOkClicked(const QString& Text, int SymbolID)
{
    const minimap::TMinimapMarker marker{markerCoordinate, quint8(SymbolID), Text};
    closeAndAnswer([&] { markerStorage->setMarker(marker); });
}

void TEditMinimapMarkerDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    using namespace input;
    act(
        pGameAction, this,
        [this](const TGameActionShowDialogCreateMinimapMarker& creation) { showDialog(creation.coordinate, {}, 0); },
        [this](const TGameActionShowDialogEditMinimapMarker& edit) {
            showDialog(edit.marker.coordinate, edit.marker.description, edit.marker.icon);
        });
}

void TEditMinimapMarkerDialogController::showDialog(const worldmap::TWorldMapCoordinate& field, const QString& text,
                                                    int symbolID)
{
    markerCoordinate = field;
    ensureItemCreated();
    contentItem->setProperty("text", text);
    contentItem->setProperty("symbolID", symbolID);
    show();
}

}
