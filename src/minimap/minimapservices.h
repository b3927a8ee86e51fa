#pragma once

#include <memory>
#include <QTimer>

namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::minimap {

class TMinimapDiskIOAsync;
class TMinimapMarkerGameActionHandler;
class TMinimapMarkerStorage;
class TMinimapTileManager;
class TMinimapTileStorage;

/// The parts of the minimap that outlive every game, joined to each other and to the disk. The markers are read at
/// once.
class TMinimapServices {
public:
    explicit TMinimapServices(const std::shared_ptr<shared::TVelmoFileSystemHelper>& files);

    /// Returns when what is new has been saved. Tiles and markers stay in memory: the game may go on.
    void saveAndWait();

    /// Both do nothing for an empty path.
    void convertStandaloneClientMinimap(const QString& automapFolder);
    void convertFlashClientMinimap(const QString& minimapExportFile);

    const std::shared_ptr<TMinimapDiskIOAsync> diskIO;
    const std::shared_ptr<TMinimapTileStorage> tileStorage;
    const std::shared_ptr<TMinimapMarkerStorage> markerStorage;
    /// These two want a router of game actions.
    const std::shared_ptr<TMinimapTileManager> tileManager;
    const std::shared_ptr<TMinimapMarkerGameActionHandler> markerGameActionHandler;

private:
    void startSaving();

    QTimer markerCallbackTimer;
    /// The player may stay in one region for hours, and the client may end at any time.
    QTimer saveTimer;
};

}
