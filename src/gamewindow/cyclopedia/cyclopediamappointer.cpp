#include "gamewindow/cyclopedia/cyclopediamappointer.h"

#include "creatures/creature.h"
#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/cyclopediamapstorage.h"
#include "cyclopedia/staticdata.h"
#include "game/igamesession.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/contextmenuentries.h"
#include "gamewindow/cyclopediamap/minimaprendererquickitem.h"
#include "gamewindow/minimap/minimapgameactionprovider.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "minimap/minimapmarkerstorage.h"
#include "walking/pathfinder.h"

#include <QGuiApplication>

namespace velmo::gamewindow {

using namespace input;
using namespace worldmap;
using cyclopedia::TCyclopediaMapStaticDataStorage;

namespace {

constexpr int TooltipDelay = 500;
constexpr int CursorInterval = 50;

/// The field of another floor that is drawn at the same place.
TWorldMapCoordinate projectedTo(const TWorldMapCoordinate& field, int floor)
{
    return {field.x + field.z - floor, field.y + field.z - floor, floor};
}

}

TCyclopediaMapPointer::TCyclopediaMapPointer(std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper)
    : mouseMapper(std::move(mouseMapper))
{
    tooltipTimer.setSingleShot(true);
    tooltipTimer.setInterval(TooltipDelay);
    connect(&tooltipTimer, &QTimer::timeout, this, &TCyclopediaMapPointer::hasRested);
    cursorTimer.setInterval(CursorInterval);
    connect(&cursorTimer, &QTimer::timeout, this, &TCyclopediaMapPointer::updateCursor);
}

void TCyclopediaMapPointer::setMapItem(qmlcomponents::TMinimapRendererQuickItem* item)
{
    mapItem = item;
}

const TCyclopediaMapStaticDataStorage* TCyclopediaMapPointer::staticMapData() const
{
    return session ? session->getCyclopediaMapStorage()->getStaticMapData().get() : nullptr;
}

// Where the mouse is

TWorldMapCoordinate TCyclopediaMapPointer::coordinateAtPixel(QPoint point) const
{
    const TWorldMapSubfieldCoordinate place = mapItem->getCamera()->getCamera()->coordinateAtPoint(point);
    return {place.x / SubfieldsPerField, place.y / SubfieldsPerField, place.z};
}

int TCyclopediaMapPointer::actionFloor() const
{
    const int shown = mapItem->getCamera()->getCamera()->getTopLeftSubfieldCoordinate().z;
    const auto player = session->getPlayerCreature().lock();
    const bool areBothAboveGround = player && std::max(shown, player->getPosition().z) <= GroundFloor;
    return areBothAboveGround ? player->getPosition().z : shown;
}

void TCyclopediaMapPointer::hoverAt(QPoint point)
{
    tooltipTimer.stop();
    if (!mapItem || !session)
        return;

    position = point;
    QString newTooltip;
    for (const auto& item : mapItem->getRenderInfos().getRenderInfosAtCoordinate(coordinateAtPixel(position))) {
        newTooltip = tooltipOf(item);
        if (!newTooltip.isEmpty())
            break;
    }
    if (!newTooltip.isEmpty())
        tooltipTimer.start();
    if (std::exchange(tooltip, newTooltip) != newTooltip)
        emit tooltipChanged();
    if (!cursorTimer.isActive())
        cursorTimer.start();
}

void TCyclopediaMapPointer::leave()
{
    tooltipTimer.stop();
    cursorTimer.stop();
    if (const auto& cursors = TMouseCursorController::instance)
        cursors->onExitRegion(TMouseCursorController::CyclopediaMap);
}

QString TCyclopediaMapPointer::tooltipOf(const TGenericWorldMapAreaData& item) const
{
    if (const auto* const npc = item.as<TNPCMarkerWorldMapAreaData>())
        return npc->name;
    if (const auto* const marker = item.as<TMinimapMarkerWorldMapAreaData>())
        return marker->text;
    if (const auto* const passage = item.as<TPassageMapAreaData>()) {
        QStringList places;
        for (const quint16 subAreaId : passage->subAreaIds)
            places += staticMapData()->getSubAreaName(subAreaId);
        return qtTrId("passage_tooltip").arg(places.join(QStringLiteral(", ")));
    }
    if (item.as<TViewpointMapAreaData>())
        return qtTrId("viewpoint_tooltip");
    if (item.as<TActiveRaidMapAreaData>())
        return qtTrId("active_raid_tooltip");
    if (item.as<TPlayerPositionMapAreaData>())
        return qtTrId("player_position_tooltip");
    if (const auto* const house = item.as<THouseMarkerWorldMapAreaData>()) {
        const QString state = house->kind == EHouseMarkerKind::Owned       ? qtTrId("house_owned_tooltip")
                              : house->kind == EHouseMarkerKind::Auctioned ? qtTrId("house_auctioned_tooltip")
                                                                           : qtTrId("house_not_auctionable_tooltip");
        return cyclopedia::findStaticHouseInformation(house->houseId).name + '\n' + state;
    }
    return {};
}

// What a click does there

TGameActionList TCyclopediaMapPointer::collectActions(QPoint point) const
{
    using minimap::TMinimapGameActionProvider;
    const TCyclopediaMapStaticDataStorage& staticData = *staticMapData();
    const TWorldMapCoordinate field = coordinateAtPixel(point);

    TGameActionList actions;
    std::shared_ptr<IGameAction> choice;
    for (const auto& item : mapItem->getRenderInfos().getRenderInfosAtCoordinate(field)) {
        if (item.as<TMinimapMarkerWorldMapAreaData>() && actions.empty()) {
            if (const auto marker = staticData.findMinimapMarker(item.area.highestTopLeftCoordinate))
                actions = TMinimapGameActionProvider::getGameActionsForMarker(
                    *marker, projectedTo(marker->coordinate, actionFloor()));
        } else if (item.as<TPassageMapAreaData>() || item.as<THouseMarkerWorldMapAreaData>()) {
            choice = makeGameAction<TGameActionCyclopediaMapSelectionItem>(item);
            break;
        }
    }
    if (actions.empty())
        actions = TMinimapGameActionProvider::getGameActionsForCoordinate(field, projectedTo(field, actionFloor()));
    if (!choice && field.z <= GroundFloor) {
        const TWorldMapCoordinate ground = projectedTo(field, GroundFloor);
        for (const auto& subArea : staticData.getSubAreasInExtent(TWorldMapCuboid(ground)))
            if (staticData.isCoordinateInSubArea(subArea.as<TSubAreaWorldMapAreaData>()->subAreaId, ground))
                choice = makeGameAction<TGameActionCyclopediaMapSelectionItem>(subArea);
    }
    if (choice)
        actions.push_back(choice);
    return actions;
}

void TCyclopediaMapPointer::clickAt(QPoint point, int mouseButton, int modifiers)
{
    if (!mapItem || !staticMapData())
        return;
    const TGameActionList actions = collectActions(point);
    if (const auto action = resolveClick(*mouseMapper, {EInputContext::CyclopediaMap, mouseButton, modifiers}, actions,
                                         arrangeGameActionsForContextMenu(actions, contextmenus::MinimapMark)))
        emit publishGameAction(action);
}

void TCyclopediaMapPointer::updateCursor()
{
    const auto& cursors = TMouseCursorController::instance;
    if (!mapItem || !mapItem->isVisible() || !staticMapData() || !cursors)
        return;
    // Qt learns of a key that is held only with the next event.
    const auto action =
        mouseMapper->defaultGameActionFor(EInputContext::CyclopediaMap, Qt::LeftButton,
                                          QGuiApplication::queryKeyboardModifiers(), collectActions(position));
    cursors->onEnterRegion(TMouseCursorController::CyclopediaMap);
    cursors->setRegionCursor(TMouseCursorController::CyclopediaMap,
                             isTooFarToWalk(action) ? TMouseCursorController::DefaultRefused
                                                    : TMouseCursorController::getCursorForGameAction(action));
}

bool TCyclopediaMapPointer::isTooFarToWalk(const std::shared_ptr<IGameAction>& action) const
{
    if (const auto* const wrapper = dynamic_cast<const payload::TWrappedAction*>(action.get()))
        return isTooFarToWalk(wrapper->action);
    const auto* const movement = dynamic_cast<const TGameActionPlayerMovementIntent*>(action.get());
    const auto* const way =
        movement ? dynamic_cast<const TMovementIntentTargetCoordinate*>(movement->intent.get()) : nullptr;
    const auto player = session->getPlayerCreature().lock();
    return way && !(player && walking::isWithinAutowalkRange(player->getPosition(), way->destination));
}

}
