#include "shared/files/zipfile.h"

#include "shared/files/compressedfile.h"

#include <QDataStream>
#include <QIODevice>
#include <zlib.h>

namespace velmo::shared {

namespace {

constexpr quint32 DirectoryMark = 0x02014b50;
constexpr quint32 FileMark = 0x04034b50;
constexpr quint16 Deflated = 8;

/// What the directory at the end of the archive says of a file.
struct TEntry {
    QString path;
    quint16 method = 0;
    quint32 checksum = 0;
    quint32 packedSize = 0;
    quint32 size = 0;
    quint32 position = 0;
};

/// Returns how many entries the directory has.
std::optional<quint16> goToDirectory(QDataStream& stream)
{
    constexpr int EndSize = 22, LongestComment = 0xffff;
    QIODevice& archive = *stream.device();
    const qint64 start = std::max<qint64>(archive.size() - EndSize - LongestComment, 0);
    archive.seek(start);
    const int end = archive.readAll().lastIndexOf("PK\x05\x06");
    if (end < 0)
        return std::nullopt;

    quint16 count = 0;
    quint32 size = 0, position = 0;
    archive.seek(start + end + 10);
    stream >> count >> size >> position;
    archive.seek(position);
    return count;
}

TEntry readEntry(QDataStream& stream)
{
    TEntry entry;
    quint32 mark = 0;
    quint16 nameLength = 0, extraLength = 0, commentLength = 0;
    stream >> mark;
    stream.skipRawData(6);
    stream >> entry.method;
    stream.skipRawData(4);
    stream >> entry.checksum >> entry.packedSize >> entry.size >> nameLength >> extraLength >> commentLength;
    stream.skipRawData(8);
    stream >> entry.position;
    entry.path = QString::fromLocal8Bit(stream.device()->read(nameLength));
    stream.skipRawData(extraLength + commentLength);
    if (mark != DirectoryMark)
        stream.setStatus(QDataStream::ReadCorruptData);
    return entry;
}

std::optional<QByteArray> readContent(QDataStream& stream, const TEntry& entry)
{
    QIODevice& archive = *stream.device();
    // Before the content its name and more stand a second time.
    quint32 mark = 0;
    quint16 nameLength = 0, extraLength = 0;
    archive.seek(entry.position);
    stream >> mark;
    stream.skipRawData(22);
    stream >> nameLength >> extraLength;
    stream.skipRawData(nameLength + extraLength);
    if (mark != FileMark || entry.packedSize > archive.size())
        return std::nullopt;

    QByteArray content = archive.read(entry.packedSize);
    if (entry.method == Deflated) {
        QByteArray unpacked(int(entry.size), Qt::Uninitialized);
        if (inflateRaw(content, unpacked) != entry.size)
            return std::nullopt;
        content = unpacked;
    }
    const auto* bytes = reinterpret_cast<const Bytef*>(content.constData());
    if (quint32(content.size()) != entry.size || crc32(0, bytes, entry.size) != entry.checksum)
        return std::nullopt;
    return content;
}

}

std::optional<std::map<QString, QByteArray>>
readZipFile(QIODevice& archive, const std::function<bool(const QString& path)>& isWanted, qint64 largestSize)
{
    QDataStream stream(&archive);
    stream.setByteOrder(QDataStream::LittleEndian);
    const std::optional<quint16> count = goToDirectory(stream);
    if (!count)
        return std::nullopt;

    std::vector<TEntry> entries;
    for (int i = 0; i < *count; ++i) {
        const TEntry entry = readEntry(stream);
        if (!isWanted(entry.path))
            continue;
        largestSize -= entry.size;
        entries.push_back(entry);
    }
    if (stream.status() != QDataStream::Ok || largestSize < 0)
        return std::nullopt;

    std::map<QString, QByteArray> contents;
    for (const TEntry& entry : entries) {
        const std::optional<QByteArray> content = readContent(stream, entry);
        if (!content)
            return std::nullopt;
        contents[entry.path] = *content;
    }
    return contents;
}

}
