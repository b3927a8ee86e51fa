#include "shared/files/readonlymemoryblob.h"

#include "shared/files/compressedfile.h"
#include "shared/files/filesystemhelper.h"

#include <QFile>
#include <stdexcept>

namespace velmo::shared {

TReadOnlyMemoryBlob::TReadOnlyMemoryBlob(const QString& path) : path(path)
{
    if (!QFile::exists(path))
        throw std::runtime_error(ioErrorText(path, QStringLiteral("File does not exist")));
}

TReadOnlyMemoryBlob::TReadOnlyMemoryBlob(const QByteArray& bytes) : bytes(bytes) {}

QByteArray TReadOnlyMemoryBlob::data() const
{
    if (!bytes.isEmpty())
        return bytes;

    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error(ioErrorText(path, QStringLiteral("Could not open file.")));
    const QByteArray content = file.readAll();
    if (file.error() != QFile::NoError)
        throw std::runtime_error(ioErrorText(path, file.errorString()));
    return content;
}

TLZMACompressedReadOnlyMemoryBlob::TLZMACompressedReadOnlyMemoryBlob(const QString& path) : TReadOnlyMemoryBlob(path) {}

QByteArray TLZMACompressedReadOnlyMemoryBlob::data() const
{
    const QByteArray content = TReadOnlyMemoryBlob::data();
    return unpackCompressedFile(content).value_or(content);
}

}
