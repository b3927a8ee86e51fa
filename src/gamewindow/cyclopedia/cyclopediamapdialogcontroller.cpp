#include "gamewindow/cyclopedia/cyclopediamapdialogcontroller.h"

#include "config/characterconfigurationmanager.h"
#include "creatures/creature.h"
#include "cyclopedia/cyclopediamapcharacterconfigurationstorage.h"
#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/cyclopediamap/minimaprendererquickitem.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/numbers.h"
#include "world/ambientlightstorage.h"

#include <cmath>

namespace velmo::gamewindow {

using namespace input;
using namespace worldmap;
using cyclopedia::TCyclopediaMapStaticDataStorage;
using cyclopedia::TCyclopediaMapStorage;
using qmlcomponents::TMinimapRendererQuickItem;
using ESwitch = cyclopedia::TCyclopediaMapCharacterConfigurationStorage::ESwitch;

TCyclopediaMapDialogController::TCyclopediaMapDialogController(
    std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper, QQmlEngine* engine, QQuickItem* dialogParent)
    : pointer(std::move(mouseMapper)), question(engine, dialogParent)
{
    using T = TCyclopediaMapDialogController;
    connect(&pointer, &TCyclopediaMapPointer::tooltipChanged, this, &T::currentTooltipChanged);
    connect(&pointer, &TCyclopediaMapPointer::hasRested, this, &T::showTooltip);
    connect(&pointer, &TCyclopediaMapPointer::publishGameAction, this, &T::publishGameAction);
}

TCyclopediaMapDialogController::~TCyclopediaMapDialogController() = default;

// The session

void TCyclopediaMapDialogController::setGameSession(const std::shared_ptr<game::IGameSession>& newSession)
{
    sessionConnections.disconnectAll();
    session = newSession;
    question.setGameSession(session);
    pointer.setGameSession(session);
    map = session ? session->getCyclopediaMapStorage() : nullptr;
    configuration = session ? session->getCyclopediaMapCharacterConfigurationStorage() : nullptr;
    ambientLight = session ? session->getAmbientLightStorage() : nullptr;
    selection = std::monostate();
    replaceSelectedItem(nullptr);
    if (mapItem)
        mapItem->setGameSession(session);
    if (session)
        followSession();
}

void TCyclopediaMapDialogController::followSession()
{
    using T = TCyclopediaMapDialogController;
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

void TCyclopediaMapDialogController::updateTimeDisplay()
{
    timeOfDay = std::fmod(double(ambientLight->getTimeOfDay()), 1.0);
    emit timeOfDayChanged();
}

qint64 TCyclopediaMapDialogController::getTotalGoldBalance() const
{
    return session ? session->getPlayerData()->totalGoldBalance() : 0;
}

int TCyclopediaMapDialogController::getCurrentPlayerArea() const
{
    return map ? map->getPlayerArea() : 0;
}

QString TCyclopediaMapDialogController::getCurrentPlayerAreaName() const
{
    return map && map->getStaticMapData() ? map->getStaticMapData()->getAreaName(map->getPlayerArea()) : QString();
}

// The panels beside the map

bool TCyclopediaMapDialogController::getShowMapMarkerPanel() const
{
    return !configuration || configuration->isOn(ESwitch::DisplayPanel);
}

void TCyclopediaMapDialogController::setShowMapMarkerPanel(bool show)
{
    if (show == getShowMapMarkerPanel() || !configuration)
        return;
    configuration->setOn(ESwitch::DisplayPanel, show);
    emit showMapMarkerPanelChanged();
}

bool TCyclopediaMapDialogController::getShowNavigationPanel() const
{
    return !configuration || configuration->isOn(ESwitch::NavigationPanel);
}

void TCyclopediaMapDialogController::setShowNavigationPanel(bool show)
{
    if (show == getShowNavigationPanel() || !configuration)
        return;
    configuration->setOn(ESwitch::NavigationPanel, show);
    emit showNavigationPanelChanged();
}

bool TCyclopediaMapDialogController::getShowAreaAndSubAreaInfoPanel() const
{
    return !configuration || configuration->isOn(ESwitch::SelectionPanel);
}

void TCyclopediaMapDialogController::setShowAreaAndSubAreaInfoPanel(bool show)
{
    if (show == getShowAreaAndSubAreaInfoPanel() || !configuration)
        return;
    configuration->setOn(ESwitch::SelectionPanel, show);
    emit showAreaAndSubAreaInfoPanelChanged();
}

// The tab

void TCyclopediaMapDialogController::showDialogTab()
{
    restoreSelection();
    centerToPlayer();
    emit showMapMarkerPanelChanged();
    emit showNavigationPanelChanged();
    emit showAreaAndSubAreaInfoPanelChanged();
}

/// The map's item stays until the dialog closes.
void TCyclopediaMapDialogController::hideDialogTab()
{
    pointer.leave();
    question.close();
}

void TCyclopediaMapDialogController::setMinimapRendererQuickItem(QObject* pItem)
{
    if (mapItem)
        mapItem->disconnect(this);
    mapItem = qobject_cast<TMinimapRendererQuickItem*>(pItem);
    pointer.setMapItem(mapItem);
    if (!mapItem)
        return;
    highlightSelection();
    connect(mapItem, &TMinimapRendererQuickItem::areaClicked, this, &TCyclopediaMapDialogController::onAreaClicked);
    mapItem->setGameSession(session);
    centerToPlayer();
}

TCyclopediaDialogContext TCyclopediaMapDialogController::captureContext() const
{
    if (!mapItem)
        return TMapInfoCyclopediaContext();
    const auto& camera = *mapItem->getCamera()->getCamera();
    return TMapInfoCyclopediaContext{camera.getTopLeftSubfieldCoordinate(), camera.getScaleFactor()};
}

void TCyclopediaMapDialogController::restoreContext(const TCyclopediaDialogContext& CyclopediaContext)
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

void TCyclopediaMapDialogController::showEntry(const payload::TCyclopediaPage& page)
{
    setScaleFactor(page.mapScaleFactor);
    if (!(page.coordinate == TWorldMapCoordinate()))
        centerAt(page.coordinate);
}

/// Around the middle of the view.
void TCyclopediaMapDialogController::setScaleFactor(float scaleFactor)
{
    if (!mapItem || std::isnan(scaleFactor))
        return;
    emit requestSetScaleFactor(scaleFactor);
    renderer::TWorldMapCamera& camera = *mapItem->getCamera()->getCamera();
    camera.setReferencePoint({camera.getItemSize().width() / 2, camera.getItemSize().height() / 2});
    camera.setScaleFactor(scaleFactor);
}

void TCyclopediaMapDialogController::centerAt(const TWorldMapCoordinate& field)
{
    if (mapItem)
        mapItem->getCamera()->getCamera()->centerOnSubfieldCoordinate(TWorldMapSubfieldCoordinate(field));
}

void TCyclopediaMapDialogController::centerToPlayer()
{
    if (const auto player = session ? session->getPlayerCreature().lock() : nullptr)
        centerAt(player->getPosition());
}

// What is chosen

void TCyclopediaMapDialogController::restoreSelection()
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

void TCyclopediaMapDialogController::onAreaClicked(const cyclopedia::TAreaData& area)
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

void TCyclopediaMapDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    const auto redraw = [this] {
        if (mapItem)
            mapItem->onRenderInfosChanged();
    };
    act(action, this, on(EGameActionType::RemoveSpriteIdentifierFromCache, redraw),
        on(EGameActionType::CyclopediaMapSelectionItem, &TCyclopediaMapDialogController::selectMapItem));
}

void TCyclopediaMapDialogController::selectMapItem(const TGenericWorldMapAreaData& item)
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
                payload::TCyclopediaPage{.page = ECyclopediaPage::Houses, .houseId = int(id)}));
        });
    }
}

void TCyclopediaMapDialogController::refreshSelection()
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
        replaceSelectedItem(nullptr);
    }
    highlightSelection();
}

/// An object of the same kind goes on with the new data, so that the page keeps what the player has scrolled and typed.
template <typename TInfo, typename TData>
void TCyclopediaMapDialogController::showSelection(const TData& data)
{
    if (selectedItem && selectedItem->metaObject() == &TInfo::staticMetaObject) {
        static_cast<TInfo*>(selectedItem.get())->update(data);
        return;
    }
    auto info = std::make_unique<TInfo>();
    info->update(data);
    replaceSelectedItem(std::move(info));
}

void TCyclopediaMapDialogController::replaceSelectedItem(std::unique_ptr<ICyclopediaMapSelectionInfo> item)
{
    if (!item && !selectedItem)
        return;
    selectedItem.swap(item);
    emit selectedItemChanged();
    releaseLater(std::move(item));
}

void TCyclopediaMapDialogController::highlightSelection()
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

void TCyclopediaMapDialogController::onCreatureClicked(int RaceIDRaw)
{
    emit publishGameAction(makeGameAction<TGameActionOpenCyclopedia>(
        payload::TCyclopediaPage{.page = ECyclopediaPage::Bestiary, .raceId = quint16(RaceIDRaw)}));
}

// Exploring and giving

QString TCyclopediaMapDialogController::questionToExplore(quint16 subAreaId) const
{
    const TCyclopediaMapStaticDataStorage& staticData = *map->getStaticMapData();
    const quint16 explored = map->getViewpointSubArea();
    const QString name = staticData.getSubAreaName(subAreaId);
    if (explored == 0 || map->isCompletelyExplored(explored))
        return qtTrId("cyclopediamap_confirm_generate_viewpoints").arg(name);
    if (explored == subAreaId)
        return qtTrId("cyclopediamap_confirm_reset_viewpoints").arg(name);
    return qtTrId("cyclopediamap_confirm_reset_viewpoints_other").arg(name, staticData.getSubAreaName(explored));
}

void TCyclopediaMapDialogController::startExploring(int SubAreaID)
{
    if (!map || !map->getStaticMapData())
        return;
    question.ask(
        [this, SubAreaID] {
            return TQuestionText{qtTrId("cyclopediamap_confirm_reset_viewpoints_caption"),
                                 questionToExplore(quint16(SubAreaID))};
        },
        [this, SubAreaID] {
            session->getCyclopediaProtocolMessageHandler()->requestExploreSubArea(quint16(SubAreaID));
        });
}

void TCyclopediaMapDialogController::requestResetViewpoints()
{
    if (map)
        startExploring(map->getViewpointSubArea());
}

void TCyclopediaMapDialogController::donateMoneyForArea(int AreaID, int Value)
{
    if (!map || !map->getStaticMapData())
        return;
    question.ask(
        [this, AreaID, Value] {
            return TQuestionText{qtTrId("cyclopediamap_confirm_donate_caption"),
                                 qtTrId("cyclopediamap_confirm_donate_area")
                                     .arg(map->getStaticMapData()->getAreaName(quint16(AreaID)),
                                          shared::formatNumberWithSeparators(Value))};
        },
        [this, AreaID, Value] {
            session->getCyclopediaProtocolMessageHandler()->requestAreaDonation(quint16(AreaID), quint64(Value));
        });
}

}
