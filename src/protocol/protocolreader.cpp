#include "protocol/protocolreader.h"

#include "shared/colors.h"

#include <algorithm>

namespace velmo::protocol {

namespace {

// Most messages are a few bytes long, a map has thousands: pieces grow while a message goes on.
constexpr quint32 FirstPieceSize = 256;
constexpr quint32 LargestPieceSize = 64 * 1024;

}

TProtocolReader::TProtocolReader(std::shared_ptr<shared::TIODeviceReader> ioDeviceReader)
    : device(std::move(ioDeviceReader)), nextPieceSize(FirstPieceSize)
{
}

void TProtocolReader::synchronize()
{
    const auto* start = reinterpret_cast<const uchar*>(piece.constData());
    if (next != nullptr && next != start)
        device->skipTo(quint32(device->pos()) + quint32(next - start));
    next = end = nullptr;
    nextPieceSize = FirstPieceSize;
}

void TProtocolReader::fetch(quint32 count)
{
    const quint32 size = nextPieceSize;
    synchronize();
    const auto available = std::min<qint64>(device->bytesAvailable(), size);
    piece = device->peekBytes(std::max(count, quint32(available)));
    next = reinterpret_cast<const uchar*>(piece.constData());
    end = next + piece.size();
    nextPieceSize = std::min(size * 2, LargestPieceSize);
}

std::string TProtocolReader::readString()
{
    const quint16 length = readUInt16();
    return QString::fromLatin1(reinterpret_cast<const char*>(take(length)), length).toStdString();
}

std::string TProtocolReader::readByteString()
{
    return readBytes(readUInt32());
}

std::string TProtocolReader::readBytes(quint32 count)
{
    return {reinterpret_cast<const char*>(take(count)), count};
}

double TProtocolReader::readDecimal()
{
    synchronize();
    return device->readDouble();
}

worldmap::TWorldMapCoordinate TProtocolReader::readPosition(quint16 x)
{
    if (x == XNotReadYet)
        x = readUInt16();
    const quint16 y = readUInt16();
    return {x, y, readUInt8()};
}

QColor TProtocolReader::readColor()
{
    return shared::colorFromEightBitIndex(readUInt8());
}

}
