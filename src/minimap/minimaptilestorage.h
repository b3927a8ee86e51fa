#pragma once

#include "minimap/iwaypointcostprovider.h"
#include "minimap/minimaptile.h"

#include <map>
#include <QTimer>

namespace velmo::minimap {

class IMinimapFieldSource;

/// The tiles around the player and around what the minimap shows; one for the client's whole life. What the server
/// tells of fields is written into them, and path finding reads their costs. A tile is made when it is first needed and
/// asks for its file, which fills its gaps; it is never saved before it has heard from that.
class TMinimapTileStorage : public QObject, public IWaypointCostProvider {
    Q_OBJECT

public:
    using TTiles = std::map<TMinimapTileID, std::shared_ptr<TMinimapTile>>;

    TMinimapTileStorage();

    // Following the world. Without a world map only setFieldData writes.
    void setWorldMapStorage(std::shared_ptr<const IMinimapFieldSource> storage) { worldMap = std::move(storage); }
    int getCurrentFloor() const { return currentFloor; }
    /// Takes over all that the world map has of a new floor.
    void setCurrentFloor(int floor);
    /// Where the player sees nothing on the current floor, there is no way.
    void markFieldsMissingFromWorldMap();
    void updateFieldIfOnCurrentFloor(const worldmap::TWorldMapCoordinate& field);
    void updateField(const worldmap::TWorldMapCoordinate& field);
    void setFieldData(const worldmap::TWorldMapCoordinate& field, const QColor& color, quint8 cost, bool impassable,
                      bool obstacle);

    const TWaypointCostMap& getWaypointCostTiles() const override { return waypointCostTiles; }
    const std::set<worldmap::TWorldMapCoordinate>& getObstacleFields() const override { return obstacleFields; }
    void pruneObstacleFields() override;

    // Which tiles are in memory
    const TTiles& getTiles() const { return tiles; }
    /// Null when it isn't.
    std::shared_ptr<TMinimapTile> findTile(const TMinimapTileID& id) const;
    const std::shared_ptr<TMinimapTile>& ensureTile(const TMinimapTileID& id);
    /// Also calls unloadTilesOutside, for the area and some room around it.
    void loadTilesForArea(const worldmap::TWorldMapCoordinate& origin, const worldmap::TWorldMapExtent& extent);
    /// Keeps the area on its own floor and the current one, and what the player can see of the current one.
    void unloadTilesOutside(const worldmap::TWorldMapCoordinate& origin, const worldmap::TWorldMapExtent& extent);
    /// While a recording plays the map takes in what is seen, but saves none of it, and forgets it in the end: the
    /// player hasn't explored that.
    void setIsOfRecording(bool value);
    /// For files that were replaced: drops all tiles without saving them.
    void reloadTilesInArea(const worldmap::TWorldMapCoordinate& topLeft,
                           const worldmap::TWorldMapCoordinate& bottomRight);

public slots:
    /// Both ignore a tile that is no longer in memory.
    void loadingMinimapTileSucceeded(const velmo::minimap::TMinimapTile& MinimapTileFromDisk);
    void loadingMinimapTileFailed(const velmo::worldmap::TWorldMapCoordinate& MinimapTileID);
    /// They leave memory, but for those that still wait for their file.
    void saveAllTilesToDisk();
    /// Those with something new; they stay in memory.
    void saveChangedTiles();

signals:
    void startLoadingMinimapTileFromDisk(const velmo::worldmap::TWorldMapCoordinate& MinimapTileID);
    /// Nobody writes to this tile any more: it has left the storage, or is a copy.
    void startSavingMinimapTileToDisk(const std::shared_ptr<velmo::minimap::TMinimapTile>& pMinimapTile);
    /// It may have; at most once for each turn of the event loop.
    void minimapTileChanged(const std::shared_ptr<velmo::minimap::TMinimapTile>& pMinimapTile);
    /// All of them, without being saved.
    void tilesDropped();
    /// Emitted by whoever has replaced the files.
    void reloadVisibleMinimap();

private:
    /// The fields of the current floor that the server tells of.
    QRect fieldsInSight() const;
    void ensureTiles(const QRect& fields, int floor);
    void unloadTiles(const std::function<bool(const TMinimapTileID&)>& stays);
    void markTileChanged(const TMinimapTileID& id);
    void onAsyncEmitTileChangedTimerTimeout();

    std::shared_ptr<const IMinimapFieldSource> worldMap;
    TTiles tiles;
    std::set<worldmap::TWorldMapCoordinate> obstacleFields;
    TWaypointCostMap waypointCostTiles;
    int currentFloor = 0;
    bool isOfRecording = false;
    std::set<TMinimapTileID> changedTileIds;
    QTimer asyncEmitTileChangedTimer;
};

}
