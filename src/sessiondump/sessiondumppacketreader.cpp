#include "sessiondump/sessiondumppacketreader.h"

#include "shared/files/iodevicereader.h"

#include <QtEndian>
#include <stdexcept>

namespace velmo::sessiondump {

namespace {

constexpr quint32 HeaderSize = 10;
constexpr int LengthOffset = 1, TypeOffset = 5, TimeOffset = 6;
/// The type and the time belong to the length.
constexpr quint32 SmallestLength = 5;

}

void TSessiondumpPacketReader::readHeader()
{
    if (!device->hasBytesAvailable(HeaderSize))
        return;

    // In one piece, since each read asks the device anew what it has.
    info.startPosition = device->pos();
    const QByteArray head = device->readBytes(HeaderSize);
    if (head[0] != 'p')
        throw std::runtime_error("Magic byte of sessiondump packet is invalid");
    info.length = qFromLittleEndian<quint32>(head.constData() + LengthOffset);
    if (info.length < SmallestLength)
        throw std::runtime_error("A packet of the recording is shorter than its own head.");
    info.type = quint8(head[TypeOffset]);
    if (info.type != 1 && info.type != 2)
        throw std::runtime_error("Packet type of sessiondump packet is invalid");
    info.time = qFromLittleEndian<quint32>(head.constData() + TimeOffset);
    info.payloadStartPosition = quint32(info.startPosition) + HeaderSize;
    info.payloadLength = info.length - SmallestLength;
    info.endPosition = info.payloadStartPosition + info.payloadLength;
    info.valid = true;
}

void TSessiondumpPacketReader::skipToPacketEnd()
{
    if (!atPacketEnd())
        device->skipTo(info.endPosition);
    reset();
}

bool TSessiondumpPacketReader::atPacketEnd() const
{
    return quint32(device->pos()) == info.endPosition;
}

bool TSessiondumpPacketReader::isPacketComplete() const
{
    return info.valid && quint32(device->pos()) == info.payloadStartPosition &&
           device->hasBytesAvailable(info.payloadLength);
}

}
