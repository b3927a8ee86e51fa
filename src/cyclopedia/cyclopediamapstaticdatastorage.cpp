#include "cyclopedia/cyclopediamapstaticdatastorage.h"

#include "cyclopedia/housesstorage.h"
#include "cyclopedia/staticdata.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "minimap/minimapmarkerstorage.h"
#include "minimap/waypointcostmap.h"
#include "sprites/sprite.h"
#include "sprites/spriteidentifier.h"
#include "velmoprotobuf/map.pb.h"
#include "worldmap/protocolareas.h"

#include <QDebug>

namespace velmo::cyclopedia {

using namespace worldmap;
using namespace protobuf::map;

namespace {

constexpr int TileSize = minimap::TWaypointCostMap::TileSize;
/// Against a picture of the world in its full size.
constexpr float OnePixelPerField = 1.0f / SubfieldsPerField;
constexpr TWorldMapCoordinate NoPlace;

TWorldMapCoordinate coordinateOf(const protobuf::shared::Coordinate& message)
{
    return {int(message.x()), int(message.y()), int(message.z())};
}

TWorldMapCoordinate middleOf(const TWorldMapCuboid& area)
{
    const auto& corner = area.highestTopLeftCoordinate;
    return {corner.x + area.extent.x / 2, corner.y + area.extent.y / 2, corner.z};
}

bool isEmpty(const TWorldMapCuboid& area)
{
    return area.extent.x == 0 || area.extent.y == 0;
}

/// The smallest area around both, on the higher floor of the two.
TWorldMapCuboid united(const TWorldMapCuboid& a, const TWorldMapCuboid& b)
{
    if (isEmpty(a))
        return b;
    const auto& first = a.highestTopLeftCoordinate;
    const auto& second = b.highestTopLeftCoordinate;
    const TWorldMapCoordinate corner(std::min(first.x, second.x), std::min(first.y, second.y),
                                     std::min(first.z, second.z));
    return {corner, std::max(a.lowestBottomRightCoordinate.x, b.lowestBottomRightCoordinate.x) - corner.x,
            std::max(a.lowestBottomRightCoordinate.y, b.lowestBottomRightCoordinate.y) - corner.y};
}

/// Whatever overlaps or touches an area on its floor, as the indexes see it.
struct TSurroundings {
    const TWorldMapCuboid& area;

    bool isCoordinateVisible(const TWorldMapCoordinate& field) const
    {
        const auto& corner = area.highestTopLeftCoordinate;
        return field.z == corner.z && field.x + 1 >= corner.x && field.x <= corner.x + area.extent.x &&
               field.y + 1 >= corner.y && field.y <= corner.y + area.extent.y;
    }
};

template <typename TRecords>
auto* findRecord(TRecords& records, quint16 id)
{
    const auto found = records.find(id);
    return found == records.end() ? nullptr : &found->second;
}

}

TCyclopediaMapStaticDataStorage::TCyclopediaMapStaticDataStorage(
    std::shared_ptr<minimap::TMinimapMarkerStorage> minimapMarkers)
    : minimapMarkers(std::move(minimapMarkers))
{
    connect(this->minimapMarkers.get(), &minimap::TMinimapMarkerStorage::markersChanged, this,
            &TCyclopediaMapStaticDataStorage::minimapMarkersChanged);
}

// Loading

void TCyclopediaMapStaticDataStorage::loadMapData(const QByteArray& file)
{
    Map map;
    if (!map.ParseFromArray(file.constData(), file.size()))
        qWarning() << "The map file of the encyclopedia is damaged.";

    const TWorldMapCoordinate corner = coordinateOf(map.top_left_tile_coordinate());
    const TWorldMapCoordinate end = coordinateOf(map.bottom_right_tile_coordinate());
    world = {corner, end.x - corner.x, end.y - corner.y};

    for (const Npc& npc : map.npcs())
        npcs.emplace_back(coordinateOf(npc.tile_coordinate()),
                          TNPCMarkerWorldMapAreaData{QString::fromStdString(npc.name()), 0, quint16(npc.subarea_id())});
    for (const Area& record : map.areas()) {
        const auto name = QString::fromStdString(record.name());
        const auto alias = QString::fromStdString(record.alias());
        const TWorldMapCoordinate label = coordinateOf(record.label_coordinate());
        const quint16 id = quint16(record.area_id());
        if (record.area_type() == AREA_TYPE_AREA)
            areas.try_emplace(id, TMapAreaInformation{name,
                                                      alias,
                                                      {record.subarea_ids().begin(), record.subarea_ids().end()},
                                                      {},
                                                      label,
                                                      record.reject_donations()});
        else if (record.area_type() == AREA_TYPE_SUBAREA)
            subAreas.try_emplace(id, TMapSubAreaInformation{.name = name, .alias = alias, .label = label});
    }
    for (const MapFile& picture : map.resource_files())
        addPicture(picture);

    placeAreas();
    placeLabels();
    addLocalMinimapTiles();
    buildNpcMarkers();
    requestMasks();
}

void TCyclopediaMapStaticDataStorage::addPicture(const MapFile& picture)
{
    const TWorldMapCuboid area(coordinateOf(picture.top_left_coordinate()), int(picture.fields_width()),
                               int(picture.fields_height()));
    const auto name = QString::fromStdString(picture.file_name());
    if (picture.file_type() == MAP_FILE_TYPE_SUBAREA) {
        auto* const subArea = findRecord(subAreas, quint16(picture.area_id()));
        if (!subArea)
            return;
        subArea->area = area;
        subArea->maskFile = name;
        subArea->maskSize = {area.extent.x, area.extent.y};
        emit newAssetDataToLoad(name, true);
        return;
    }

    auto& kind =
        tiles[picture.file_type() == MAP_FILE_TYPE_SATELLITE ? EMapTileKind::Satellite : EMapTileKind::Minimap];
    const auto scaleFactor = float(picture.scale_factor());
    kind.scaleFactors.insert(scaleFactor);
    kind.index.insert({area, TMapTileMapAreaData{name, scaleFactor}});
    emit newAssetDataToLoad(name, false);
}

/// An area without a label of its own spreads over its sub-areas.
void TCyclopediaMapStaticDataStorage::placeAreas()
{
    for (auto& [id, area] : areas) {
        for (const quint16 subAreaId : area.subAreaIds) {
            auto* const subArea = findRecord(subAreas, subAreaId);
            if (!subArea)
                continue;
            subArea->areaId = id;
            if (area.label == NoPlace && !isEmpty(subArea->area))
                area.area = united(area.area, subArea->area);
        }
        if (area.label == NoPlace)
            area.label = middleOf(area.area);
    }
    for (auto& [id, subArea] : subAreas)
        if (subArea.label == NoPlace)
            subArea.label = middleOf(subArea.area);
}

void TCyclopediaMapStaticDataStorage::placeLabels()
{
    areaLabels.clear();
    subAreaPlaces.clear();
    for (const auto& [id, area] : areas) {
        const TAreaWorldMapAreaData item{id, area.name};
        areaLabels.insert({area.area, item});
        areaLabels.insert({TWorldMapCuboid(area.label), item});
    }
    for (const auto& [id, subArea] : subAreas) {
        const TSubAreaWorldMapAreaData item{id, subArea.name, subArea.maskFile, subArea.maskSize};
        subAreaPlaces.insert({subArea.area, item});
        areaLabels.insert({TWorldMapCuboid(subArea.label), item});
    }
}

void TCyclopediaMapStaticDataStorage::addLocalMinimapTiles()
{
    auto& local = tiles[EMapTileKind::LocalMinimap];
    local.index.clear();
    const auto& corner = world.highestTopLeftCoordinate;
    const auto& end = world.lowestBottomRightCoordinate;
    for (int x = corner.x / TileSize * TileSize; x < end.x; x += TileSize)
        for (int y = corner.y / TileSize * TileSize; y < end.y; y += TileSize)
            for (int floor = HighestFloor; floor <= DeepestFloor; ++floor) {
                const TWorldMapCoordinate tile(x, y, floor);
                local.index.insert({{tile, TileSize, TileSize}, TMinimapTileMapAreaData{tile}});
            }
}

void TCyclopediaMapStaticDataStorage::buildNpcMarkers()
{
    npcMarkers.clear();
    for (auto& [field, npc] : npcs) {
        const auto* const subArea = findRecord(subAreas, npc.subAreaId);
        npc.areaId = subArea ? subArea->areaId : 0;
        npcMarkers.insert({TWorldMapCuboid(field), npc});
    }
}

// The masks of the sub-areas

void TCyclopediaMapStaticDataStorage::onGameClientMainWindowInitialized()
{
    canDecodePictures = true;
    requestMasks();
}

/// The window and the map file come in any order.
void TCyclopediaMapStaticDataStorage::requestMasks()
{
    if (!canDecodePictures)
        return;
    for (const auto& [id, subArea] : subAreas) {
        if (!subArea.maskFile.isEmpty() && requestedMasks.insert(subArea.maskFile).second)
            emit publishGameAction(input::makeGameAction<input::TGameActionResolveSprite>(
                std::make_unique<sprites::TAssetSpritesheetIdentifier>(subArea.maskFile, OnePixelPerField)));
    }
}

void TCyclopediaMapStaticDataStorage::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(pGameAction, this, [this](const input::TGameActionSpriteResolved& resolved) {
        const auto* const file = dynamic_cast<const sprites::TAssetSpritesheetIdentifier*>(resolved.identifier.get());
        if (!file)
            return;
        for (auto& [id, subArea] : subAreas) {
            if (subArea.maskFile == file->getName()) {
                subArea.mask = resolved.sprite->image().convertToFormat(QImage::Format_Alpha8);
                return;
            }
        }
    });
}

bool TCyclopediaMapStaticDataStorage::isCoordinateInSubArea(quint16 subAreaId, const TWorldMapCoordinate& field) const
{
    const auto* const subArea = findRecord(subAreas, subAreaId);
    if (!subArea || field.z != subArea->area.highestTopLeftCoordinate.z)
        return false;
    const auto& corner = subArea->area.highestTopLeftCoordinate;
    const QPoint pixel(field.x - corner.x, field.y - corner.y);
    return subArea->mask.valid(pixel) && qAlpha(subArea->mask.pixel(pixel)) != 0;
}

// Markers

void TCyclopediaMapStaticDataStorage::updateHouseMarkers(std::shared_ptr<THousesStorage> newHouses)
{
    houses = std::move(newHouses);
    rebuildHouseMarkers();
}

void TCyclopediaMapStaticDataStorage::rebuildHouseMarkers()
{
    houseMarkers.clear();
    if (houses) {
        for (const THouseInformation& house : houses->getHouseInformationList())
            addHouseMarkers(house.staticPart, houses->getHouseMarkerKind(house.staticPart.houseId));
    }
    emit minimapMarkersChanged();
}

/// One for each floor, all at the same place of the drawn map.
void TCyclopediaMapStaticDataStorage::addHouseMarkers(const TStaticHouseInformation& house, EHouseMarkerKind kind)
{
    const TWorldMapCoordinate& place = house.position;
    const TWorldMapCuboid area = findStaticHouseMapArea(house.houseId).area;
    for (int floor = area.highestTopLeftCoordinate.z; floor < area.lowestBottomRightCoordinate.z; ++floor) {
        const int shift = place.z - floor;
        houseMarkers.insert({TWorldMapCuboid(TWorldMapCoordinate(place.x + shift, place.y + shift, floor)),
                             THouseMarkerWorldMapAreaData{house.houseId, kind}});
    }
}

// What is asked of it

TMapItems TCyclopediaMapStaticDataStorage::getMarkersInExtent(const TWorldMapCuboid& area) const
{
    TMapItems found = npcMarkers.query(area);
    for (const auto& marker : minimapMarkers->getMarkersInArea(TSurroundings{area}))
        found.push_back(
            {TWorldMapCuboid(marker->coordinate), TMinimapMarkerWorldMapAreaData{marker->symbol, marker->description}});
    std::ranges::move(houseMarkers.query(area), std::back_inserter(found));
    return found;
}

TMapItems TCyclopediaMapStaticDataStorage::getSubAreasInExtent(const TWorldMapCuboid& area) const
{
    return subAreaPlaces.query(area);
}

TMapItems TCyclopediaMapStaticDataStorage::getAreaLabelsInExtent(const TWorldMapCuboid& area) const
{
    return areaLabels.query(area);
}

TMapItems TCyclopediaMapStaticDataStorage::getMapTilesInExtent(EMapTileKind kind, const TWorldMapCuboid& area,
                                                               int floorCount) const
{
    const auto found = tiles.find(kind);
    return found == tiles.end() ? TMapItems() : found->second.index.query(area, floorCount);
}

std::shared_ptr<const minimap::TMinimapMarker>
TCyclopediaMapStaticDataStorage::findMinimapMarker(const TWorldMapCoordinate& field) const
{
    return minimapMarkers->getMarker(field);
}

float TCyclopediaMapStaticDataStorage::getMapFileScaleFactor(EMapTileKind kind, float wanted) const
{
    const auto found = tiles.find(kind);
    if (found == tiles.end() || found->second.scaleFactors.empty())
        return 1;
    const std::set<float>& factors = found->second.scaleFactors;
    const auto finer = factors.upper_bound(wanted);
    return finer == factors.begin() ? *finer : *std::prev(finer);
}

std::set<quint16> TCyclopediaMapStaticDataStorage::getAreaIds() const
{
    std::set<quint16> ids;
    for (const auto& [id, area] : areas)
        ids.insert(id);
    return ids;
}

QString TCyclopediaMapStaticDataStorage::getAreaName(quint16 areaId) const
{
    const auto* const area = findRecord(areas, areaId);
    return area ? area->name : QString();
}

QString TCyclopediaMapStaticDataStorage::getSubAreaName(quint16 subAreaId) const
{
    const auto* const subArea = findRecord(subAreas, subAreaId);
    return subArea ? subArea->name : QString();
}

std::set<quint16> TCyclopediaMapStaticDataStorage::getSubAreaIdsOfArea(quint16 areaId) const
{
    const auto* const area = findRecord(areas, areaId);
    return area ? area->subAreaIds : std::set<quint16>();
}

}
