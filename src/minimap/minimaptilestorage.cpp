#include "minimap/minimaptilestorage.h"

#include "minimap/iminimapfieldsource.h"
#include "minimap/minimapdataofonefield.h"

namespace velmo::minimap {

using worldmap::TWorldMapCoordinate;
using worldmap::TWorldMapExtent;

namespace {
constexpr int TileSize = TMinimapTile::Size;
}

TMinimapTileStorage::TMinimapTileStorage()
{
    qRegisterMetaType<TMinimapTile>();
    asyncEmitTileChangedTimer.setSingleShot(true);
    connect(&asyncEmitTileChangedTimer, &QTimer::timeout, this,
            &TMinimapTileStorage::onAsyncEmitTileChangedTimerTimeout);
}

void TMinimapTileStorage::setCurrentFloor(int floor)
{
    if (std::exchange(currentFloor, floor) == floor || !worldMap)
        return;
    for (const auto& [field, data] : worldMap->getMinimapDataOfFloor(floor))
        setFieldData(field, data.color, data.waypointCost, data.impassable, data.obstacle);
}

void TMinimapTileStorage::markFieldsMissingFromWorldMap()
{
    const QRect fields = fieldsInSight();
    for (int x = fields.left(); x <= fields.right(); ++x) {
        for (int y = fields.top(); y <= fields.bottom(); ++y) {
            if (const TWorldMapCoordinate field(x, y, currentFloor); !worldMap->hasField(field))
                setFieldData(field, Qt::black, TWaypointCostMap::NotWalkable, true, false);
        }
    }
}

void TMinimapTileStorage::updateFieldIfOnCurrentFloor(const TWorldMapCoordinate& field)
{
    if (field.z == currentFloor)
        updateField(field);
}

void TMinimapTileStorage::updateField(const TWorldMapCoordinate& field)
{
    if (!worldMap)
        return;
    const TMinimapDataOfOneField data = worldMap->getMinimapDataOfField(field);
    setFieldData(field, data.color, data.waypointCost, data.impassable, data.obstacle);
}

void TMinimapTileStorage::setFieldData(const TWorldMapCoordinate& field, const QColor& color, quint8 cost,
                                       bool impassable, bool obstacle)
{
    // At the rim of the world the server's view reaches beyond it.
    if (field.x < 0 || field.y < 0)
        return;

    const TMinimapTileID id = minimapTileIdForField(field);
    ensureTile(id)->setColorAndWaypointCost(field, color, cost, impassable);
    if (obstacle)
        obstacleFields.insert(field);
    else
        obstacleFields.erase(field);
    waypointCostTiles.setWaypointCostInTiles(field, impassable ? TWaypointCostMap::NotWalkable : cost);
    markTileChanged(id);
}

void TMinimapTileStorage::pruneObstacleFields()
{
    if (worldMap)
        std::erase_if(obstacleFields, [&](const auto& field) { return !worldMap->getStoredVolume().contains(field); });
}

std::shared_ptr<TMinimapTile> TMinimapTileStorage::findTile(const TMinimapTileID& id) const
{
    const auto found = tiles.find(id);
    return found == tiles.end() ? nullptr : found->second;
}

const std::shared_ptr<TMinimapTile>& TMinimapTileStorage::ensureTile(const TMinimapTileID& id)
{
    std::shared_ptr<TMinimapTile>& tile = tiles[id];
    if (!tile) {
        tile = makeMinimapTile(id);
        emit startLoadingMinimapTileFromDisk(id);
    }
    return tile;
}

void TMinimapTileStorage::loadTilesForArea(const TWorldMapCoordinate& origin, const TWorldMapExtent& extent)
{
    constexpr int Margin = 128;

    unloadTilesOutside(origin.translatedBy({-Margin, -Margin, 0}),
                       {extent.x + 2 * Margin, extent.y + 2 * Margin, extent.z});
    ensureTiles({origin.x, origin.y, extent.x, extent.y}, origin.z);
}

/// Path finding needs the costs around the player, also while the minimap is scrolled far away.
void TMinimapTileStorage::unloadTilesOutside(const TWorldMapCoordinate& origin, const TWorldMapExtent& extent)
{
    const QRect area(origin.x, origin.y, extent.x, extent.y);
    const QRect inSight = fieldsInSight();
    unloadTiles([&](const TMinimapTileID& id) {
        const QRect square(id.x, id.y, TileSize, TileSize);
        if (id.z == currentFloor)
            return square.intersects(area) || square.intersects(inSight);
        return id.z == origin.z && square.intersects(area);
    });
}

void TMinimapTileStorage::setIsOfRecording(bool value)
{
    if (value == isOfRecording)
        return;
    if (value) {
        saveAllTilesToDisk();
    } else {
        tiles.clear();
        waypointCostTiles = {};
        obstacleFields.clear();
        emit tilesDropped();
    }
    isOfRecording = value;
}

void TMinimapTileStorage::reloadTilesInArea(const TWorldMapCoordinate& topLeft, const TWorldMapCoordinate& bottomRight)
{
    changedTileIds.clear();
    tiles.clear();
    emit tilesDropped();
    ensureTiles({QPoint(topLeft.x, topLeft.y), QPoint(bottomRight.x + TileSize, bottomRight.y + TileSize)}, topLeft.z);
}

void TMinimapTileStorage::loadingMinimapTileSucceeded(const TMinimapTile& MinimapTileFromDisk)
{
    const auto tile = findTile(MinimapTileFromDisk.getTileID());
    if (!tile)
        return;
    tile->mergeFrom(MinimapTileFromDisk);
    waypointCostTiles.storeWaypointCostTile(tile->getTileID(), tile->getWaypointCostImage());
    markTileChanged(tile->getTileID());
}

void TMinimapTileStorage::loadingMinimapTileFailed(const TMinimapTileID& MinimapTileID)
{
    if (const auto tile = findTile(MinimapTileID))
        tile->setLoaded();
}

void TMinimapTileStorage::saveAllTilesToDisk()
{
    unloadTiles([](const TMinimapTileID&) { return false; });
}

void TMinimapTileStorage::saveChangedTiles()
{
    if (isOfRecording)
        return;
    for (const auto& [id, tile] : tiles) {
        if (!tile->isLoaded() || !tile->isUnsaved())
            continue;
        emit startSavingMinimapTileToDisk(std::make_shared<TMinimapTile>(*tile));
        tile->setSaved();
    }
}

QRect TMinimapTileStorage::fieldsInSight() const
{
    if (!worldMap)
        return {};
    const worldmap::TWorldMapCuboid& volume = worldMap->getStoredVolume();
    const TWorldMapCoordinate& corner = volume.highestTopLeftCoordinate;
    const int layer = currentFloor - corner.z;
    if (layer < 0 || layer >= volume.extent.z)
        return {};
    return {corner.x - layer, corner.y - layer, volume.extent.x, volume.extent.y};
}

void TMinimapTileStorage::ensureTiles(const QRect& fields, int floor)
{
    const TMinimapTileID first = minimapTileIdForField({std::max(0, fields.left()), std::max(0, fields.top()), floor});
    for (int y = first.y; y <= fields.bottom(); y += TileSize) {
        for (int x = first.x; x <= fields.right(); x += TileSize)
            ensureTile({x, y, floor});
    }
}

void TMinimapTileStorage::unloadTiles(const std::function<bool(const TMinimapTileID&)>& stays)
{
    std::vector<TMinimapTileID> leaving;
    for (const auto& [id, tile] : tiles) {
        if (tile->isLoaded() && !stays(id))
            leaving.push_back(id);
    }
    waypointCostTiles.removeWaypointCostTiles(leaving);
    for (const TMinimapTileID& id : leaving) {
        const auto tile = tiles.extract(id);
        if (!isOfRecording)
            emit startSavingMinimapTileToDisk(tile.mapped());
    }
}

void TMinimapTileStorage::markTileChanged(const TMinimapTileID& id)
{
    changedTileIds.insert(id);
    if (!asyncEmitTileChangedTimer.isActive())
        asyncEmitTileChangedTimer.start(0);
}

void TMinimapTileStorage::onAsyncEmitTileChangedTimerTimeout()
{
    // A receiver may load and unload tiles.
    for (const TMinimapTileID& id : std::exchange(changedTileIds, {})) {
        if (const auto tile = findTile(id))
            emit minimapTileChanged(tile);
    }
}

}
