#pragma once

#include "input/gameactionlists.h"

#include <optional>
#include <QObject>
#include <QPoint>
#include <QPointer>

class QQmlEngine;
class QQuickItem;

// clang-format off
namespace velmo::config { class TClientOptions; }
namespace velmo::game { class IGameSession; }
namespace velmo::input { class TGameActionMoveObject; class TMouseInputToGameActionMapper; }
namespace velmo::qmlcomponents { class TLenshelpManager; }
namespace velmo::worldmap { class TCreatureHUDOverlayController; class TLightmapPaintedItem; class TNumericalEffectOverlayQuickItem; class TSpeechBubbleOvelayQuickItem; class TWorldMapQuickItem; class TWorldMapTutorialMarkerOverlayController; }
// clang-format on

namespace velmo::gamewindow {

/// Stands behind MapWindowPane.qml. It shows the session's world there, turns what the mouse does on it into game
/// actions, and lets cursor, highlight and lens help follow what lies under the mouse. Points are pixels of the map.
class TMapWindowController : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool useLightMap READ useLightMap NOTIFY renderOptionsChanged)
    Q_PROPERTY(bool mapWindowScaleOnlyByEvenMultiples READ scalesOnlyByEvenMultiples NOTIFY renderOptionsChanged)
    Q_PROPERTY(bool showNumericalEffects READ showNumericalEffects NOTIFY renderOptionsChanged)
    /// An enumerator of VelmoEnums.
    Q_PROPERTY(int antialiasingMode READ antialiasingMode NOTIFY renderOptionsChanged)

public:
    /// The manager of the lens help may be missing.
    TMapWindowController(QQmlEngine* engine, QQuickItem* pane, std::shared_ptr<config::TClientOptions> clientOptions,
                         std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                         std::shared_ptr<qmlcomponents::TLenshelpManager> lenshelpManager);
    ~TMapWindowController() override;

    /// Empty between games.
    void setGameSession(const std::shared_ptr<game::IGameSession>& newSession);
    /// After the session has prepared its frame.
    void updateFrame();

    bool useLightMap() const { return renderOptions.useLightMap; }
    bool scalesOnlyByEvenMultiples() const { return renderOptions.scaleOnlyByEvenMultiples; }
    bool showNumericalEffects() const { return renderOptions.showNumericalEffects; }
    int antialiasingMode() const { return renderOptions.antialiasingMode; }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void onMapWindowControllerOptionsChanged();
    void onMapWindowEntered();
    void onMapWindowExited();
    void onUnusedWidthChanged();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void renderOptionsChanged();
    /// So much narrower could the pane be: down to half the map's natural width.
    void unusedWidthChanged(int UnusedWidth);

private slots:
    void onMapWindowClicked(int MouseX, int MouseY, int MouseButtonRaw, int KeyboardModifiersRaw);
    void onMapWindowPressed(int MouseX, int MouseY);
    void onMapWindowStartDrag(QObject* pSource);
    void onMapWindowDragDropped(int MouseX, int MouseY);
    void onMapWindowTargetSelected(int MouseX, int MouseY);

private:
    struct TRenderOptions {
        bool useLightMap = true;
        bool scaleOnlyByEvenMultiples = false;
        bool showNumericalEffects = true;
        int antialiasingMode = 0;

        bool operator==(const TRenderOptions&) const = default;
    };

    void updateScaleFactor();
    QPoint toWorldPixel(QPoint point) const;
    input::TGameActionList gameActionsAt(QPoint point) const;

    /// Empty while the mouse is elsewhere or a dialog is open.
    std::optional<QPoint> hoveredPoint() const;
    void followMouse();
    void updateDefaultActionCursorAndHighlight(const input::TGameActionList& actions);
    void updateLenshelp(const input::TGameActionList& actions);
    void holdHighlightForContextMenu() const;

    QQmlEngine* const engine;
    const QPointer<QQuickItem> pane;
    QQuickItem* const mapWindowItem;
    worldmap::TWorldMapQuickItem* const worldMapItem;
    worldmap::TLightmapPaintedItem* const lightMapItem;
    const std::unique_ptr<worldmap::TCreatureHUDOverlayController> creatureHUDOverlayController;
    const std::unique_ptr<worldmap::TWorldMapTutorialMarkerOverlayController> tutorialMarkerOverlayController;
    worldmap::TNumericalEffectOverlayQuickItem* const numericalEffectOverlay;
    worldmap::TSpeechBubbleOvelayQuickItem* const speechBubbleOverlay;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    const std::shared_ptr<qmlcomponents::TLenshelpManager> lenshelpManager;

    std::shared_ptr<game::IGameSession> session;
    TRenderOptions renderOptions;
    bool lenshelpShownLastFrame = false;
    /// Of the object under the mouse button, for a drag that may begin.
    std::shared_ptr<input::TGameActionMoveObject> pressedMove;
};

}
