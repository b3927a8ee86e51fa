#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "gamewindow/tutorial/tutorialoverlayitems.h"

#include <map>

namespace velmo::input {
class IGameAction;
}
namespace velmo::input::payload {
struct TEnabled;
struct TMarkerHint;
struct TMouseTrail;
}
namespace velmo::keyboard {
class TEventFilterManager;
}

namespace velmo::gamewindow {

/// Lies over the whole interface while the tutorial runs. Below it the mouse reaches only what is marked, and the
/// keyboard nothing. The parts of the interface bring their markers themselves; the overlay finds them before each
/// frame and shows there what the tutorial has to say.
class TTutorialOverlayController : public TDialogControllerBase {
    Q_OBJECT

public:
    /// The root item is what gets covered and searched for markers.
    TTutorialOverlayController(QQmlEngine* engine, QQuickItem* overlayItem, QQuickItem* rootItem,
                               std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager);
    ~TTutorialOverlayController() override;

    /// For each frame, and when the hints change.
    void updateOverlayItems();
    void ensureItemCreated() override;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void onMouseFilterAreaEntered();
    void onMouseFilterAreaExited();

private:
    void addHint(const input::payload::TMarkerHint& hint);
    void setMouseTrail(const input::payload::TMouseTrail& trail);
    void removeHints();
    void changeTutorialMode(const input::payload::TEnabled& mode);
    void activate();
    void deactivate();
    /// Returns what no marker covers.
    std::vector<QRectF> updateMarkedPlaces();
    void updateMouseFilters(const std::vector<QRectF>& areas);
    void removeMouseFiltersFrom(size_t index);
    void updateHints();

    const QPointer<QQuickItem> rootItem;
    const std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager;
    bool active = false;

    // By the marker's number.
    std::map<int, std::unique_ptr<TTutorialOverlayItemController>> overlayItems;
    std::map<int, TTutorialMarkerHint> markerHints;

    // 0 for none.
    int mouseTrailSourceMarker = 0;
    int mouseTrailDestinationMarker = 0;
    int mouseTrailAnimationType = TTutorialOverlayMouseTrailAnimationController::NoAnimation;
    /// Only while the overlay is active.
    std::unique_ptr<TTutorialOverlayMouseTrailAnimationController> mouseTrail;
    std::vector<std::unique_ptr<TTutorialOverlayMouseFilterController>> mouseFilters;
};

}
