#pragma once

#include "shared/namespaces.h"

#include <memory>
#include <QDataStream>

namespace velmo::shared {

/// Reads numbers, texts and bytes from a device. A value comes whole or not at all: every read throws
/// std::runtime_error when the device doesn't hold enough bytes, and takes none of them then.
class TIODeviceReader {
public:
    /// Doesn't open the device.
    TIODeviceReader(std::shared_ptr<QIODevice> device, QDataStream::ByteOrder byteOrder);
    TIODeviceReader(const TIODeviceReader&) = delete;
    TIODeviceReader& operator=(const TIODeviceReader&) = delete;
    /// Closes the device if open was called here.
    ~TIODeviceReader();

    bool isOpen() const;
    bool open(QIODevice::OpenMode mode);
    void close();

    quint8 readUInt8();
    quint8 peekUInt8();
    quint16 readUInt16();
    quint32 readUInt32();
    quint64 readUInt64();
    qint8 readInt8();
    qint16 readInt16();
    qint32 readInt32();

    /// Latin-1 after a length of 8 bits.
    QString readShortString();
    /// Latin-1 after a length of 16 bits.
    QString readString();
    QByteArray readBytes(quint32 count);
    QByteArray peekBytes(quint32 count);
    bool readBool();
    /// The number of decimal places in 8 bits, then the scaled value in 32.
    double readDouble();

    qint64 bytesAvailable() const;
    /// Doesn't throw.
    bool hasBytesAvailable(quint32 count);
    bool atEnd() const;

    bool seek(quint32 position);
    /// Only forwards, so it works on sockets too.
    void skipTo(quint32 position);
    qint64 pos() const;
    qint64 size() const;

    /// Throws when fewer bytes can be read, or when the socket is not connected.
    void ensureBytesAvailable(quint32 count);

private:
    template <typename T>
    T read();

    std::shared_ptr<QIODevice> device;
    QDataStream stream;
    bool openedHere = false;
};

}
