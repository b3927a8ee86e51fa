#include "gamewindow/cyclopediamap/minimaprenderinfostorage.h"

#include "cyclopedia/cyclopediamapstorage.h"
#include "gamewindow/cyclopediamap/areaoutline.h"
#include "minimap/minimapmarkerstorage.h"
#include "renderer/projection.h"
#include "worldmap/protocolareas.h"

namespace velmo::minimap {

using namespace worldmap;
using cyclopedia::EMapAreaState;
using cyclopedia::EMapTileKind;
using cyclopedia::TCyclopediaMapStorage;
using sprites::EResourceSprite;

namespace {

// Of the names on the map
const QColor ClickedColor("#ffd015");
const QColor CompletedColor("#66ff5e");
const QColor BegunColor("#cc3391");
const QColor KnownColor("#ffffff");
const QColor UnknownColor("#8f8f8f");

}

TMinimapRenderInfoStorage::TMinimapRenderInfoStorage()
{
    connect(camera.get(), &renderer::TWorldMapCamera::cameraViewportChanged, this,
            &TMinimapRenderInfoStorage::onCameraViewportChanged);
}

void TMinimapRenderInfoStorage::setStaticMapData(std::shared_ptr<cyclopedia::TCyclopediaMapStaticDataStorage> storage)
{
    staticDataConnections.disconnectAll();
    staticData = std::move(storage);
    staticDataConnections.follow(staticData, &cyclopedia::TCyclopediaMapStaticDataStorage::minimapMarkersChanged, this,
                                 &TMinimapRenderInfoStorage::onMarksChanged);
    onCameraViewportChanged();
}

void TMinimapRenderInfoStorage::setCyclopediaMapStorage(std::shared_ptr<TCyclopediaMapStorage> storage)
{
    mapStorageConnections.disconnectAll();
    mapStorage = std::move(storage);
    using T = TCyclopediaMapStorage;
    for (const auto changed :
         {&T::passagesChanged, &T::viewpointsChanged, &T::activeRaidsChanged, &T::imminentRaidsChanged,
          &T::playerPositionChanged, &T::clickedAreaChanged, &T::areaAndSubAreaDataChanged, &T::areaDonationsChanged})
        mapStorageConnections.follow(mapStorage, changed, this, &TMinimapRenderInfoStorage::onMarksChanged);
    onMarksChanged();
}

void TMinimapRenderInfoStorage::setShownMarks(const TShownMarks& marks)
{
    if (marks == shownMarks)
        return;
    shownMarks = marks;
    onMarksChanged();
}

void TMinimapRenderInfoStorage::setTileType(EMapTileKind type)
{
    tileType = type;
    onMarksChanged();
}

void TMinimapRenderInfoStorage::setRenderInfos(std::set<quint16> subAreaIds, const TWorldMapCoordinate& passage)
{
    highlightedSubAreaIds = std::move(subAreaIds);
    selectedPassage = passage;
    highlightedInfos.reset();
    highlightedOutline.reset();
    onMarksChanged();
}

void TMinimapRenderInfoStorage::onMarksChanged()
{
    dynamicInfos.reset();
    emit renderInfosChanged();
}

void TMinimapRenderInfoStorage::onCameraViewportChanged()
{
    highlightedInfos.reset();
    onMarksChanged();
}

TMapItems TMinimapRenderInfoStorage::getMapTileRenderInfos(int floorCount) const
{
    if (!staticData)
        return {};

    const float pixelsForField = camera->getScaleFactor() * renderer::FieldPixels;
    const float scaleFactor = staticData->getMapFileScaleFactor(tileType, pixelsForField);
    TMapItems tiles = staticData->getMapTilesInExtent(tileType, camera->getVisibleCuboid(), floorCount);
    std::erase_if(tiles, [scaleFactor](const TGenericWorldMapAreaData& tile) {
        const auto* const picture = tile.as<TMapTileMapAreaData>();
        return picture && picture->scaleFactor != scaleFactor;
    });
    return tiles;
}

const TMapItems& TMinimapRenderInfoStorage::getDynamicRenderInfos()
{
    if (dynamicInfos)
        return *dynamicInfos;

    const TWorldMapCuboid visible = camera->getVisibleCuboid();
    TMapItems& marks = dynamicInfos.emplace();
    const auto collect = [&](TMapItems found) {
        for (TGenericWorldMapAreaData& mark : found)
            if (isShown(mark) && isOnShownFloor(mark))
                marks.push_back(std::move(mark));
    };
    if (staticData)
        collect(staticData->getMarkersInExtent(visible));
    if (mapStorage) {
        TMapItems passages = mapStorage->getPassagesInExtent(visible);
        for (TGenericWorldMapAreaData& passage : passages) {
            auto& data = std::get<TPassageMapAreaData>(passage.item);
            data.isSelected = data.coordinate == selectedPassage;
        }
        collect(std::move(passages));
        collect(mapStorage->getViewpointsInExtent(visible));
        collect(mapStorage->getActiveRaidsInExtent(visible));
        collect({mapStorage->getPlayerPositionItem()});
    }
    return marks;
}

bool TMinimapRenderInfoStorage::isShown(const TGenericWorldMapAreaData& mark) const
{
    if (const auto* const npc = mark.as<TNPCMarkerWorldMapAreaData>()) {
        const auto progress = mapStorage ? mapStorage->findAreaProgress(npc->areaId) : std::nullopt;
        return shownMarks.npcs && progress && progress->state != EMapAreaState::Locked;
    }
    if (const auto* const marker = mark.as<TMinimapMarkerWorldMapAreaData>())
        return shownMarks.minimapMarkers.contains(marker->symbol);
    if (const auto* const viewpoint = mark.as<TViewpointMapAreaData>())
        return viewpoint->isFound;
    if (mark.as<TPassageMapAreaData>())
        return shownMarks.passages;
    if (mark.as<THouseMarkerWorldMapAreaData>())
        return shownMarks.houses;
    return true;
}

bool TMinimapRenderInfoStorage::isOnShownFloor(const TGenericWorldMapAreaData& mark) const
{
    const int floor = camera->getTopLeftSubfieldCoordinate().z;
    const int markFloor = mark.area.highestTopLeftCoordinate.z;
    // A player above ground is shown on every floor there.
    return markFloor == floor || std::max(markFloor, floor) <= GroundFloor;
}

TMapItems TMinimapRenderInfoStorage::getAreaRenderInfos() const
{
    if (!staticData || camera->getVisibleCuboid().highestTopLeftCoordinate.z > GroundFloor)
        return {};

    TMapItems names = staticData->getAreaLabelsInExtent(camera->getSurfaceCuboid());
    if (mapStorage) {
        for (TGenericWorldMapAreaData& name : names) {
            if (auto* const area = std::get_if<TAreaWorldMapAreaData>(&name.item))
                area->look = lookOfArea(area->areaId);
            else if (auto* const subArea = std::get_if<TSubAreaWorldMapAreaData>(&name.item))
                subArea->look = lookOfSubArea(subArea->subAreaId);
        }
    }
    return names;
}

TAreaCaptionLook TMinimapRenderInfoStorage::lookOfArea(quint16 areaId) const
{
    const auto progress = mapStorage->findAreaProgress(areaId);
    const float explored = progress ? progress->exploredFraction : 0;
    const QColor color = areaId == mapStorage->getClickedArea()                    ? ClickedColor
                         : progress && progress->state == EMapAreaState::Completed ? CompletedColor
                         : explored > 1                                            ? UnknownColor
                         : explored > 0                                            ? BegunColor
                                                                                   : KnownColor;
    return {mapStorage->getImminentRaidLevelOfArea(areaId), color, mapStorage->getAreaDonation(areaId).isActive};
}

TAreaCaptionLook TMinimapRenderInfoStorage::lookOfSubArea(quint16 subAreaId) const
{
    const QColor color = subAreaId == mapStorage->getClickedArea()        ? ClickedColor
                         : mapStorage->isCompletelyExplored(subAreaId)    ? CompletedColor
                         : subAreaId == mapStorage->getViewpointSubArea() ? BegunColor
                         : mapStorage->isUnlockable(subAreaId)            ? KnownColor
                                                                          : UnknownColor;
    const auto& subAreas = staticData->getSubAreas();
    const auto subArea = subAreas.find(subAreaId);
    const quint16 areaId = subArea == subAreas.end() ? 0 : subArea->second.areaId;
    return {mapStorage->getImminentRaidLevelOfSubArea(subAreaId), color, mapStorage->getAreaDonation(areaId).isActive};
}

const TMapItems& TMinimapRenderInfoStorage::getHighlightedSubAreaRenderInfos()
{
    if (highlightedInfos)
        return *highlightedInfos;

    TMapItems& subAreas = highlightedInfos.emplace();
    if (staticData && !highlightedSubAreaIds.empty() &&
        camera->getVisibleCuboid().highestTopLeftCoordinate.z <= GroundFloor) {
        subAreas = staticData->getSubAreasInExtent(camera->getSurfaceCuboid());
        std::erase_if(subAreas, [this](const TGenericWorldMapAreaData& subArea) {
            return !highlightedSubAreaIds.contains(subArea.as<TSubAreaWorldMapAreaData>()->subAreaId);
        });
    }
    return subAreas;
}

const std::vector<QLine>& TMinimapRenderInfoStorage::getHighlightedOutline()
{
    if (highlightedOutline)
        return *highlightedOutline;

    std::vector<TFieldMask> masks;
    if (staticData) {
        for (const auto& [id, subArea] : staticData->getSubAreas()) {
            const QPoint corner = renderer::toWorldPixel(subArea.area.highestTopLeftCoordinate) / renderer::FieldPixels;
            if (highlightedSubAreaIds.contains(id))
                masks.push_back({corner, subArea.mask});
        }
    }
    std::vector<QLine>& lines = highlightedOutline.emplace(findOutline(masks));
    for (QLine& line : lines)
        line = QLine(line.p1() * renderer::FieldPixels, line.p2() * renderer::FieldPixels);
    return lines;
}

TMapItems TMinimapRenderInfoStorage::getRenderInfosAtCoordinate(const TWorldMapCoordinate& field)
{
    TMapItems found;
    const QRect place = camera->mapCuboidToRect(TWorldMapCuboid(field));
    const TMapItems& marks = getDynamicRenderInfos();
    std::copy_if(marks.rbegin(), marks.rend(), std::back_inserter(found),
                 [&](const TGenericWorldMapAreaData& mark) { return iconRect(mark).intersects(place); });
    if (staticData) {
        for (TGenericWorldMapAreaData& subArea : staticData->getSubAreasInExtent(TWorldMapCuboid(field)))
            if (staticData->isCoordinateInSubArea(subArea.as<TSubAreaWorldMapAreaData>()->subAreaId, field))
                found.push_back(std::move(subArea));
    }
    return found;
}

QRect TMinimapRenderInfoStorage::iconRect(const TGenericWorldMapAreaData& mark) const
{
    const auto icon = iconOf(mark);
    return icon && resourceSprites ? resourceSprites->getSpriteRectCenteredAt(icon->sprite, iconCenter(*camera, mark))
                                   : QRect();
}

std::optional<TMapIcon> iconOf(const TGenericWorldMapAreaData& mark)
{
    using enum EResourceSprite;
    if (mark.as<TNPCMarkerWorldMapAreaData>())
        return TMapIcon{Npc};
    if (const auto* const marker = mark.as<TMinimapMarkerWorldMapAreaData>())
        return marker->symbol < minimap::TMinimapMarker::SymbolCount
                   ? std::optional(TMapIcon{MinimapMarkers, marker->symbol})
                   : std::nullopt;
    if (const auto* const passage = mark.as<TPassageMapAreaData>())
        return TMapIcon{passage->isSelected ? PassageSelected : PassageIdle};
    if (mark.as<TViewpointMapAreaData>())
        return TMapIcon{PointOfInterest};
    if (mark.as<TActiveRaidMapAreaData>())
        return TMapIcon{Raid};
    if (mark.as<TPlayerPositionMapAreaData>())
        return TMapIcon{Player};
    if (const auto* const house = mark.as<THouseMarkerWorldMapAreaData>())
        return TMapIcon{HouseStatus, int(house->kind)};
    return std::nullopt;
}

QPointF iconCenter(const renderer::TWorldMapCamera& camera, const TGenericWorldMapAreaData& mark)
{
    const QPoint middle(renderer::FieldPixels / 2, renderer::FieldPixels / 2);
    return camera.mapToItem(renderer::toWorldPixel(mark.area.getCenter()) + middle);
}

}
