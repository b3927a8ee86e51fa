#include "sessiondump/sessiondumpmessagereader.h"

#include "shared/files/iodevicereader.h"

#include <QtEndian>
#include <stdexcept>

namespace velmo::sessiondump {

void TSessiondumpMessageReader::readHeader()
{
    constexpr quint32 HeaderSize = 3;
    constexpr int LengthOffset = 1;
    const QByteArray head = device->readBytes(HeaderSize);
    info.direction = quint8(head[0]);
    if (info.direction != TSessiondumpMessageInfo::FromClient && info.direction != TSessiondumpMessageInfo::FromServer)
        throw std::runtime_error("Invalid magic bytes in message header");
    info.length = qFromLittleEndian<quint16>(head.constData() + LengthOffset);
    info.type = device->peekUInt8();
    info.bodyStartPosition = quint32(device->pos());
    info.endPosition = info.bodyStartPosition + info.length;
    info.valid = true;
}

void TSessiondumpMessageReader::skipToMessageEnd()
{
    if (!atMessageEnd())
        device->skipTo(info.endPosition);
    reset();
}

bool TSessiondumpMessageReader::atBodyStart() const
{
    return quint32(device->pos()) == info.bodyStartPosition;
}

bool TSessiondumpMessageReader::atMessageEnd() const
{
    return quint32(device->pos()) == info.endPosition;
}

bool TSessiondumpMessageReader::atOneBytePastBodyStart() const
{
    return quint32(device->pos()) == info.bodyStartPosition + 1;
}

QByteArray TSessiondumpMessageReader::readMessageBytes() const
{
    return info.valid ? device->peekBytes(info.length) : QByteArray();
}

}
