#include "sessiondump/sessiondumppacketreader.h"

#include "shared/files/iodevicereader.h"

#include <stdexcept>

namespace velmo::sessiondump {

namespace {

constexpr quint32 HeaderSize = 10;
/// The type and the time belong to the length.
constexpr quint32 SmallestLength = 5;

}

void TSessiondumpPacketReader::readHeader()
{
    if (!device->hasBytesAvailable(HeaderSize))
        return;

    info.startPosition = device->pos();
    if (device->readUInt8() != 'p')
        throw std::runtime_error("Magic byte of sessiondump packet is invalid");
    info.length = device->readUInt32();
    if (info.length < SmallestLength)
        throw std::runtime_error("A packet of the recording is shorter than its own head.");
    info.endPosition = quint32(device->pos()) + info.length;
    info.type = device->readUInt8();
    if (info.type != 1 && info.type != 2)
        throw std::runtime_error("Packet type of sessiondump packet is invalid");
    info.time = device->readUInt32();
    info.payloadStartPosition = quint32(device->pos());
    info.payloadLength = info.endPosition - info.payloadStartPosition;
    info.valid = true;
}

void TSessiondumpPacketReader::skipToPacketEnd()
{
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
