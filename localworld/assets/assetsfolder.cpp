#include "assetsfolder.h"

#include <lzma.h>
#include <QBuffer>
#include <QImage>
#include <QJsonDocument>
#include <QSaveFile>
#include <stdexcept>

namespace localworld {

namespace {

constexpr char CatalogName[] = "catalog-content.json";
constexpr char PackedEnding[] = ".lzma";

/// 7 bits a byte, the lowest first.
void appendNumber(QByteArray& bytes, uint number)
{
    for (; number >= 0x80; number >>= 7)
        bytes.append(char(number | 0x80));
    bytes.append(char(number));
}

QByteArray lzmaAlone(const QByteArray& content)
{
    lzma_options_lzma options;
    lzma_lzma_preset(&options, 0);
    lzma_stream stream = LZMA_STREAM_INIT;
    if (lzma_alone_encoder(&stream, &options) != LZMA_OK)
        throw std::runtime_error("LZMA doesn't work.");

    QByteArray packed(content.size() + content.size() / 2 + 1024, Qt::Uninitialized);
    stream.next_in = reinterpret_cast<const uint8_t*>(content.constData());
    stream.avail_in = std::size_t(content.size());
    stream.next_out = reinterpret_cast<uint8_t*>(packed.data());
    stream.avail_out = std::size_t(packed.size());
    const lzma_ret code = lzma_code(&stream, LZMA_FINISH);
    packed.truncate(int(stream.total_out));
    lzma_end(&stream);
    if (code != LZMA_STREAM_END)
        throw std::runtime_error("LZMA has failed.");
    return packed;
}

QByteArray packedFile(const QByteArray& content)
{
    constexpr char Marker = 0x70, Lzma = 5;

    const QByteArray packed = lzmaAlone(content);
    QByteArray file(32, '\0');
    file.append(Marker).append(Lzma);
    appendNumber(file, uint(content.size()));
    appendNumber(file, uint(packed.size()));
    return file + packed;
}

}

TAssetsFolder::TAssetsFolder(const QString& path) : folder(path)
{
    if (!folder.mkpath(QStringLiteral(".")))
        throw std::runtime_error("Can't make the folder " + path.toStdString());
    for (const QString& file : folder.entryList({CatalogName, QString('*') + PackedEnding}, QDir::Files))
        folder.remove(file);
}

void TAssetsFolder::add(const QString& type, const QString& name, const QByteArray& content, QJsonObject properties)
{
    addUnlisted(name, content);
    properties["type"] = type;
    properties["file"] = name;
    catalog.append(properties);
}

void TAssetsFolder::addUnlisted(const QString& name, const QByteArray& content) const
{
    write(name + PackedEnding, packedFile(content));
}

void TAssetsFolder::writeCatalog() const
{
    write(CatalogName, QJsonDocument(catalog).toJson());
}

void TAssetsFolder::write(const QString& name, const QByteArray& content) const
{
    QSaveFile file(folder.filePath(name));
    if (!file.open(QIODevice::WriteOnly) || file.write(content) != content.size() || !file.commit())
        throw std::runtime_error("Not written: " + file.fileName().toStdString());
}

QByteArray pngOf(const QImage& picture)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    // The weakest compression that still packs is the quickest.
    picture.save(&buffer, "PNG", 85);
    return bytes;
}

}
