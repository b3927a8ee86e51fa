#pragma once

#include "shared/namespaces.h"

#include <memory>
#include <QDataStream>

namespace velmo::shared {

/// Writes what TIODeviceReader reads. It reports no errors: ask the device where they matter.
class TIODeviceWriter {
public:
    /// Doesn't open the device.
    TIODeviceWriter(std::shared_ptr<QIODevice> device, QDataStream::ByteOrder byteOrder);
    TIODeviceWriter(const TIODeviceWriter&) = delete;
    TIODeviceWriter& operator=(const TIODeviceWriter&) = delete;
    /// Closes the device if open was called here.
    virtual ~TIODeviceWriter();

    virtual bool isOpen() const;
    virtual bool open(QIODevice::OpenMode mode);
    virtual void close();

    virtual void writeUInt8(quint8 value);
    virtual void writeUInt16(quint16 value);
    virtual void writeUInt32(quint32 value);
    virtual void writeUInt64(quint64 value);

    /// Latin-1 after a length of 8 bits; cut to 255 characters.
    virtual void writeShortString(const QString& text);
    /// Latin-1 after a length of 16 bits; cut to 65,535 characters.
    virtual void writeString(const QString& text);
    /// Without a length.
    virtual void writeBytes(const QByteArray& bytes);
    virtual void writeBool(bool value);

    virtual qint64 pos() const;
    virtual qint64 size() const;

private:
    std::shared_ptr<QIODevice> device;
    QDataStream stream;
    bool openedHere = false;
};

}
