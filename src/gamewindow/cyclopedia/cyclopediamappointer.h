#pragma once

#include "cyclopedia/mapitems.h"
#include "input/gameactionlists.h"
#include "input/gameactiontemplates.h"
#include "input/gameactiontype.h"

#include <QPointer>
#include <QTimer>

namespace velmo::cyclopedia {
class TCyclopediaMapStaticDataStorage;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::input {
class TMouseInputToGameActionMapper;

/// A click has chosen something on the encyclopedia's map.
using TGameActionCyclopediaMapSelectionItem =
    TGameActionOf<EGameActionType::CyclopediaMapSelectionItem, worldmap::TGenericWorldMapAreaData>;
}
namespace velmo::qmlcomponents {
class TMinimapRendererQuickItem;
}

namespace velmo::gamewindow {

/// The mouse over the encyclopedia's map. A tooltip names what lies beneath it, the cursor shows what a click would do,
/// and a click does it or offers a menu. All points are pixels of the map's item.
class TCyclopediaMapPointer : public QObject {
    Q_OBJECT

public:
    explicit TCyclopediaMapPointer(std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper);

    void setGameSession(const std::shared_ptr<game::IGameSession>& newSession) { session = newSession; }
    void setMapItem(qmlcomponents::TMinimapRendererQuickItem* item);

    void hoverAt(QPoint point);
    void clickAt(QPoint point, int mouseButton, int modifiers);
    void leave();
    /// Empty where nothing lies.
    const QString& getTooltip() const { return tooltip; }

signals:
    void tooltipChanged();
    /// For a while on something that has a tooltip.
    void hasRested();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    /// Null before the map is known.
    const cyclopedia::TCyclopediaMapStaticDataStorage* staticMapData() const;
    worldmap::TWorldMapCoordinate coordinateAtPixel(QPoint point) const;
    /// The floor that a click on the map means: the player's, unless he or the view is below the ground; then the shown
    /// one.
    int actionFloor() const;
    input::TGameActionList collectActions(QPoint point) const;
    bool isTooFarToWalk(const std::shared_ptr<input::IGameAction>& action) const;
    QString tooltipOf(const worldmap::TGenericWorldMapAreaData& item) const;
    void updateCursor();

    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    std::shared_ptr<game::IGameSession> session;
    QPointer<qmlcomponents::TMinimapRendererQuickItem> mapItem;
    QString tooltip;
    QTimer tooltipTimer;
    /// Runs while the mouse is over the map: another key held means another action.
    QTimer cursorTimer;
    QPoint position;
};

}
