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
    QByteArray name;
    quint16 method = 0;
    quint32 checksum = 0;
    quint32 packedSize = 0;
    quint32 size = 0;
    quint32 position = 0;
};

/// Where the directory lies, and how many files it names.
struct TDirectory {
    quint16 count = 0;
    quint32 size = 0;
    quint32 position = 0;
};

std::optional<TDirectory> findDirectory(QDataStream& stream)
{
    constexpr int EndSize = 22, LongestComment = 0xffff;
    QIODevice& archive = *stream.device();
    const qint64 start = std::max<qint64>(archive.size() - EndSize - LongestComment, 0);
    archive.seek(start);
    const int end = archive.readAll().lastIndexOf("PK\x05\x06");
    if (end < 0)
        return std::nullopt;

    TDirectory directory;
    archive.seek(start + end + 10);
    stream >> directory.count >> directory.size >> directory.position;
    return directory;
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
    entry.name = stream.device()->read(nameLength);
    stream.skipRawData(extraLength + commentLength);
    if (mark != DirectoryMark)
        stream.setStatus(QDataStream::ReadCorruptData);
    return entry;
}

/// Nothing when the directory is damaged.
std::optional<std::vector<TEntry>> readDirectory(QDataStream& stream)
{
    const std::optional<TDirectory> directory = findDirectory(stream);
    if (!directory)
        return std::nullopt;

    stream.device()->seek(directory->position);
    std::vector<TEntry> entries;
    for (int i = 0; i < directory->count; ++i)
        entries.push_back(readEntry(stream));
    const bool isWhole = stream.device()->pos() == qint64(directory->position) + directory->size;
    return isWhole && stream.status() == QDataStream::Ok ? std::optional(entries) : std::nullopt;
}

/// False when something else lies there. Before the content its name and more stand a second time.
bool goToContent(QDataStream& stream, const TEntry& entry)
{
    quint32 mark = 0;
    quint16 nameLength = 0, extraLength = 0;
    stream.device()->seek(entry.position);
    stream >> mark;
    stream.skipRawData(22);
    stream >> nameLength >> extraLength;
    const QByteArray name = stream.device()->read(nameLength);
    stream.skipRawData(extraLength);
    return mark == FileMark && name == entry.name;
}

std::optional<QByteArray> readContent(QIODevice& archive, const TEntry& entry)
{
    if (entry.packedSize > archive.size())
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
    const std::optional<std::vector<TEntry>> entries = readDirectory(stream);
    if (!entries)
        return std::nullopt;

    std::map<QString, QByteArray> contents;
    for (const TEntry& entry : *entries) {
        // Also of those that nobody wants: a damaged name may be that of a wanted one.
        if (!goToContent(stream, entry))
            return std::nullopt;
        const QString path = QString::fromLocal8Bit(entry.name);
        if (!isWanted(path))
            continue;
        largestSize -= entry.size;
        const std::optional<QByteArray> content = largestSize < 0 ? std::nullopt : readContent(archive, entry);
        if (!content)
            return std::nullopt;
        contents[path] = *content;
    }
    return contents;
}

}
