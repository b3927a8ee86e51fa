#pragma once

#include "minimap/minimaptile.h"

#include <QThreadPool>

namespace velmo::protobuf::minimap {
class MinimapMarkerFileContent;
}
namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::minimap {

using TMarkerFile = protobuf::minimap::MinimapMarkerFileContent;

/// Reads and writes the minimap's files: two pictures for each tile, and one file of markers. What fails is logged;
/// nothing throws. The client uses it through TMinimapDiskIOAsync.
class TMinimapDiskIO : public QObject {
    Q_OBJECT

public:
    explicit TMinimapDiskIO(std::shared_ptr<shared::TVelmoFileSystemHelper> files) : files(std::move(files)) {}

    /// Empty unless both pictures are there and sound.
    std::shared_ptr<TMinimapTile> loadMinimapTile(const TMinimapTileID& id) const;
    void saveMinimapTile(const TMinimapTile& tile) const;

    /// No markers without a file, and of a damaged one those before the damage. Empty when it can't be read.
    std::shared_ptr<TMarkerFile> loadMinimapMarkers();
    /// A file that could not be read whole is put aside first.
    void saveMinimapMarkers(const TMarkerFile& content);

signals:
    void loadingMinimapTileSucceeded(const velmo::minimap::TMinimapTile& MinimapTile);
    void loadingMinimapTileFailed(const velmo::worldmap::TWorldMapCoordinate& MinimapTileID);
    void
    loadingMinimapMarkersSucceeded(const velmo::protobuf::minimap::MinimapMarkerFileContent& MinimapMarkersFileContent);

private:
    QString markersPath() const;

    const std::shared_ptr<shared::TVelmoFileSystemHelper> files;
    bool isMarkersFileDamaged = false;
};

/// Does the work on a thread of its own, one job after the other, so that a load finds what was saved before it.
/// The signals come on the thread that made this object.
class TMinimapDiskIOAsync : public TMinimapDiskIO {
public:
    explicit TMinimapDiskIOAsync(std::shared_ptr<shared::TVelmoFileSystemHelper> files);

    void startLoadingMinimapTile(const TMinimapTileID& id);
    /// Only a tile that has changed.
    void startSavingMinimapTile(const std::shared_ptr<TMinimapTile>& tile);
    /// What the tile doesn't know stays as the files have it.
    void startSavingImportedMinimapTile(const TMinimapTile& tile);
    void startLoadingMinimapMarkers();
    void startSavingMinimapMarkers(const std::shared_ptr<TMarkerFile>& content);

    /// Until all jobs have run; so does the destructor.
    bool waitForDone() { return pool.waitForDone(); }

private:
    QThreadPool pool;
};

}
