#pragma once

#include <memory>
#include <QDataStream>

namespace velmo::shared {

/// Reads numbers, texts and bytes from a device. Every read throws std::runtime_error when the device doesn't hold
/// enough bytes. It takes none of a whole number then, but the first bytes of a text or a decimal.
class TIODeviceReader {
public:
    /// Doesn't open the device.
    TIODeviceReader(std::shared_ptr<QIODevice> device, QDataStream::ByteOrder byteOrder);
    TIODeviceReader(const TIODeviceReader&) = delete;
    TIODeviceReader& operator=(const TIODeviceReader&) = delete;
    /// Closes the device if open was called here.
    virtual ~TIODeviceReader();

    virtual bool isOpen() const;
    virtual bool open(QIODevice::OpenMode mode);
    virtual void close();

    virtual quint8 readUInt8();
    virtual quint8 peekUInt8();
    virtual quint16 readUInt16();
    virtual quint32 readUInt32();
    virtual quint64 readUInt64();
    virtual qint8 readInt8();
    virtual qint16 readInt16();
    virtual qint32 readInt32();

    /// Latin-1 after a length of 8 bits.
    virtual QString readShortString();
    /// Latin-1 after a length of 16 bits.
    virtual QString readString();
    virtual QByteArray readBytes(quint32 count);
    virtual QByteArray peekBytes(quint32 count);
    virtual bool readBool();
    /// The number of decimal places in 8 bits, then the scaled value in 32, in which 0x7fffffff stands for 0.
    virtual double readDouble();

    virtual qint64 bytesAvailable() const;
    /// Doesn't throw.
    virtual bool hasBytesAvailable(quint32 count);
    /// True already when a single byte is left, but never for an empty device.
    virtual bool atEnd() const;

    virtual bool seek(quint32 position);
    /// Only forwards: reads what lies between.
    virtual void skipTo(quint32 position);
    virtual qint64 pos() const;
    virtual qint64 size() const;

    /// Throws when fewer bytes can be read, or when the socket is not connected.
    virtual void ensureBytesAvailable(quint32 count);

private:
    template <typename T>
    T read();

    std::shared_ptr<QIODevice> device;
    QDataStream stream;
    bool openedHere = false;
};

}
