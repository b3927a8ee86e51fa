#include "gamewindow/cyclopedia/cyclopediamapdialogcontroller.h"

#include "config/characterconfigurationmanager.h"
#include "creatures/creature.h"
#include "cyclopedia/cyclopediamapcharacterconfigurationstorage.h"
#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/staticdata.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/cyclopediamap/minimaprendererquickitem.h"
#include "gamewindow/minimap/minimapgameactionprovider.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "minimap/minimapmarkerstorage.h"
#include "shared/numbers.h"
#include "walking/pathfinder.h"
#include "world/ambientlightstorage.h"
#include "worldmap/protocolareas.h"

#include <cmath>
#include <QGuiApplication>

namespace velmo::gamewindow {

using namespace input;
using namespace worldmap;
using cyclopedia::TCyclopediaMapStaticDataStorage;
using cyclopedia::TCyclopediaMapStorage;
using qmlcomponents::TMinimapRendererQuickItem;
using T = TCyclopediaMapDialogController;
using ESwitch = cyclopedia::TCyclopediaMapCharacterConfigurationStorage::ESwitch;

namespace {

constexpr int TooltipDelay = 500;
constexpr int CursorInterval = 50;
constexpr int BestiaryPage = 1;
constexpr int HousesPage = 5;

/// The field of another floor that is drawn at the same place.
TWorldMapCoordinate projectedTo(const TWorldMapCoordinate& field, int floor)
{
    return {field.x + field.z - floor, field.y + field.z - floor, floor};
}

}

TCyclopediaMapDialogController::TCyclopediaMapDialogController(
    std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper, QQmlEngine* engine, QQuickItem* dialogParent)
    : mouseMapper(std::move(mouseMapper)), confirmation(engine, dialogParent)
{
    confirmation.setCloseOnButtonClick(true);
    connect(&confirmation, &TMessageDialogController::acceptClicked, this, &T::onConfirmDialogAccepted);
    tooltipTimer.setSingleShot(true);
    tooltipTimer.setInterval(TooltipDelay);
    connect(&tooltipTimer, &QTimer::timeout, this, &T::showTooltip);
    cursorTimer.setInterval(CursorInterval);
    connect(&cursorTimer, &QTimer::timeout, this, &T::onMouseCursorTimerTimeout);
}

TCyclopediaMapDialogController::~TCyclopediaMapDialogController() = default;

// The session

void T::setGameSession(const std::shared_ptr<game::IGameSession>& newSession)
{
    sessionConnections.disconnectAll();
    confirmation.close();
    session = newSession;
    map = session ? session->getCyclopediaMapStorage() : nullptr;
    configuration = session ? session->getCyclopediaMapCharacterConfigurationStorage() : nullptr;
    ambientLight = session ? session->getAmbientLightStorage() : nullptr;
    selection = std::monostate();
    clearSelectedItem();
    if (mapItem)
        mapItem->setGameSession(session);
    if (session)
        followSession();
}

void T::followSession()
{
    sessionConnections.follow(session->getCharacterConfigurationManager(),
                              &config::TCharacterConfigurationManager::configurationLoadedForCharacter, this,
                              &T::showDialogTab);
    for (const auto changed : {&TAmbientLightStorage::normalizedVelmoTimeOfDayWasChanged,
                               &TAmbientLightStorage::interpolatedVelmoTimeOfDayChanged})
        sessionConnections.follow(ambientLight, changed, this, &T::updateTimeDisplay);
    for (const auto changed :
         {&TCyclopediaMapStorage::viewpointsChanged, &TCyclopediaMapStorage::areaAndSubAreaDataChanged,
          &TCyclopediaMapStorage::areaDonationsChanged})
        sessionConnections.follow(map, changed, this, &T::refreshSelection);
    sessionConnections.follow(map, &TCyclopediaMapStorage::playerAreaChanged, this, &T::currentPlayerAreaChanged);
    sessionConnections.follow(session->getPlayerData(), &game::TPlayerData::playerDataChanged, this,
                              &T::goldBalanceChanged);
    updateTimeDisplay();
}

void T::updateTimeDisplay()
{
    timeOfDay = std::fmod(double(ambientLight->getTimeOfDay()), 1.0);
    emit timeOfDayChanged();
}

qint64 T::getTotalGoldBalance() const
{
    return session ? session->getPlayerData()->bankGoldBalance() + session->getPlayerData()->inventoryGoldBalance() : 0;
}

int T::getCurrentPlayerArea() const
{
    return map ? map->getPlayerArea() : 0;
}

QString T::getCurrentPlayerAreaName() const
{
    return map && map->getStaticMapData() ? map->getStaticMapData()->getAreaName(map->getPlayerArea()) : QString();
}

// The panels beside the map

bool T::getShowMapMarkerPanel() const
{
    return !configuration || configuration->isOn(ESwitch::DisplayPanel);
}

void T::setShowMapMarkerPanel(bool show)
{
    if (show == getShowMapMarkerPanel() || !configuration)
        return;
    configuration->setOn(ESwitch::DisplayPanel, show);
    emit showMapMarkerPanelChanged();
}

bool T::getShowNavigationPanel() const
{
    return !configuration || configuration->isOn(ESwitch::NavigationPanel);
}

void T::setShowNavigationPanel(bool show)
{
    if (show == getShowNavigationPanel() || !configuration)
        return;
    configuration->setOn(ESwitch::NavigationPanel, show);
    emit showNavigationPanelChanged();
}

bool T::getShowAreaAndSubAreaInfoPanel() const
{
    return !configuration || configuration->isOn(ESwitch::SelectionPanel);
}

void T::setShowAreaAndSubAreaInfoPanel(bool show)
{
    if (show == getShowAreaAndSubAreaInfoPanel() || !configuration)
        return;
    configuration->setOn(ESwitch::SelectionPanel, show);
    emit showAreaAndSubAreaInfoPanelChanged();
}

// The tab

void T::showDialogTab()
{
    restoreSelection();
    emit showMapMarkerPanelChanged();
    emit showNavigationPanelChanged();
    emit showAreaAndSubAreaInfoPanelChanged();
}

/// The map's item stays: the page comes back as it was.
void T::hideDialogTab()
{
    onMouseExited();
}

void T::setMinimapRendererQuickItem(QObject* pItem)
{
    if (mapItem)
        mapItem->disconnect(this);
    mapItem = qobject_cast<TMinimapRendererQuickItem*>(pItem);
    if (!mapItem)
        return;
    highlightSelection();
    connect(mapItem, &TMinimapRendererQuickItem::areaClicked, this, &T::onAreaClicked);
    mapItem->setGameSession(session);
    centerToPlayer();
}

TCyclopediaDialogContext T::captureContext() const
{
    if (!mapItem)
        return TMapInfoCyclopediaContext();
    const auto& camera = *mapItem->getCamera()->getCamera();
    return TMapInfoCyclopediaContext{camera.getTopLeftSubfieldCoordinate(), camera.getScaleFactor()};
}

void T::restoreContext(const TCyclopediaDialogContext& CyclopediaContext)
{
    const auto& context = contextOf<TMapInfoCyclopediaContext>(CyclopediaContext);
    if (!mapItem)
        return;
    setScaleFactor(context.scaleFactor);
    if (context.topLeft == TWorldMapSubfieldCoordinate()) {
        centerToPlayer();
        return;
    }
    // After the centring that the new item has asked for.
    const auto camera = mapItem->getCamera()->getCamera();
    QTimer::singleShot(0, camera.get(),
                       [&camera = *camera, place = context.topLeft] { camera.setTopLeftSubfieldCoordinate(place); });
}

void T::showEntry(const payload::TCyclopediaPage& page)
{
    setScaleFactor(page.mapScaleFactor);
    if (!(page.coordinate == TWorldMapCoordinate()))
        centerAt(page.coordinate);
}

/// Around the middle of the view.
void T::setScaleFactor(float scaleFactor)
{
    if (!mapItem || std::isnan(scaleFactor))
        return;
    emit requestSetScaleFactor(scaleFactor);
    renderer::TWorldMapCamera& camera = *mapItem->getCamera()->getCamera();
    camera.setReferencePoint({camera.getItemSize().width() / 2, camera.getItemSize().height() / 2});
    camera.setScaleFactor(scaleFactor);
}

void T::centerAt(const TWorldMapCoordinate& field)
{
    if (mapItem)
        mapItem->getCamera()->getCamera()->centerOnSubfieldCoordinate(TWorldMapSubfieldCoordinate(field));
}

void T::centerToPlayer()
{
    if (const auto player = session ? session->getPlayerCreature().lock() : nullptr)
        centerAt(player->getPosition());
}

// What is chosen

void T::restoreSelection()
{
    if (!configuration || !map->getStaticMapData())
        return;
    const auto& remembered = configuration->getSelection();
    if (const auto* const passage = std::get_if<TWorldMapCoordinate>(&remembered)) {
        selection = *passage;
    } else {
        const quint16 id = std::get<quint16>(remembered);
        if (map->getStaticMapData()->getAreas().contains(id))
            selection = TArea{id};
        else if (map->getStaticMapData()->getSubAreas().contains(id))
            selection = TSubArea{id};
        else if (id == 0)
            selection = std::monostate();
    }
    refreshSelection();
}

void T::onAreaClicked(const cyclopedia::TAreaData& area)
{
    if (!configuration)
        return;
    if (area.isArea)
        selection = TArea{area.id};
    else
        selection = TSubArea{area.id};
    configuration->selectArea(area.id);
    refreshSelection();
}

void T::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    if (action->getType() == EGameActionType::RemoveSpriteIdentifierFromCache && mapItem)
        mapItem->onRenderInfosChanged();
    else if (const auto* const chosen = dynamic_cast<const TGameActionCyclopediaMapSelectionItem*>(action.get()))
        selectMapItem(*chosen);
}

void T::selectMapItem(const TGenericWorldMapAreaData& item)
{
    if (const auto* const subArea = item.as<TSubAreaWorldMapAreaData>()) {
        onAreaClicked({false, subArea->subAreaId});
    } else if (const auto* const passage = item.as<TPassageMapAreaData>(); passage && configuration) {
        selection = passage->coordinate;
        configuration->selectPassage(passage->coordinate);
        refreshSelection();
    } else if (const auto* const house = item.as<THouseMarkerWorldMapAreaData>()) {
        // Later, since the other tab takes the place of this one.
        QTimer::singleShot(0, this, [this, id = house->houseId] {
            emit publishGameAction(makeGameAction<TGameActionOpenCyclopedia>(
                payload::TCyclopediaPage{.page = HousesPage, .houseId = int(id)}));
        });
    }
}

void T::refreshSelection()
{
    if (!map || !map->getStaticMapData())
        return;
    const TCyclopediaMapSelectionReader reader(*map, *map->getStaticMapData());
    const auto* const area = std::get_if<TArea>(&selection);
    const auto* const subArea = std::get_if<TSubArea>(&selection);
    map->setClickedArea(area ? area->id : subArea ? subArea->id : 0);
    if (area) {
        showSelection<TCyclopediaMapSelectionInfoArea>(reader.readArea(area->id));
    } else if (subArea) {
        showSelection<TCyclopediaMapSelectionInfoSubArea>(reader.readSubArea(subArea->id));
    } else if (const auto* const passage = std::get_if<TWorldMapCoordinate>(&selection)) {
        showSelection<TCyclopediaMapSelectionInfoPassage>(reader.readPassage(*passage));
    } else {
        clearSelectedItem();
    }
    highlightSelection();
}

/// An object of the same kind goes on with the new data, so that the page keeps what the player has scrolled and typed.
template <typename TInfo, typename TData>
void T::showSelection(const TData& data)
{
    if (selectedItem && selectedItem->metaObject() == &TInfo::staticMetaObject) {
        static_cast<TInfo*>(selectedItem)->update(data);
        return;
    }
    auto* const info = new TInfo;
    info->setParent(this);
    info->update(data);
    ICyclopediaMapSelectionInfo* const replaced = std::exchange(selectedItem, info);
    emit selectedItemChanged();
    if (replaced)
        replaced->deleteLater();
}

void T::clearSelectedItem()
{
    ICyclopediaMapSelectionInfo* const replaced = std::exchange(selectedItem, nullptr);
    if (!replaced)
        return;
    emit selectedItemChanged();
    replaced->deleteLater();
}

void T::highlightSelection()
{
    if (!mapItem)
        return;
    std::set<quint16> subAreas;
    if (const auto* const subArea = std::get_if<TSubArea>(&selection))
        subAreas = {subArea->id};
    else if (const auto* const area = std::get_if<TArea>(&selection); area && map)
        subAreas = map->getStaticMapData()->getSubAreaIdsOfArea(area->id);
    const auto* const passage = std::get_if<TWorldMapCoordinate>(&selection);
    mapItem->getRenderInfos().setRenderInfos(std::move(subAreas), passage ? *passage : TWorldMapCoordinate());
}

void T::onCreatureClicked(int RaceIDRaw)
{
    emit publishGameAction(makeGameAction<TGameActionOpenCyclopedia>(
        payload::TCyclopediaPage{.page = BestiaryPage, .raceId = quint16(RaceIDRaw)}));
}

// Under the mouse

TWorldMapCoordinate T::coordinateAtPixel(int x, int y) const
{
    const TWorldMapSubfieldCoordinate point = mapItem->getCamera()->getCamera()->coordinateAtPoint({x, y});
    return {point.x / SubfieldsPerField, point.y / SubfieldsPerField, point.z};
}

int T::actionFloor() const
{
    const int shown = mapItem->getCamera()->getCamera()->getTopLeftSubfieldCoordinate().z;
    const auto player = session->getPlayerCreature().lock();
    const bool areBothAboveGround = player && std::max(shown, player->getPosition().z) <= GroundFloor;
    return areBothAboveGround ? player->getPosition().z : shown;
}

void T::hoverAtPixelCoordinate(int x, int y)
{
    tooltipTimer.stop();
    if (!mapItem || !session)
        return;

    QString tooltip;
    for (const auto& item : mapItem->getRenderInfos().getRenderInfosAtCoordinate(coordinateAtPixel(x, y))) {
        tooltip = tooltipOf(item);
        if (!tooltip.isEmpty())
            break;
    }
    if (!tooltip.isEmpty())
        tooltipTimer.start();
    if (std::exchange(currentTooltip, tooltip) != tooltip)
        emit currentTooltipChanged();

    mousePosition = {x, y};
    if (!cursorTimer.isActive())
        cursorTimer.start();
}

void T::onMouseCursorTimerTimeout()
{
    const auto& cursors = TMouseCursorController::instance;
    if (!mapItem || !mapItem->isVisible() || !session || !cursors)
        return;
    // Qt learns of a key that is held only with the next event.
    const auto action = mouseMapper->defaultGameActionFor(EInputContext::CyclopediaMap, Qt::LeftButton,
                                                          QGuiApplication::queryKeyboardModifiers(),
                                                          collectActions(mousePosition.x(), mousePosition.y()));
    cursors->onEnterRegion(TMouseCursorController::CyclopediaMap);
    cursors->setRegionCursor(TMouseCursorController::CyclopediaMap,
                             isTooFarToWalk(action) ? TMouseCursorController::DefaultRefused
                                                    : TMouseCursorController::getCursorForGameAction(action));
}

bool T::isTooFarToWalk(const std::shared_ptr<IGameAction>& action) const
{
    if (const auto* const wrapper = dynamic_cast<const payload::TWrappedAction*>(action.get()))
        return isTooFarToWalk(wrapper->action);
    const auto* const movement = dynamic_cast<const TGameActionPlayerMovementIntent*>(action.get());
    const auto* const way =
        movement ? dynamic_cast<const TMovementIntentTargetCoordinate*>(movement->intent.get()) : nullptr;
    const auto player = session->getPlayerCreature().lock();
    return way && !(player && walking::isWithinAutowalkRange(player->getPosition(), way->destination));
}

void T::onMouseExited()
{
    tooltipTimer.stop();
    cursorTimer.stop();
    if (const auto& cursors = TMouseCursorController::instance)
        cursors->onExitRegion(TMouseCursorController::CyclopediaMap);
}

QString T::tooltipOf(const TGenericWorldMapAreaData& item) const
{
    if (const auto* const npc = item.as<TNPCMarkerWorldMapAreaData>())
        return npc->name;
    if (const auto* const marker = item.as<TMinimapMarkerWorldMapAreaData>())
        return marker->text;
    if (const auto* const passage = item.as<TPassageMapAreaData>()) {
        QStringList places;
        for (const quint16 subAreaId : passage->subAreaIds)
            places += map->getStaticMapData()->getSubAreaName(subAreaId);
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

TGameActionList T::collectActions(int x, int y) const
{
    using minimap::TMinimapGameActionProvider;
    const TCyclopediaMapStaticDataStorage& staticData = *map->getStaticMapData();
    const TWorldMapCoordinate field = coordinateAtPixel(x, y);
    const TWorldMapCoordinate walkTarget = projectedTo(field, actionFloor());

    TGameActionList actions;
    std::shared_ptr<IGameAction> choice;
    for (const auto& item : mapItem->getRenderInfos().getRenderInfosAtCoordinate(field)) {
        if (item.as<TMinimapMarkerWorldMapAreaData>() && actions.empty()) {
            if (const auto marker = staticData.findMinimapMarker(item.area.highestTopLeftCoordinate))
                actions = TMinimapGameActionProvider::getGameActionsForMarker(*marker, walkTarget);
        } else if (item.as<TPassageMapAreaData>() || item.as<THouseMarkerWorldMapAreaData>()) {
            choice = makeGameAction<TGameActionCyclopediaMapSelectionItem>(item);
            break;
        }
    }
    if (actions.empty())
        actions = TMinimapGameActionProvider::getGameActionsForCoordinate(field, walkTarget);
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

void T::onClickAtPixelCoordinate(int x, int y, int TriggeringMouseButton, int Modifiers)
{
    constexpr int MenuLayout[] = {EGameActionType::ShowDialogCreateMinimapMarker,
                                  EGameActionType::ShowDialogEditMinimapMarker, EGameActionType::DeleteMinimapMarker};

    if (!mapItem || !session || !map->getStaticMapData())
        return;
    const TGameActionList actions = collectActions(x, y);
    if (const auto action = resolveClick(*mouseMapper, {EInputContext::CyclopediaMap, TriggeringMouseButton, Modifiers},
                                         actions, arrangeGameActionsForContextMenu(actions, MenuLayout)))
        emit publishGameAction(action);
}

// Exploring and giving

void T::ask(const char* captionKey, const QString& question)
{
    confirmation.showMessage(qtTrId(captionKey), question, createYesNoMessageDialogButtons());
}

void T::startExploring(int SubAreaID)
{
    if (!map || !map->getStaticMapData())
        return;
    const TCyclopediaMapStaticDataStorage& staticData = *map->getStaticMapData();
    const quint16 explored = map->getViewpointSubArea();
    const QString name = staticData.getSubAreaName(quint16(SubAreaID));
    request = TExploration{quint16(SubAreaID)};

    constexpr char Caption[] = QT_TRID_NOOP("cyclopediamap_confirm_reset_viewpoints_caption");
    if (explored == 0 || map->isCompletelyExplored(explored))
        ask(Caption, qtTrId("cyclopediamap_confirm_generate_viewpoints").arg(name));
    else if (explored == SubAreaID)
        ask(Caption, qtTrId("cyclopediamap_confirm_reset_viewpoints").arg(name));
    else
        ask(Caption,
            qtTrId("cyclopediamap_confirm_reset_viewpoints_other").arg(name, staticData.getSubAreaName(explored)));
}

void T::requestResetViewpoints()
{
    if (map)
        startExploring(map->getViewpointSubArea());
}

void T::donateMoneyForArea(int AreaID, int Value)
{
    if (!map || !map->getStaticMapData() || Value <= 0)
        return;
    request = TDonation{quint16(AreaID), quint64(Value)};
    ask(QT_TRID_NOOP("cyclopediamap_confirm_donate_caption"),
        qtTrId("cyclopediamap_confirm_donate_area")
            .arg(map->getStaticMapData()->getAreaName(quint16(AreaID)), ::shared::formatNumberWithSeparators(Value)));
}

void T::onConfirmDialogAccepted()
{
    const auto handler = session ? session->getCyclopediaProtocolMessageHandler() : nullptr;
    const auto accepted = std::exchange(request, std::monostate());
    if (!handler)
        return;
    if (const auto* const exploration = std::get_if<TExploration>(&accepted))
        handler->requestExploreSubArea(exploration->subAreaId);
    else if (const auto* const donation = std::get_if<TDonation>(&accepted))
        handler->requestAreaDonation(donation->areaId, donation->amount);
}

}
