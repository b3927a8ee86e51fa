#pragma once

#include "minimap/minimapmarkerstorage.h"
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

/// Reads and writes the minimap's files: two pictures for each tile, and one file of markers. Other clients may use the
/// same files, so only what this one has changed is written, into what they hold by then. Nothing throws. What couldn't
/// be written is kept, and a tile loaded as if it had been; loading the markers forgets theirs. Before a damaged file
/// is replaced, it is put aside with ".damaged" after its name. The client uses it through TMinimapDiskIOAsync.
class TMinimapDiskIO : public QObject {
    Q_OBJECT

public:
    explicit TMinimapDiskIO(std::shared_ptr<shared::TVelmoFileSystemHelper> files);

    /// Empty when nothing of the tile is known. One sound picture is enough.
    std::shared_ptr<TMinimapTile> loadMinimapTile(const TMinimapTileID& id) const;
    void saveMinimapTile(const TMinimapTile& tile);

    /// No markers without a file, and of a damaged one those before the damage.
    std::shared_ptr<TMarkerFile> loadMinimapMarkers();
    void saveMinimapMarkers(const TMarkerFile& content);

    /// Tries again to write what couldn't be written.
    void saveUnwritten();

signals:
    void loadingMinimapTileSucceeded(const velmo::minimap::TMinimapTile& MinimapTile);
    void loadingMinimapTileFailed(const velmo::worldmap::TWorldMapCoordinate& MinimapTileID);
    void
    loadingMinimapMarkersSucceeded(const velmo::protobuf::minimap::MinimapMarkerFileContent& MinimapMarkersFileContent);
    /// May come from any thread.
    void savingFailed(const QString& reason);

private:
    using TReadPicture = std::shared_ptr<QImage> (shared::TVelmoFileSystemHelper::*)(const shared::TCoordinate&) const;

    /// Null when there is no sound one.
    QImage readPicture(const TMinimapTileID& id, TReadPicture read) const;
    /// False without a file, or when it isn't whole.
    bool readMarkers(TMarkerFile& content) const;

    const std::shared_ptr<shared::TVelmoFileSystemHelper> files;
    /// The markers that this client had when it last read or wrote the file, which may hold those of others as well.
    std::shared_ptr<const TMarkerFile> savedMarkers;
    std::shared_ptr<const TMarkerFile> unwrittenMarkers;
    std::map<TMinimapTileID, TMinimapTile> unwrittenTiles;
};

/// Does the work on a thread of its own, one job after the other, so that a load finds what was saved before it. The
/// signals but savingFailed come on the thread that made this object.
class TMinimapDiskIOAsync : public TMinimapDiskIO {
public:
    explicit TMinimapDiskIOAsync(std::shared_ptr<shared::TVelmoFileSystemHelper> files);

    void startLoadingMinimapTile(const TMinimapTileID& id);
    /// Only a tile with something new.
    void startSavingMinimapTile(const std::shared_ptr<TMinimapTile>& tile);
    /// What the tile doesn't know stays as the files have it.
    void startSavingImportedMinimapTile(const TMinimapTile& tile);
    void startLoadingMinimapMarkers();
    void startSavingMinimapMarkers(const TMinimapMarkers& markers);
    void startSavingUnwritten();

    /// Until all jobs have run; so does the destructor.
    bool waitForDone() { return pool.waitForDone(); }

private:
    QThreadPool pool;
};

}
