#include "minimap/minimaptilemanager.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "minimap/minimapdiskio.h"
#include "minimap/minimaptilestorage.h"

namespace velmo::minimap {

using input::TGameActionRemoveSpriteIdentifierFromCache;
using sprites::EMinimapTileImage;
using sprites::TMinimapTileSpritesheetIdentifier;

TMinimapTileManager::TMinimapTileManager(std::shared_ptr<TMinimapDiskIOAsync> diskIO,
                                         std::shared_ptr<TMinimapTileStorage> tileStorage)
    : diskIO(std::move(diskIO)), tileStorage(std::move(tileStorage))
{
    using T = TMinimapTileManager;
    connect(this->diskIO.get(), &TMinimapDiskIO::loadingMinimapTileSucceeded, this, &T::onLoadingMinimapTileSucceeded);
    connect(this->diskIO.get(), &TMinimapDiskIO::loadingMinimapTileFailed, this, &T::onLoadingMinimapTileFailed);
    connect(this->tileStorage.get(), &TMinimapTileStorage::minimapTileChanged, this, &T::onMinimapTileChangedInStorage);
    connect(this->tileStorage.get(), &TMinimapTileStorage::tilesDropped, this, &T::forgetTiles);
}

/// It publishes nothing, since it is called in the middle of a cache's look-up.
std::shared_ptr<TMinimapTile> TMinimapTileManager::getTile(const TMinimapTileID& id)
{
    if (const auto snapshot = snapshots.find(id); snapshot != snapshots.end())
        return snapshot->second;
    askedTiles.insert(id);
    if (const auto stored = tileStorage->findTile(id))
        return snapshots[id] = std::make_shared<TMinimapTile>(*stored);
    if (pendingTileLoads.insert(id).second)
        diskIO->startLoadingMinimapTile(id);
    return {};
}

QImage TMinimapTileManager::getMinimapTileImage(const TMinimapTileID& id, EMinimapTileImage image)
{
    const auto tile = getTile(id);
    if (!tile)
        return {};
    return image == EMinimapTileImage::Color ? tile->getColorImage() : tile->getUnexploredMaskImage();
}

void TMinimapTileManager::forgetTiles()
{
    snapshots.clear();
    for (const TMinimapTileID& id : std::exchange(askedTiles, {}))
        invalidate(id);
    // What is being read may be older than the change.
    for (const TMinimapTileID& id : pendingTileLoads)
        diskIO->startLoadingMinimapTile(id);
}

void TMinimapTileManager::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(pGameAction, this, [this](const TGameActionRemoveSpriteIdentifierFromCache& removal) {
        if (removal.identifier->kind() == sprites::ESpriteIdentifierKind::MinimapTile)
            snapshots.erase(static_cast<const TMinimapTileSpritesheetIdentifier&>(*removal.identifier).getTile());
    });
}

void TMinimapTileManager::onLoadingMinimapTileSucceeded(const TMinimapTile& tile)
{
    const TMinimapTileID& id = tile.getTileID();
    pendingTileLoads.erase(id);
    // First, because the action comes back here. If the storage has the tile by now, it knows more than the file.
    invalidate(id);
    if (!tileStorage->findTile(id))
        snapshots[id] = std::make_shared<TMinimapTile>(tile);
}

/// The storage also speaks up when only a creature has moved.
void TMinimapTileManager::onMinimapTileChangedInStorage(const std::shared_ptr<TMinimapTile>& tile)
{
    const qint64 colors = tile->getColorImage().cacheKey();
    if (tile->isChanged() && std::exchange(announcedColors[tile->getTileID()], colors) != colors)
        invalidate(tile->getTileID());
}

void TMinimapTileManager::invalidate(const TMinimapTileID& id)
{
    constexpr float OnePixelAField = 1.0f / worldmap::SubfieldsPerField;

    for (const auto image : {EMinimapTileImage::UnexploredMask, EMinimapTileImage::Color}) {
        emit publishGameAction(input::makeGameAction<TGameActionRemoveSpriteIdentifierFromCache>(
            std::make_unique<TMinimapTileSpritesheetIdentifier>(id, image, OnePixelAField)));
    }
}

}
