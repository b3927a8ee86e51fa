#pragma once

#include "minimap/minimapmarkerstorage.h"

#include <QByteArray>

class QDataStream;
class QFileInfo;
class QJsonObject;

namespace velmo::minimap {

class TMinimapDiskIOAsync;
class TMinimapTile;
class TMinimapTileStorage;

/// The 65,536 bytes of a zlib stream. Empty, with a warning, when it holds more or less or is damaged.
QByteArray decompressMinimapData(const QByteArray& compressed);

/// Brings the map and the markers of the two older clients into this one; it is made for one import. What is wrong in a
/// file or a line is left out, and the next one follows. Fields that the import doesn't know stay as they are.
class TMinimapImporter {
public:
    TMinimapImporter(std::shared_ptr<TMinimapTileStorage> tiles, std::shared_ptr<TMinimapMarkerStorage> markers,
                     std::shared_ptr<TMinimapDiskIOAsync> diskIO);

    /// One binary file for each tile, named by its column, row and floor: 00400307.
    void importStandaloneClientAutomapDirectory(const QString& folder);
    /// One line of JSON for each tile.
    void importFlashClientMinimapFile(const QString& path);

    void importStandaloneClientAutomapFile(const QFileInfo& fileInfo);

private:
    void importAutomapMarkers(QDataStream& stream, int floor, const QString& path);
    void importExportedTile(const QJsonObject& line);
    void take(const TMinimapTile& tile);
    void finish();

    const std::shared_ptr<TMinimapTileStorage> tiles;
    const std::shared_ptr<TMinimapMarkerStorage> markers;
    const std::shared_ptr<TMinimapDiskIOAsync> diskIO;
    int tileCount = 0;
    std::vector<TMinimapMarker> importedMarkers;
};

}
