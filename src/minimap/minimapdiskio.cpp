#include "minimap/minimapdiskio.h"

#include "shared/files/velmofilesystemhelper.h"
#include "velmoprotobuf/minimapmarker.pb.h"

namespace velmo::minimap {

std::shared_ptr<TMinimapTile> TMinimapDiskIO::loadMinimapTile(const TMinimapTileID& id) const
{
    try {
        const auto colors = files->readMinimapColourTile(id);
        const auto costs = files->readMinimapWaypointCostTile(id);
        if (colors && costs)
            return std::make_shared<TMinimapTile>(id, std::move(*colors), std::move(*costs));
    } catch (const std::runtime_error& error) {
        qWarning() << "Failed to load minimap tile at coordinate" << id << "due to:" << error.what();
    }
    return {};
}

void TMinimapDiskIO::saveMinimapTile(const TMinimapTile& tile) const
{
    try {
        files->writeMinimapColourTile(tile.getTileID(), tile.getColorImage());
        files->writeMinimapWaypointCostTile(tile.getTileID(), tile.getWaypointCostImage());
    } catch (const std::runtime_error& error) {
        qWarning() << "Failed to write minimap tile at coordinate" << tile.getTileID()
                   << "to disk due to:" << error.what();
    }
}

std::shared_ptr<TMarkerFile> TMinimapDiskIO::loadMinimapMarkers()
{
    try {
        const QByteArray bytes = files->readMinimapMarkers();
        const auto content = std::make_shared<TMarkerFile>();
        // A file that can't be opened reads as empty.
        isMarkersFileDamaged =
            !content->ParseFromArray(bytes.constData(), bytes.size()) || QFileInfo(markersPath()).size() > bytes.size();
        return content;
    } catch (const std::runtime_error& error) {
        qDebug() << "Did not load any minimap markers from disk due to:" << error.what();
        isMarkersFileDamaged = true;
        return {};
    }
}

void TMinimapDiskIO::saveMinimapMarkers(const TMarkerFile& content)
{
    try {
        if (std::exchange(isMarkersFileDamaged, false)) {
            const QString copy = markersPath() + QLatin1String(".damaged");
            QFile::remove(copy);
            if (!QFile::copy(markersPath(), copy))
                QFile::rename(markersPath(), copy);
        }
        files->writeMinimapMarkers(QByteArray::fromStdString(content.SerializeAsString()));
    } catch (const std::runtime_error& error) {
        qWarning() << "Failed to write minimap markers to disk due to:" << error.what();
    }
}

QString TMinimapDiskIO::markersPath() const
{
    return files->minimapFolder().filePath(shared::MinimapMarkersFileName);
}

TMinimapDiskIOAsync::TMinimapDiskIOAsync(std::shared_ptr<shared::TVelmoFileSystemHelper> files)
    : TMinimapDiskIO(std::move(files))
{
    pool.setMaxThreadCount(1);
}

void TMinimapDiskIOAsync::startLoadingMinimapTile(const TMinimapTileID& id)
{
    pool.start([this, id] {
        QMetaObject::invokeMethod(this, [this, id, tile = loadMinimapTile(id)] {
            if (tile)
                emit loadingMinimapTileSucceeded(*tile);
            else
                emit loadingMinimapTileFailed(id);
        });
    });
}

void TMinimapDiskIOAsync::startSavingMinimapTile(const std::shared_ptr<TMinimapTile>& tile)
{
    if (tile->isChanged())
        pool.start([this, tile] { saveMinimapTile(*tile); });
}

void TMinimapDiskIOAsync::startSavingImportedMinimapTile(const TMinimapTile& tile)
{
    pool.start([this, imported = tile]() mutable {
        if (const auto existing = loadMinimapTile(imported.getTileID()))
            imported.mergeFrom(*existing);
        saveMinimapTile(imported);
    });
}

void TMinimapDiskIOAsync::startLoadingMinimapMarkers()
{
    pool.start([this] {
        if (const auto content = loadMinimapMarkers())
            QMetaObject::invokeMethod(this, [this, content] { emit loadingMinimapMarkersSucceeded(*content); });
    });
}

void TMinimapDiskIOAsync::startSavingMinimapMarkers(const std::shared_ptr<TMarkerFile>& content)
{
    pool.start([this, content] { saveMinimapMarkers(*content); });
}

}
