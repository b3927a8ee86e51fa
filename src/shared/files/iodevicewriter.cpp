#include "shared/files/iodevicewriter.h"

#include <limits>
#include <QIODevice>

namespace velmo::shared {

TIODeviceWriter::TIODeviceWriter(std::shared_ptr<QIODevice> device, QDataStream::ByteOrder byteOrder)
    : device(std::move(device)), stream(this->device.get())
{
    stream.setByteOrder(byteOrder);
}

TIODeviceWriter::~TIODeviceWriter()
{
    if (openedHere && device->isOpen())
        device->close();
}

bool TIODeviceWriter::isOpen() const
{
    return device->isOpen();
}

bool TIODeviceWriter::open(QIODevice::OpenMode mode)
{
    openedHere = true;
    return device->open(mode);
}

void TIODeviceWriter::close()
{
    device->close();
}

void TIODeviceWriter::writeUInt8(quint8 value)
{
    stream << value;
}

void TIODeviceWriter::writeUInt16(quint16 value)
{
    stream << value;
}

void TIODeviceWriter::writeUInt32(quint32 value)
{
    stream << value;
}

void TIODeviceWriter::writeUInt64(quint64 value)
{
    stream << value;
}

void TIODeviceWriter::writeShortString(const QString& text)
{
    const QByteArray bytes = text.left(std::numeric_limits<quint8>::max()).toLatin1();
    writeUInt8(quint8(bytes.size()));
    writeBytes(bytes);
}

void TIODeviceWriter::writeString(const QString& text)
{
    const QByteArray bytes = text.left(std::numeric_limits<quint16>::max()).toLatin1();
    writeUInt16(quint16(bytes.size()));
    writeBytes(bytes);
}

void TIODeviceWriter::writeBytes(const QByteArray& bytes)
{
    stream.writeRawData(bytes.constData(), bytes.size());
}

void TIODeviceWriter::writeBool(bool value)
{
    writeUInt8(value ? 1 : 0);
}

qint64 TIODeviceWriter::pos() const
{
    return device->pos();
}

qint64 TIODeviceWriter::size() const
{
    return device->size();
}

}
