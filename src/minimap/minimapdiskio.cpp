#include "minimap/minimapdiskio.h"

#include "shared/files/velmofilesystemhelper.h"
#include "velmoprotobuf/minimapmarker.pb.h"

#include <QTextCodec>

namespace velmo::minimap {

using TFiles = shared::TVelmoFileSystemHelper;

namespace {

/// Call it before a damaged file is replaced.
void putAside(const QString& path)
{
    const QString aside = path + QLatin1String(".damaged");
    if (!QFile::exists(path))
        return;
    qWarning().noquote() << "Put aside, because it is damaged:" << path;
    QFile::remove(aside);
    if (!QFile::rename(path, aside))
        QFile::copy(path, aside);
}

using TMarkersByField = std::map<TMinimapTileID, std::string>;

TMarkersByField byField(const TMarkerFile& file)
{
    TMarkersByField markers;
    for (const auto& marker : file.marker()) {
        const auto& field = marker.coordinate();
        markers[{qint32(field.x()), qint32(field.y()), qint32(field.z())}] = marker.SerializeAsString();
    }
    return markers;
}

/// A text at which its file was cut may end with a part of a letter and with zeros.
void keepWholeLetters(std::string& text)
{
    text = QTextDecoder(QTextCodec::codecForName("UTF-8")).toUnicode(text.c_str()).toStdString();
}

/// What has changed from "before" to "now", put into "current".
TMarkerFile mergedMarkers(const TMarkerFile& before, const TMarkerFile& now, const TMarkerFile& current)
{
    TMarkersByField merged = byField(current);
    const TMarkersByField old = byField(before);
    TMarkersByField own = byField(now);
    for (const auto& [field, marker] : old) {
        if (!own.contains(field))
            merged.erase(field);
        else if (own[field] == marker)
            own.erase(field);
    }
    for (const auto& [field, marker] : own)
        merged[field] = marker;

    TMarkerFile file;
    for (const auto& [field, marker] : merged)
        file.add_marker()->ParseFromString(marker);
    return file;
}

}

TMinimapDiskIO::TMinimapDiskIO(std::shared_ptr<TFiles> files)
    : files(std::move(files)), savedMarkers(std::make_shared<TMarkerFile>())
{
}

QImage TMinimapDiskIO::readPicture(const TMinimapTileID& id, TReadPicture read) const
{
    try {
        const auto picture = (*files.*read)(id);
        if (picture && TMinimapTile::isSound(*picture))
            return *picture;
    } catch (const std::runtime_error& error) {
        qWarning() << "Failed to load minimap tile at coordinate" << id << "due to:" << error.what();
    }
    return {};
}

std::shared_ptr<TMinimapTile> TMinimapDiskIO::loadMinimapTile(const TMinimapTileID& id) const
{
    const QImage colors = readPicture(id, &TFiles::readMinimapColourTile);
    const QImage costs = readPicture(id, &TFiles::readMinimapWaypointCostTile);
    const auto unwritten = unwrittenTiles.find(id);
    if (unwritten != unwrittenTiles.end()) {
        const auto tile = std::make_shared<TMinimapTile>(unwritten->second);
        tile->mergeNewsFrom(TMinimapTile(id, colors, costs));
        return tile;
    }
    if (colors.isNull() && costs.isNull())
        return {};
    return std::make_shared<TMinimapTile>(id, colors, costs);
}

void TMinimapDiskIO::saveMinimapTile(const TMinimapTile& tile)
{
    const TMinimapTileID id = tile.getTileID();
    TMinimapTile newest = tile;
    if (const auto unwritten = unwrittenTiles.extract(id))
        newest.setSavedAs(unwritten.mapped());
    try {
        const shared::TSharedFileLock lock(files->minimapColourTilePath(id));
        const QImage colors = readPicture(id, &TFiles::readMinimapColourTile);
        const QImage costs = readPicture(id, &TFiles::readMinimapWaypointCostTile);
        if (colors.isNull())
            putAside(files->minimapColourTilePath(id));
        if (costs.isNull())
            putAside(files->minimapWaypointCostTilePath(id));

        TMinimapTile merged = newest;
        merged.mergeNewsFrom(TMinimapTile(id, colors, costs));
        files->writeMinimapColourTile(id, merged.getColorImage());
        files->writeMinimapWaypointCostTile(id, merged.getWaypointCostImage());
    } catch (const std::runtime_error& error) {
        qWarning() << "Failed to write minimap tile at coordinate" << id << "to disk due to:" << error.what();
        unwrittenTiles[id] = newest;
        emit savingFailed(QString::fromUtf8(error.what()));
    }
}

bool TMinimapDiskIO::readMarkers(TMarkerFile& content) const
{
    try {
        const QByteArray bytes = files->readMinimapMarkers();
        if (!content.ParseFromArray(bytes.constData(), bytes.size())) {
            if (content.marker_size() > 0)
                keepWholeLetters(*content.mutable_marker()->rbegin()->mutable_description());
            return false;
        }
        // A file that can't be opened reads as empty.
        const QFileInfo file(files->minimapMarkersPath());
        return file.exists() && file.size() == bytes.size();
    } catch (const std::runtime_error& error) {
        qDebug() << "Did not load any minimap markers from disk due to:" << error.what();
        return false;
    }
}

std::shared_ptr<TMarkerFile> TMinimapDiskIO::loadMinimapMarkers()
{
    const auto content = std::make_shared<TMarkerFile>();
    readMarkers(*content);
    savedMarkers = content;
    // The player has chosen what the file says.
    unwrittenMarkers.reset();
    return content;
}

void TMinimapDiskIO::saveMinimapMarkers(const TMarkerFile& content)
{
    try {
        const shared::TSharedFileLock lock(files->minimapMarkersPath());
        TMarkerFile current;
        if (readMarkers(current)) {
            current = mergedMarkers(*savedMarkers, content, current);
        } else {
            putAside(files->minimapMarkersPath());
            current = content;
        }
        files->writeMinimapMarkers(QByteArray::fromStdString(current.SerializeAsString()));
        savedMarkers = std::make_shared<TMarkerFile>(content);
        unwrittenMarkers.reset();
    } catch (const std::runtime_error& error) {
        qWarning() << "Failed to write minimap markers to disk due to:" << error.what();
        unwrittenMarkers = std::make_shared<TMarkerFile>(content);
        emit savingFailed(QString::fromUtf8(error.what()));
    }
}

void TMinimapDiskIO::saveUnwritten()
{
    // Those that fail come back.
    for (const auto& [id, tile] : std::map(unwrittenTiles))
        saveMinimapTile(tile);
    if (const auto markers = unwrittenMarkers)
        saveMinimapMarkers(*markers);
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
    if (tile->isUnsaved())
        pool.start([this, tile] { saveMinimapTile(*tile); });
}

void TMinimapDiskIOAsync::startSavingImportedMinimapTile(const TMinimapTile& tile)
{
    pool.start([this, tile] { saveMinimapTile(tile); });
}

void TMinimapDiskIOAsync::startLoadingMinimapMarkers()
{
    pool.start([this] {
        QMetaObject::invokeMethod(
            this, [this, content = loadMinimapMarkers()] { emit loadingMinimapMarkersSucceeded(*content); });
    });
}

void TMinimapDiskIOAsync::startSavingMinimapMarkers(const TMinimapMarkers& markers)
{
    pool.start([this, markers] { saveMinimapMarkers(toMinimapMarkerFileContent(markers)); });
}

void TMinimapDiskIOAsync::startSavingUnwritten()
{
    pool.start([this] { saveUnwritten(); });
}

}
