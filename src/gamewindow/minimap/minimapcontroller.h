#pragma once

#include "gamewindow/sidebar/sidebarpanelcontrollerbase.h"
#include "input/gameactionlists.h"
#include "shared/qtconnectionmanager.h"
#include "worldmap/worldmapcoordinate.h"

// clang-format off
namespace velmo::creatures { class TCreature; }
namespace velmo::game { class IGameSession; }
namespace velmo::input { class TMouseInputToGameActionMapper; }
namespace velmo::minimap { class TMinimapMarkerOverlayController; class TMinimapMarkerStorage; class TMinimapQuickItem; class TMinimapTileStorage; class TMinimapVisibleArea; }
namespace velmo::worldmap { class TAmbientLightStorage; }
// clang-format on

namespace velmo::gamewindow {

/// Drives MinimapPanel.qml. The map can be scrolled, zoomed and turned to another floor, and comes back to the
/// player with the next step. A click walks there or opens the menu of markers.
class TMinimapController : public TSidebarPanelControllerBase {
    Q_OBJECT
    Q_PROPERTY(int currentLayer READ currentLayer WRITE setCurrentLayer NOTIFY currentLayerChanged)
    Q_PROPERTY(double timeOfDayNormalized READ timeOfDayNormalized NOTIFY timeOfDayChanged)

public:
    explicit TMinimapController(std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper);
    ~TMinimapController() override;

    void setPanelQuickItem(QQuickItem* item) override;
    void releasePanelQuickItem() override;

    /// Once, after the panel's item is there.
    void setMinimapStorages(std::shared_ptr<minimap::TMinimapTileStorage> tiles,
                            std::shared_ptr<minimap::TMinimapMarkerStorage> markers);
    /// The tiles are saved when a game ends.
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);

    const minimap::TMinimapVisibleArea& getVisibleArea() const { return *visibleArea; }
    int currentLayer() const;
    void setCurrentLayer(int value);
    /// 0 is midnight, 0.5 noon.
    double timeOfDayNormalized() const { return timeOfDay; }

public slots:
    /// Loads what is in sight and brings all that is shown up to date.
    void onMinimapDataChanged();
    void onPlayerPositionChanged(const velmo::worldmap::TWorldMapCoordinate& position);

    void onZoomOutButtonClicked();
    void onZoomInButtonClicked();
    void onMoveUpButtonClicked();
    void onMoveDownButtonClicked();
    void onCenterButtonClicked();
    void onCyclopediaMapButtonClicked();
    /// Each -1, 0 or 1; both 0 is the rose's middle.
    void onMinimapRoseButtonClicked(int offsetX, int offsetY);

    // In pixels of the map.
    /// Positive distances show what lies east and south.
    void onMinimapDragged(int DeltaX, int DeltaY);
    void onMinimapMouseMoved(int x, int y);
    void onMinimapClick(int x, int y, int TriggeringMouseButton, int Modifiers);
    void onMinimapMarkerClick(QObject* pMinimapMarkerQmlRenderInfo, int TriggeringMouseButton, int Modifiers);

    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void currentLayerChanged();
    void timeOfDayChanged();

private:
    void followPlayer(const std::weak_ptr<creatures::TCreature>& creature);
    void scrollBy(QPoint fields);
    void dispatch(const input::TGameActionList& actions, int button, int modifiers);
    void updateMinimapVisibleAreaFromQuickitemSize();
    void updateCrosshair();
    void updateMouseCursor();
    void updateTimeDisplay();

    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    const std::shared_ptr<minimap::TMinimapVisibleArea> visibleArea;
    std::shared_ptr<minimap::TMinimapTileStorage> tileStorage;
    QPointer<minimap::TMinimapQuickItem> minimapItem;
    std::unique_ptr<minimap::TMinimapMarkerOverlayController> markerOverlayController;

    std::shared_ptr<creatures::TCreature> player;
    std::shared_ptr<worldmap::TAmbientLightStorage> ambientLightStorage;
    shared::TQtConnectionManager sessionConnections;

    QPoint mousePosition;
    /// What a drag has moved less than a field.
    QPointF dragRemainder;
    double timeOfDay = 0;
};

}
