#include "gamewindow/map/mapwindowcontroller.h"

#include "config/clientoptions.h"
#include "config/renderer.h"
#include "game/igamesession.h"
#include "gameactions/worldmapgameactionprovider.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/contextmenuentries.h"
#include "gamewindow/dialogstackcontroller.h"
#include "gamewindow/draganddropcontroller.h"
#include "gamewindow/lenshelpmanager.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/stackmoves.h"
#include "overlays/creaturehudoverlaycontroller.h"
#include "overlays/numericaleffectoverlayquickitem.h"
#include "overlays/speechbubbleovelayquickitem.h"
#include "overlays/worldmaptutorialmarkeroverlaycontroller.h"
#include "renderer/map/worldmappicker.h"
#include "renderer/map/worldmapquickitem.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "renderer/projection.h"
#include "renderer/worldmapcamera.h"

#include <QGuiApplication>
#include <QQuickWindow>

namespace velmo::gamewindow {

using namespace input;
using namespace EGameActionType;
using config::EClientOption;

namespace {

/// Between a field and the lens help beside it.
constexpr QMarginsF LenshelpMargins(2, 2, 2, 2);

}

TMapWindowController::TMapWindowController(QQmlEngine* engine, QQuickItem* pane,
                                           std::shared_ptr<config::TClientOptions> clientOptions,
                                           std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper,
                                           std::shared_ptr<qmlcomponents::TLenshelpManager> lenshelpManager)
    : engine(engine)
    , pane(pane)
    , mapWindowItem(pane->findChild<QQuickItem*>("mapWindow"))
    , worldMapItem(pane->findChild<worldmap::TWorldMapQuickItem*>("worldmap"))
    , lightMapItem(pane->findChild<worldmap::TLightmapPaintedItem*>("lightmap"))
    , creatureHUDOverlayController(std::make_unique<worldmap::TCreatureHUDOverlayController>(
          pane->findChild<QQuickItem*>("worldmapCreatureHUDOverlay")))
    , tutorialMarkerOverlayController(std::make_unique<worldmap::TWorldMapTutorialMarkerOverlayController>(
          pane->findChild<QQuickItem*>("tutorialMarkerOverlay")))
    , numericalEffectOverlay(pane->findChild<worldmap::TNumericalEffectOverlayQuickItem*>("numericalEffectOverlay"))
    , speechBubbleOverlay(pane->findChild<worldmap::TSpeechBubbleOvelayQuickItem*>("speechBubbleOvelay"))
    , clientOptions(std::move(clientOptions))
    , mouseMapper(std::move(mouseMapper))
    , lenshelpManager(std::move(lenshelpManager))
{
    onMapWindowControllerOptionsChanged();
    connect(this->clientOptions.get(), &config::TClientOptions::mapWindowControllerOptionsChanged, this,
            &TMapWindowController::onMapWindowControllerOptionsChanged);
    pane->setProperty("mapWindowController", QVariant::fromValue<QObject*>(this));

    // clang-format off
    connect(mapWindowItem, SIGNAL(mapWindowClicked(int,int,int,int)), SLOT(onMapWindowClicked(int,int,int,int)));
    connect(mapWindowItem, SIGNAL(mapWindowPressed(int,int)), SLOT(onMapWindowPressed(int,int)));
    connect(mapWindowItem, SIGNAL(mapWindowStartDrag(QObject*)), SLOT(onMapWindowStartDrag(QObject*)));
    connect(mapWindowItem, SIGNAL(mapWindowDragDropped(int,int)), SLOT(onMapWindowDragDropped(int,int)));
    connect(mapWindowItem, SIGNAL(mapWindowTargetSelected(int,int)), SLOT(onMapWindowTargetSelected(int,int)));
    connect(pane, SIGNAL(unusedWidthChanged()), SLOT(onUnusedWidthChanged()));
    // clang-format on
    connect(mapWindowItem, &QQuickItem::heightChanged, this, &TMapWindowController::updateScaleFactor);
}

TMapWindowController::~TMapWindowController() = default;

void TMapWindowController::setGameSession(const std::shared_ptr<game::IGameSession>& newSession)
{
    session = newSession;
    pressedMove.reset();
    const auto provider = session ? session->getWorldMapRenderProvider() : nullptr;
    const auto viewport = session ? session->getWorldMapViewport() : nullptr;
    worldMapItem->setProviderAndViewport(provider, viewport);
    lightMapItem->setProviderAndViewport(provider, viewport);
    creatureHUDOverlayController->initialize(session);
    tutorialMarkerOverlayController->setSession(session);
    numericalEffectOverlay->initialize(session);
    speechBubbleOverlay->initialize(session);
    updateScaleFactor();
}

void TMapWindowController::updateFrame()
{
    if (!session)
        return;
    worldMapItem->update();
    lightMapItem->updateFrame();
    creatureHUDOverlayController->refreshCreatureHUDs();
    tutorialMarkerOverlayController->update();
    speechBubbleOverlay->updateTextOverlays();
    if (showNumericalEffects())
        numericalEffectOverlay->updateEffectItems();

    holdHighlightForContextMenu();
    const auto& cursor = TMouseCursorController::instance;
    if (cursor && cursor->innermostRegion() == TMouseCursorController::MapWindow)
        followMouse();
}

void TMapWindowController::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    tutorialMarkerOverlayController->handleGameAction(pGameAction);
}

void TMapWindowController::onMapWindowControllerOptionsChanged()
{
    const TRenderOptions wanted{
        .useLightMap =
            clientOptions->getBoolOption(EClientOption::LightEffectsEnabled) && !config::isSoftwareRendererChosen(),
        .scaleOnlyByEvenMultiples = clientOptions->getBoolOption(EClientOption::GameWindowScaleOnlyByEvenMultiples),
        .showNumericalEffects = clientOptions->getBoolOption(EClientOption::GameWindowShowTextualEffects),
        .antialiasingMode = clientOptions->getIntOption(EClientOption::AntialiasingMode)};
    if (std::exchange(renderOptions, wanted) != wanted)
        emit renderOptionsChanged();
}

void TMapWindowController::onMapWindowEntered()
{
    if (const auto& cursor = TMouseCursorController::instance)
        cursor->onMapWindowEntered();
}

void TMapWindowController::onMapWindowExited()
{
    if (const auto& cursor = TMouseCursorController::instance)
        cursor->onMapWindowExited();
    if (!session)
        return;
    holdHighlightForContextMenu();
    session->getWorldMapRenderProvider()->setHighlightedInstance(nullptr);
    session->getWorldMapRenderProvider()->clearMarkedCoordinate();
    emit publishGameAction(makeGameAction<TGameActionCreature>(HoverCreature));
    updateLenshelp({});
}

void TMapWindowController::onUnusedWidthChanged()
{
    if (pane)
        emit unusedWidthChanged(pane->property("unusedWidth").toInt());
}

void TMapWindowController::onMapWindowClicked(int x, int y, int mouseButton, int keyboardModifiers)
{
    const TGameActionList actions = gameActionsAt({x, y});
    const auto action = resolveClick(*mouseMapper, {EInputContext::GameMap, mouseButton, keyboardModifiers}, actions,
                                     arrangeGameActionsForContextMenu(actions, contextmenus::Map));
    if (action)
        emit publishGameAction(action);
}

void TMapWindowController::onMapWindowPressed(int x, int y)
{
    pressedMove = findGameActionOfType<TGameActionMoveObject>(gameActionsAt({x, y}));
}

void TMapWindowController::onMapWindowStartDrag(QObject* source)
{
    if (auto* const dragAndDrop = TDragAndDropController::of(*engine))
        dragAndDrop->startDrag(source, std::exchange(pressedMove, {}));
}

void TMapWindowController::onMapWindowDragDropped(int x, int y)
{
    auto* const dragAndDrop = TDragAndDropController::of(*engine);
    if (!session || !dragAndDrop)
        return;
    const auto move = dragAndDrop->takeDragPayload();
    const auto field = session->getWorldMapPicker()->pickField(toWorldPixel({x, y}));
    if (!move || !field)
        return;
    move->targetLocationContext = std::make_shared<TLocationWorldMapCoordinateContext>(field->getCoordinate());
    emit publishGameAction(
        chooseMoveOrSplitStackAction(move, dragAndDrop->dropKeyboardModifiers(),
                                     clientOptions->getBoolOption(config::DragAndDropDefaultActionIsMoveAll)));
}

void TMapWindowController::onMapWindowTargetSelected(int x, int y)
{
    if (const auto action = findGameActionOfType(gameActionsAt({x, y}), TargetSelected))
        emit publishGameAction(action);
}

void TMapWindowController::updateScaleFactor()
{
    if (session)
        session->getWorldMapCamera()->setScaleFactor(pane->property("mapWindowScaleFactor").toFloat());
}

QPoint TMapWindowController::toWorldPixel(QPoint point) const
{
    // Not through the camera's matrix: rounding would give the last pixels of a field to the next one.
    const auto camera = session->getWorldMapCamera();
    const QPointF unscaled = (point + QPointF(0.5, 0.5)) / camera->getScaleFactor();
    return renderer::toWorldPixel(camera->getTopLeftSubfieldCoordinate()) +
           QPoint(int(unscaled.x()), int(unscaled.y()));
}

TGameActionList TMapWindowController::gameActionsAt(QPoint point) const
{
    TGameActionList actions;
    if (session)
        session->getWorldMapGameActionProvider()->getGameActions(actions, toWorldPixel(point));
    return actions;
}

std::optional<QPoint> TMapWindowController::hoveredPoint() const
{
    if (const auto& dialogs = TDialogStackController::instance; dialogs && dialogs->hasOpenDialogs())
        return {};
    const QPointF point = mapWindowItem->mapFromGlobal(QCursor::pos());
    return mapWindowItem->contains(point) ? std::optional(point.toPoint()) : std::nullopt;
}

void TMapWindowController::followMouse()
{
    const auto point = hoveredPoint();
    const TGameActionList actions = point ? gameActionsAt(*point) : TGameActionList();

    if (clientOptions->getBoolOption(EClientOption::MouseHighlightTarget)) {
        if (const auto hover = findGameActionOfType(actions, HoverCreature))
            emit publishGameAction(hover);
        const auto field = point ? session->getWorldMapPicker()->pickField(toWorldPixel(*point)) : nullptr;
        session->getWorldMapRenderProvider()->setMarkedCoordinate(field ? field->getCoordinate()
                                                                        : worldmap::TWorldMapCoordinate());
    }
    updateDefaultActionCursorAndHighlight(actions);
    updateLenshelp(actions);
}

void TMapWindowController::updateDefaultActionCursorAndHighlight(const TGameActionList& actions)
{
    const auto action = mouseMapper->defaultGameActionFor(EInputContext::GameMap, Qt::LeftButton,
                                                          QGuiApplication::queryKeyboardModifiers(), actions);
    const bool showsAction = clientOptions->getBoolOption(EClientOption::MouseAnimatedCursor);
    TMouseCursorController::instance->setRegionCursor(
        TMouseCursorController::MapWindow,
        TMouseCursorController::getCursorForGameAction(showsAction ? action : nullptr));

    const bool highlights = action && clientOptions->getBoolOption(EClientOption::MouseHighlightTarget);
    session->getWorldMapRenderProvider()->setHighlightedInstance(
        highlights ? session->getWorldMapGameActionProvider()->findGameActionTargetField(action,
                                                                                         *session->getWorldMapStorage())
                   : nullptr);
}

void TMapWindowController::updateLenshelp(const TGameActionList& actions)
{
    const bool explains = lenshelpManager && lenshelpManager->isLenshelpEnabled();
    const auto request = explains ? findGameActionOfType<TGameActionShowLenshelp>(actions) : nullptr;
    if (request) {
        const QRectF field(renderer::toWorldPixel(request->coordinate),
                           QSize(renderer::FieldPixels, renderer::FieldPixels));
        request->triggerRectangle =
            mapWindowItem->mapRectToScene(session->getWorldMapCamera()->getMatrix().mapRect(field)) + LenshelpMargins;
        emit publishGameAction(request);
    } else if (lenshelpShownLastFrame) {
        emit publishGameAction(makeGameAction<TGameActionSimple>(StopLenshelp));
    }
    lenshelpShownLastFrame = request != nullptr;
}

void TMapWindowController::holdHighlightForContextMenu() const
{
    const auto& menu = TContextMenuController::instance;
    session->getWorldMapRenderProvider()->setHighlightLocked(menu && menu->isShown());
}

}
