#include "gamewindow/minimap/minimapcontroller.h"

#include "creatures/creature.h"
#include "game/igamesession.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/contextmenuentries.h"
#include "gamewindow/dialogstackcontroller.h"
#include "gamewindow/minimap/minimapgameactionprovider.h"
#include "gamewindow/minimap/minimapmarkeroverlaycontroller.h"
#include "gamewindow/minimap/minimapquickitem.h"
#include "gamewindow/minimap/minimaprenderproviders.h"
#include "gamewindow/minimap/minimapvisiblearea.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "minimap/minimaptilestorage.h"
#include "world/ambientlightstorage.h"

#include <cmath>
#include <QGuiApplication>

namespace velmo::gamewindow {

using namespace minimap;
namespace EGameActionType = input::EGameActionType;
using input::EInputContext;
using worldmap::TWorldMapCoordinate;

TMinimapController::TMinimapController(std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper)
    : mouseMapper(std::move(mouseMapper)), visibleArea(std::make_shared<TMinimapVisibleArea>())
{
    qRegisterMetaType<TWorldMapCoordinate>();
    visibleArea->setCenter({32369, 32215, 7});
}

TMinimapController::~TMinimapController()
{
    TMinimapController::releasePanelQuickItem();
}

void TMinimapController::setPanelQuickItem(QQuickItem* item)
{
    TSidebarPanelControllerBase::setPanelQuickItem(item);
    minimapItem = item->findChild<TMinimapQuickItem*>(QStringLiteral("minimap"));
    for (const auto resized : {&QQuickItem::widthChanged, &QQuickItem::heightChanged})
        connect(minimapItem, resized, this, &TMinimapController::updateMinimapVisibleAreaFromQuickitemSize);
    updateMinimapVisibleAreaFromQuickitemSize();
}

void TMinimapController::releasePanelQuickItem()
{
    minimapItem = nullptr;
    markerOverlayController.reset();
    TSidebarPanelControllerBase::releasePanelQuickItem();
}

void TMinimapController::setMinimapStorages(std::shared_ptr<TMinimapTileStorage> tiles,
                                            std::shared_ptr<TMinimapMarkerStorage> markers)
{
    tileStorage = std::move(tiles);
    connect(tileStorage.get(), &TMinimapTileStorage::minimapTileChanged, this,
            &TMinimapController::onMinimapDataChanged);
    connect(tileStorage.get(), &TMinimapTileStorage::reloadVisibleMinimap, this, [this] {
        tileStorage->reloadTilesInArea(visibleArea->getPosition(), visibleArea->getBottomRightCorner());
    });
    connect(markers.get(), &TMinimapMarkerStorage::markersChanged, this, &TMinimapController::onMinimapDataChanged);

    if (minimapItem) {
        minimapItem->setRenderProvider(std::make_shared<TMinimapRenderProvider>(tileStorage, visibleArea), visibleArea);
        markerOverlayController = std::make_unique<TMinimapMarkerOverlayController>(
            minimapItem->findChild<QQuickItem*>(QStringLiteral("minimapMarkerOverlay")),
            std::make_shared<TMinimapMarkerRenderProvider>(visibleArea, std::move(markers)), visibleArea);
    }
    onMinimapDataChanged();
}

void TMinimapController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    using worldmap::TAmbientLightStorage;

    sessionConnections.disconnectAll();
    player = nullptr;
    visibleArea->setGameSession(session);
    ambientLightStorage = session ? session->getAmbientLightStorage() : nullptr;
    if (ambientLightStorage) {
        for (const auto changed : {&TAmbientLightStorage::normalizedVelmoTimeOfDayWasChanged,
                                   &TAmbientLightStorage::interpolatedVelmoTimeOfDayChanged})
            sessionConnections.follow(ambientLightStorage, changed, this, &TMinimapController::updateTimeDisplay);
        updateTimeDisplay();
    }

    if (session) {
        sessionConnections.follow(session, &game::IGameSession::playerCreatureAddedToCreatureStorage, this,
                                  &TMinimapController::followPlayer);
        followPlayer(session->getPlayerCreature());
    } else if (tileStorage) {
        tileStorage->saveAllTilesToDisk();
    }
}

/// Queued: the fields that a step uncovers come after the step.
void TMinimapController::followPlayer(const std::weak_ptr<creatures::TCreature>& creature)
{
    if (creature.expired() || creature.lock() == player)
        return;
    player = creature.lock();
    sessionConnections.follow(player, &creatures::TCreature::positionWasUpdated, this,
                              &TMinimapController::onPlayerPositionChanged, Qt::QueuedConnection);
    QMetaObject::invokeMethod(this, &TMinimapController::onCenterButtonClicked, Qt::QueuedConnection);
}

int TMinimapController::currentLayer() const
{
    return visibleArea->getLayer();
}

void TMinimapController::setCurrentLayer(int value)
{
    if (value == currentLayer())
        return;
    visibleArea->setLayer(value);
    onMinimapDataChanged();
}

void TMinimapController::onMinimapDataChanged()
{
    if (tileStorage)
        tileStorage->loadTilesForArea(visibleArea->getPosition(), visibleArea->getExtent());
    if (minimapItem) {
        updateCrosshair();
        minimapItem->update();
    }
    if (markerOverlayController)
        markerOverlayController->refreshMinimapMarkers();
    updateMouseCursor();
    emit currentLayerChanged();
}

void TMinimapController::onPlayerPositionChanged(const TWorldMapCoordinate& position)
{
    if (!player)
        return;
    visibleArea->setCenter(position);
    onMinimapDataChanged();
}

void TMinimapController::onZoomOutButtonClicked()
{
    visibleArea->zoomOut();
    onMinimapDataChanged();
}

void TMinimapController::onZoomInButtonClicked()
{
    visibleArea->zoomIn();
    onMinimapDataChanged();
}

void TMinimapController::onMoveUpButtonClicked()
{
    setCurrentLayer(currentLayer() - 1);
}

void TMinimapController::onMoveDownButtonClicked()
{
    setCurrentLayer(currentLayer() + 1);
}

void TMinimapController::onCenterButtonClicked()
{
    if (player)
        onPlayerPositionChanged(player->getPosition());
}

void TMinimapController::onCyclopediaMapButtonClicked()
{
    constexpr float TwoPixelsAField = 0.0625f;

    input::payload::TCyclopediaPage page{.page = input::ECyclopediaPage::Map};
    if (player) {
        page.coordinate = player->getPosition();
        page.mapScaleFactor = TwoPixelsAField;
    }
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenCyclopedia>(page));
}

void TMinimapController::onMinimapRoseButtonClicked(int offsetX, int offsetY)
{
    constexpr float PixelsOfStep = 12;

    if (offsetX == 0 && offsetY == 0)
        onCenterButtonClicked();
    else
        scrollBy(QPoint(offsetX, offsetY) * qRound(PixelsOfStep / visibleArea->getScaleFactor()));
}

void TMinimapController::onMinimapDragged(int DeltaX, int DeltaY)
{
    const QPointF fields = dragRemainder + QPointF(DeltaX, DeltaY) / visibleArea->getScaleFactor();
    // An axis that has not moved stays: half a field left over would be rounded to and fro.
    const QPoint whole(DeltaX == 0 ? 0 : int(std::lround(fields.x())), DeltaY == 0 ? 0 : int(std::lround(fields.y())));
    dragRemainder = fields - whole;
    scrollBy(whole);
}

void TMinimapController::onMinimapMouseMoved(int x, int y)
{
    mousePosition = {x, y};
    updateMouseCursor();
}

void TMinimapController::onMinimapClick(int x, int y, int TriggeringMouseButton, int Modifiers)
{
    mousePosition = {x, y};
    const TWorldMapCoordinate field = visibleArea->mapPixelToCoordinate(x, y);
    dispatch(TMinimapGameActionProvider::getGameActionsForCoordinate(field, field), TriggeringMouseButton, Modifiers);
}

void TMinimapController::onMinimapMarkerClick(QObject* pMinimapMarkerQmlRenderInfo, int TriggeringMouseButton,
                                              int Modifiers)
{
    if (const auto* info = qobject_cast<TMinimapMarkerQmlRenderInfo*>(pMinimapMarkerQmlRenderInfo))
        dispatch(TMinimapGameActionProvider::getGameActionsForMarker(info->getMarker(), info->getMarker().coordinate),
                 TriggeringMouseButton, Modifiers);
}

void TMinimapController::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    using namespace input;
    using namespace EGameActionType;
    using T = TMinimapController;
    act(pGameAction, this, on(MinimapFloorUp, &T::onMoveUpButtonClicked),
        on(MinimapFloorDown, &T::onMoveDownButtonClicked), on(MinimapZoomIn, &T::onZoomInButtonClicked),
        on(MinimapZoomOut, &T::onZoomOutButtonClicked), on(MinimapCenter, &T::onCenterButtonClicked),
        on(MinimapScrollNorth, [this] { onMinimapRoseButtonClicked(0, -1); }),
        on(MinimapScrollEast, [this] { onMinimapRoseButtonClicked(1, 0); }),
        on(MinimapScrollSouth, [this] { onMinimapRoseButtonClicked(0, 1); }),
        on(MinimapScrollWest, [this] { onMinimapRoseButtonClicked(-1, 0); }));
}

void TMinimapController::scrollBy(QPoint fields)
{
    visibleArea->scrollHorizontally(fields.x());
    visibleArea->scrollVertically(fields.y());
    onMinimapDataChanged();
}

void TMinimapController::dispatch(const input::TGameActionList& actions, int button, int modifiers)
{
    const input::TGameActionList entries = input::arrangeGameActionsForContextMenu(actions, contextmenus::MinimapMark);
    if (const auto action = resolveClick(*mouseMapper, {EInputContext::Minimap, button, modifiers}, actions, entries))
        emit publishGameAction(action);
}

void TMinimapController::updateMinimapVisibleAreaFromQuickitemSize()
{
    if (minimapItem)
        visibleArea->setSizeInPixels(int(minimapItem->width()), int(minimapItem->height()));
    onMinimapDataChanged();
}

void TMinimapController::updateCrosshair()
{
    minimapItem->setProperty("crosshairVisible", player && player->getPosition().z == currentLayer());
    if (!player)
        return;

    const TWorldMapCoordinate& field = player->getPosition();
    const QPoint pixel = visibleArea->mapCoordinateToPixel(field.x, field.y);
    const auto tile = tileStorage ? tileStorage->findTile(minimapTileIdForField(field)) : nullptr;
    minimapItem->setProperty("crosshairX", pixel.x());
    minimapItem->setProperty("crosshairY", pixel.y());
    // On snow and ice a white cross would be lost.
    minimapItem->setProperty("crosshairIsDark", tile && tile->getColor(field).blue() == 255);
}

void TMinimapController::updateMouseCursor()
{
    const auto& cursors = TMouseCursorController::instance;
    if (!cursors)
        return;

    input::TGameActionList actions;
    if (!TDialogStackController::instance || !TDialogStackController::instance->hasOpenDialogs()) {
        const TWorldMapCoordinate field = visibleArea->mapPixelToCoordinate(mousePosition.x(), mousePosition.y());
        actions = TMinimapGameActionProvider::getGameActionsForCoordinate(field, field);
    }
    const auto action = mouseMapper->defaultGameActionFor(EInputContext::Minimap, Qt::LeftButton,
                                                          QGuiApplication::keyboardModifiers(), actions);
    cursors->setRegionCursor(TMouseCursorController::Minimap, TMouseCursorController::getCursorForGameAction(action));
}

void TMinimapController::updateTimeDisplay()
{
    timeOfDay = std::fmod(ambientLightStorage->getTimeOfDay(), 1.0f);
    emit timeOfDayChanged();
}

}
