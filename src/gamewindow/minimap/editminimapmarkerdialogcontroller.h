#pragma once

#include "gamewindow/sessiondialog.h"
#include "worldmap/worldmapcoordinate.h"

namespace velmo::input {
class IGameAction;
}
namespace velmo::minimap {
class TMinimapMarkerStorage;
}

namespace velmo::gamewindow {

/// Asks for the text and the symbol of a marker, a new one or one that is there. The menus of the minimap and of the
/// encyclopedia's map open it by game actions.
class TEditMinimapMarkerDialogController : public TSessionDialog<> {
    Q_OBJECT

public:
    TEditMinimapMarkerDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                       std::shared_ptr<minimap::TMinimapMarkerStorage> markerStorage);

    void ensureItemCreated() override;

public slots:
    void onOkClicked(const QString& Text, int SymbolID);
    void onCancelClicked() { close(); }
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void showDialog(const worldmap::TWorldMapCoordinate& field, const QString& text, int symbolID);

    const std::shared_ptr<minimap::TMinimapMarkerStorage> markerStorage;
    worldmap::TWorldMapCoordinate markerCoordinate;
};

}
