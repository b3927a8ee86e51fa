#pragma once

#include "minimap/minimaptile.h"
#include "sprites/iminimaptileimages.h"

#include <map>
#include <QObject>
#include <set>

namespace velmo::input {
class IGameAction;
}

namespace velmo::minimap {

class TMinimapDiskIOAsync;
class TMinimapTileStorage;

/// Gives tiles to those who draw them as sprites. It hands out copies, which don't change under a texture, and reads
/// the tiles that the storage doesn't hold from the disk. When a tile comes or changes, a game action makes the caches
/// of sprites drop it, and this one too.
class TMinimapTileManager : public QObject, public sprites::IMinimapTileImages {
    Q_OBJECT

public:
    /// The disk is this manager's alone.
    TMinimapTileManager(std::shared_ptr<TMinimapDiskIOAsync> diskIO, std::shared_ptr<TMinimapTileStorage> tileStorage);

    /// Empty while it is being read, and when there is none.
    std::shared_ptr<TMinimapTile> getTile(const TMinimapTileID& id);
    QImage getMinimapTileImage(const TMinimapTileID& id, sprites::EMinimapTileImage image) override;
    /// All tiles are fetched anew after that.
    void forgetTiles();

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void onLoadingMinimapTileSucceeded(const TMinimapTile& tile);
    void onLoadingMinimapTileFailed(const TMinimapTileID& id) { pendingTileLoads.erase(id); }
    void onMinimapTileChangedInStorage(const std::shared_ptr<TMinimapTile>& tile);
    void invalidate(const TMinimapTileID& id);

    const std::shared_ptr<TMinimapDiskIOAsync> diskIO;
    const std::shared_ptr<TMinimapTileStorage> tileStorage;
    /// The caches may have a picture of these, if only a black one.
    std::set<TMinimapTileID> askedTiles;
    std::map<TMinimapTileID, std::shared_ptr<TMinimapTile>> snapshots;
    /// The cache key of each tile's colours when the caches were last told of a change.
    std::map<TMinimapTileID, qint64> announcedColors;
    std::set<TMinimapTileID> pendingTileLoads;
};

}
