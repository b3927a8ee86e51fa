#pragma once

#include <QByteArray>
#include <QString>

namespace velmo::shared {

/// A file, or bytes already in memory (at least one), for a reader that doesn't care which. The file is read when data
/// is called, and again at every call. Safe on any thread.
class TReadOnlyMemoryBlob {
public:
    /// Throws std::runtime_error when the file doesn't exist.
    explicit TReadOnlyMemoryBlob(const QString& path);
    explicit TReadOnlyMemoryBlob(const QByteArray& bytes);
    virtual ~TReadOnlyMemoryBlob() = default;

    /// Throws std::runtime_error when the file can't be read.
    virtual QByteArray data() const;

private:
    QString path;
    QByteArray bytes;
};

/// Unpacks the file. One that can't be unpacked comes as it is.
class TLZMACompressedReadOnlyMemoryBlob : public TReadOnlyMemoryBlob {
public:
    explicit TLZMACompressedReadOnlyMemoryBlob(const QString& path);

    QByteArray data() const override;
};

}
