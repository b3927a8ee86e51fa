#include "shared/files/iodevicereader.h"

#include <cmath>
#include <QTcpSocket>
#include <stdexcept>

namespace velmo::shared {

namespace {
constexpr quint32 ScratchSize = 1024 * 1024;
/// The raw value that stands for 0 in a scaled decimal.
constexpr qint64 DecimalZero = 0x7fffffff;
constexpr char NotEnoughBytes[] = "not enough bytes available";
}

TIODeviceReader::TIODeviceReader(std::shared_ptr<QIODevice> device, QDataStream::ByteOrder byteOrder)
    : device(std::move(device)), stream(this->device.get())
{
    stream.setByteOrder(byteOrder);
}

TIODeviceReader::~TIODeviceReader()
{
    if (openedHere && device->isOpen())
        device->close();
}

bool TIODeviceReader::isOpen() const
{
    return device->isOpen();
}

bool TIODeviceReader::open(QIODevice::OpenMode mode)
{
    openedHere = true;
    return device->open(mode);
}

void TIODeviceReader::close()
{
    device->close();
}

template <typename T>
T TIODeviceReader::read()
{
    ensureBytesAvailable(sizeof(T));
    T value = 0;
    stream >> value;
    return value;
}

quint8 TIODeviceReader::readUInt8()
{
    return read<quint8>();
}

quint8 TIODeviceReader::peekUInt8()
{
    return quint8(peekBytes(1).at(0));
}

quint16 TIODeviceReader::readUInt16()
{
    return read<quint16>();
}

quint32 TIODeviceReader::readUInt32()
{
    return read<quint32>();
}

quint64 TIODeviceReader::readUInt64()
{
    return read<quint64>();
}

qint8 TIODeviceReader::readInt8()
{
    return read<qint8>();
}

qint16 TIODeviceReader::readInt16()
{
    return read<qint16>();
}

qint32 TIODeviceReader::readInt32()
{
    return qint32(readUInt32());
}

QString TIODeviceReader::readShortString()
{
    return QString::fromLatin1(readBytes(readUInt8()));
}

QString TIODeviceReader::readString()
{
    return QString::fromLatin1(readBytes(readUInt16()));
}

QByteArray TIODeviceReader::readBytes(quint32 count)
{
    ensureBytesAvailable(count);
    QByteArray bytes(int(count), Qt::Uninitialized);
    if (stream.readRawData(bytes.data(), bytes.size()) != bytes.size())
        throw std::runtime_error(NotEnoughBytes);
    return bytes;
}

QByteArray TIODeviceReader::peekBytes(quint32 count)
{
    ensureBytesAvailable(count);
    return device->peek(count);
}

bool TIODeviceReader::readBool()
{
    return readUInt8() != 0;
}

double TIODeviceReader::readDouble()
{
    const quint8 decimalPlaces = readUInt8();
    return double(readUInt32() - DecimalZero) / std::pow(10.0, decimalPlaces);
}

qint64 TIODeviceReader::bytesAvailable() const
{
    return device->bytesAvailable();
}

bool TIODeviceReader::hasBytesAvailable(quint32 count)
{
    if (count > ScratchSize)
        return bytesAvailable() >= count;

    // Only a peek tells whether the bytes can be read. Its target is never looked at, so one for each thread does.
    thread_local QByteArray scratch(ScratchSize, Qt::Uninitialized);
    return device->peek(scratch.data(), count) == count;
}

bool TIODeviceReader::atEnd() const
{
    return quint32(pos()) >= quint32(size() - 1);
}

bool TIODeviceReader::seek(quint32 position)
{
    return device->seek(position);
}

void TIODeviceReader::skipTo(quint32 position)
{
    if (pos() > position)
        throw std::runtime_error("can't skip. pos is already bigger than skip position.");
    readBytes(quint32(position - pos()));
}

qint64 TIODeviceReader::pos() const
{
    return device->pos();
}

qint64 TIODeviceReader::size() const
{
    return device->size();
}

void TIODeviceReader::ensureBytesAvailable(quint32 count)
{
    const auto* socket = qobject_cast<QTcpSocket*>(device.get());
    if (socket && socket->state() == QAbstractSocket::UnconnectedState)
        throw std::runtime_error("attempting to read from unconnected socket");
    if (!hasBytesAvailable(count))
        throw std::runtime_error(NotEnoughBytes);
}

}
