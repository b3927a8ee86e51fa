#pragma once

#include <map>
#include <memory>
#include <QCursor>
#include <QObject>
#include <QPointer>
#include <QQuickWindow>
#include <QTimer>
#include <vector>

class QQmlEngine;

namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Chooses the mouse cursor of the whole client. A mode such as dragging comes first, then the shape that an item under
/// the mouse has of its own; otherwise the region there says what its owner asked for with setRegionCursor.
class TMouseCursorController : public QObject {
    Q_OBJECT

public:
    enum ECursor {
        Attack,
        Crosshair,
        CrosshairRefused,
        Default,
        DefaultRefused,
        Look,
        Open,
        Refused,
        ResizeHorizontal,
        ResizeVertical,
        Talk,
        Use,
        Walk,
        LensHelp,
        PointingHand,
        QuickLoot
    };

    enum EMouseCursorRegion {
        NoRegion,
        MapWindow,
        BattleList,
        Container,
        ContainerNoDrop,
        Minimap,
        TutorialOverlay,
        CyclopediaMap
    };
    Q_ENUM(EMouseCursorRegion)

    /// Empty in tools and in most tests; the client resets it before the engine goes.
    static inline std::shared_ptr<TMouseCursorController> instance;

    TMouseCursorController(QQmlEngine* qmlEngine, std::shared_ptr<config::TClientOptions> clientOptions);
    ~TMouseCursorController() override;

    /// The one whose items' own shapes count.
    void setWindow(QQuickWindow* newWindow);

    Q_INVOKABLE void setResizeHorizontal(bool Enabled) { setMode(resizeHorizontal, Enabled); }
    Q_INVOKABLE void setResizeVertical(bool Enabled) { setMode(resizeVertical, Enabled); }
    Q_INVOKABLE void setPointingHand(bool Enabled) { setMode(pointingHand, Enabled); }
    Q_INVOKABLE void setOpenContainer(bool Enabled) { setMode(openContainer, Enabled); }
    void setLensHelpMode(bool enabled) { setMode(lensHelpMode, enabled); }
    /// An object is being dragged, or a target chosen.
    void setCrosshairMode(bool enabled) { setMode(crosshairMode, enabled); }
    /// Ends all modes.
    Q_INVOKABLE void setDefaultCursor();

    Q_INVOKABLE void onEnterRegion(EMouseCursorRegion Region);
    Q_INVOKABLE void onExitRegion(EMouseCursorRegion Region);
    Q_INVOKABLE void onMapWindowEntered() { onEnterRegion(MapWindow); }
    Q_INVOKABLE void onMapWindowExited() { onExitRegion(MapWindow); }
    Q_INVOKABLE void onMinimapEntered() { onEnterRegion(Minimap); }
    Q_INVOKABLE void onMinimapExited() { onExitRegion(Minimap); }
    Q_INVOKABLE void onContainerEntered() { onEnterRegion(Container); }
    Q_INVOKABLE void onContainerExited() { onExitRegion(Container); }
    Q_INVOKABLE void onContainerNoDropEntered() { onEnterRegion(ContainerNoDrop); }
    Q_INVOKABLE void onContainerNoDropExited() { onExitRegion(ContainerNoDrop); }
    Q_INVOKABLE void onBattleListEntered() { onEnterRegion(BattleList); }
    Q_INVOKABLE void onBattleListExited() { onExitRegion(BattleList); }
    Q_INVOKABLE void onTutorialOverlayEntered() { onEnterRegion(TutorialOverlay); }
    Q_INVOKABLE void onTutorialOverlayExited() { onExitRegion(TutorialOverlay); }
    Q_INVOKABLE void onCyclopediaMapEntered() { onEnterRegion(CyclopediaMap); }
    Q_INVOKABLE void onCyclopediaMapExited() { onExitRegion(CyclopediaMap); }

    /// Shown from the next turn of the animation on.
    void setRegionCursor(EMouseCursorRegion region, ECursor cursor) { regionCursors[region] = cursor; }
    /// The one entered last of those that the mouse is in.
    EMouseCursorRegion innermostRegion() const;

    /// The cursor that stands for the action; the default one for an empty action.
    static ECursor getCursorForGameAction(const std::shared_ptr<input::IGameAction>& action);

    bool eventFilter(QObject* watched, QEvent* event) override;

public slots:
    void updateMouseCursor();

private slots:
    void onOptionsChanged();

private:
    struct TMouseCursorEntry {
        /// Never empty in cursors.
        std::vector<QCursor> frames;
        /// 0 for a cursor that stands still.
        int framesPerSecond = 0;
    };

    void setMode(bool& mode, bool enabled);
    /// Under Wayland, a frame that Qt draws itself brings the window's own cursor back with each movement, and items
    /// set that to theirs.
    void keepInWindow();
    ECursor chooseCursor() const;
    TMouseCursorEntry createImageCursor(const QString& image, QPoint hotSpot, int framesPerSecond) const;

    std::shared_ptr<config::TClientOptions> clientOptions;
    QPointer<QQuickWindow> window;
    QTimer animationTimer;
    std::vector<EMouseCursorRegion> enteredRegions;
    std::map<EMouseCursorRegion, ECursor> regionCursors;
    /// By ECursor.
    std::vector<TMouseCursorEntry> cursors;

    bool lensHelpMode = false;
    bool crosshairMode = false;
    bool resizeHorizontal = false;
    bool resizeVertical = false;
    bool pointingHand = false;
    bool openContainer = false;
};

}
