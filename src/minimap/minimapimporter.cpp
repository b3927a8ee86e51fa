#include "minimap/minimapimporter.h"

#include "minimap/minimapdataofonefield.h"
#include "minimap/minimapdiskio.h"
#include "minimap/minimapmarkerstorage.h"
#include "minimap/minimaptilestorage.h"

#include <QDataStream>
#include <QDir>
#include <QJsonDocument>
#include <QRegularExpression>
#include <zlib.h>

namespace velmo::minimap {

using worldmap::TWorldMapCoordinate;

namespace {

constexpr int Size = TMinimapTile::Size;
constexpr int FieldCount = Size * Size;

enum class EOrder { RowByRow, ColumnByColumn };

QImage imageOf(const QByteArray& bytes, EOrder order)
{
    QImage image(Size, Size, QImage::Format_Indexed8);
    uchar* const pixels = image.bits();
    for (int i = 0; i < FieldCount; ++i)
        pixels[order == EOrder::RowByRow ? i : i % Size * Size + i / Size] = uchar(bytes[i]);
    return image;
}

/// The old clients had no cost for "unknown": only colours tell what they saw.
TMinimapTile tileOf(const TMinimapTileID& id, const QByteArray& colors, QByteArray costs, EOrder order)
{
    for (int i = 0; i < FieldCount; ++i) {
        const auto cost = quint8(costs[i]);
        if (quint8(colors[i]) == TMinimapTile::Unexplored)
            costs[i] = char(TWaypointCostMap::Unknown);
        else if (cost != TWaypointCostMap::NotWalkable)
            costs[i] = char(std::min(cost, TMinimapDataOfOneField::HighestWaypointCost));
    }
    return {id, imageOf(colors, order), imageOf(costs, order)};
}

std::optional<TMinimapTileID> tileIdOf(const QString& baseName)
{
    static const QRegularExpression Form(QStringLiteral("^([0-9]{3})([0-9]{3})([0-9]{2})$"));
    const auto match = Form.match(baseName);
    if (!match.hasMatch())
        return std::nullopt;
    return TMinimapTileID(match.captured(1).toInt() * Size, match.captured(2).toInt() * Size,
                          match.captured(3).toInt());
}

bool open(QFile& file)
{
    if (!file.open(QIODevice::ReadOnly))
        qWarning() << "Failed to open " << file.fileName() << ", skipping file.";
    return file.isOpen();
}

QByteArray readFields(QFile& file, const char* complaint)
{
    const QByteArray bytes = file.read(FieldCount);
    if (bytes.size() == FieldCount)
        return bytes;
    qWarning() << complaint << file.fileName() << ", skipping file.";
    return {};
}

std::optional<TWorldMapCoordinate> coordinateOf(const QJsonObject& object)
{
    if (!object["x"].isDouble() || !object["y"].isDouble() || !object["z"].isDouble())
        return std::nullopt;
    return TWorldMapCoordinate(object["x"].toInt(), object["y"].toInt(), object["z"].toInt());
}

}

QByteArray decompressMinimapData(const QByteArray& compressed)
{
    QByteArray bytes(FieldCount, Qt::Uninitialized);
    uLongf size = FieldCount;
    const int result = uncompress(reinterpret_cast<Bytef*>(bytes.data()), &size,
                                  reinterpret_cast<const Bytef*>(compressed.constData()), uLong(compressed.size()));
    if (result == Z_OK && size == FieldCount)
        return bytes;
    qWarning() << "Minimap data did not decompress into expected size:" << size;
    return {};
}

TMinimapImporter::TMinimapImporter(std::shared_ptr<TMinimapTileStorage> tiles,
                                   std::shared_ptr<TMinimapMarkerStorage> markers,
                                   std::shared_ptr<TMinimapDiskIOAsync> diskIO)
    : tiles(std::move(tiles)), markers(std::move(markers)), diskIO(std::move(diskIO))
{
}

void TMinimapImporter::importStandaloneClientAutomapDirectory(const QString& folder)
{
    for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files))
        importStandaloneClientAutomapFile(file);
    finish();
}

void TMinimapImporter::importStandaloneClientAutomapFile(const QFileInfo& fileInfo)
{
    QFile file(fileInfo.absoluteFilePath());
    qInfo() << "Importing automap from" << file.fileName();
    if (!open(file))
        return;
    const auto id = tileIdOf(fileInfo.baseName());
    if (!id) {
        qWarning() << "Not the name of an automap file:" << file.fileName() << ", skipping file.";
        return;
    }

    const QByteArray colors = readFields(file, "Failed to read all color data from ");
    if (colors.isEmpty())
        return;
    const QByteArray costs = readFields(file, "Failed to read all waypointcost data from ");
    if (costs.isEmpty())
        return;
    take(tileOf(*id, colors, costs, EOrder::ColumnByColumn));

    QDataStream stream(&file);
    stream.setByteOrder(QDataStream::LittleEndian);
    importAutomapMarkers(stream, id->z, file.fileName());
}

void TMinimapImporter::importAutomapMarkers(QDataStream& stream, int floor, const QString& path)
{
    quint32 count = 0;
    for (stream >> count; count > 0 && !stream.atEnd(); --count) {
        qint32 x = 0, y = 0;
        quint32 symbol = 0;
        quint16 length = 0;
        stream >> x >> y >> symbol >> length;
        const QByteArray text = stream.device()->read(length);
        if (stream.status() != QDataStream::Ok || text.size() < length) {
            qWarning() << "Failed to read all marker data from " << path << ", skipping rest of file.";
            return;
        }
        importedMarkers.push_back({{x, y, floor}, quint8(symbol), QString::fromUtf8(text)});
    }
}

void TMinimapImporter::importFlashClientMinimapFile(const QString& path)
{
    QFile file(path);
    if (!open(file))
        return;
    qInfo() << "Importing minimap from" << path;
    while (!file.atEnd())
        importExportedTile(QJsonDocument::fromJson(file.readLine()).object());
    finish();
}

void TMinimapImporter::importExportedTile(const QJsonObject& line)
{
    const auto id = coordinateOf(line);
    if (!id || !line.contains("colordata") || !line.contains("waypoints") || !line["mapmarkers"].isArray())
        return;

    const auto unpacked = [&](const char* key) {
        return decompressMinimapData(QByteArray::fromBase64(line[QLatin1String(key)].toString().toLatin1()));
    };
    const QByteArray colors = unpacked("colordata"), costs = unpacked("waypoints");
    if (!colors.isEmpty() && !costs.isEmpty())
        take(tileOf(*id, colors, costs, EOrder::RowByRow));

    for (const QJsonValue& value : line["mapmarkers"].toArray()) {
        const QJsonObject marker = value.toObject();
        const auto field = coordinateOf(marker);
        if (field && marker["type"].isDouble() && marker.contains("description"))
            importedMarkers.push_back({*field, quint8(marker["type"].toInt()), marker["description"].toString()});
    }
}

void TMinimapImporter::finish()
{
    markers->setMarkers(std::exchange(importedMarkers, {}));
    diskIO->waitForDone();
}

void TMinimapImporter::take(const TMinimapTile& tile)
{
    constexpr int MostWaitingTiles = 50;

    diskIO->startSavingImportedMinimapTile(tile);
    tiles->loadingMinimapTileSucceeded(tile);
    if (++tileCount % MostWaitingTiles == 0)
        diskIO->waitForDone();
}

}
