#include "network/gameserverpacketcodec.h"

#include <QIODevice>
#include <QtEndian>
#include <stdexcept>

namespace velmo::network {

namespace {

constexpr int SizeBytes = 2;
constexpr int SequenceBytes = 4;
constexpr int CompressionShift = 30;

}

QByteArray TGameserverPacketCodec::encode(const TGameserverNetworkPacket& packet)
{
    if (packet.payload.size() > MaximumPayloadSize)
        throw std::length_error("packet too long");

    QByteArray frame(SizeBytes + SequenceBytes, Qt::Uninitialized);
    qToLittleEndian(quint16(SequenceBytes + packet.payload.size()), frame.data());
    qToLittleEndian((packet.sequenceNumber & MaximumSequenceNumber) | quint32(packet.compression) << CompressionShift,
                    frame.data() + SizeBytes);
    return frame + packet.payload;
}

std::optional<TGameserverNetworkPacket> TGameserverPacketCodec::takePacket(QIODevice& device)
{
    if (device.bytesAvailable() < SizeBytes)
        return {};

    char header[SizeBytes];
    device.peek(header, SizeBytes);
    const int size = qFromLittleEndian<quint16>(header);
    if (size < SequenceBytes)
        throw std::runtime_error("packet without a sequence number");
    if (device.bytesAvailable() < SizeBytes + size)
        return {};

    char frameHeader[SizeBytes + SequenceBytes];
    device.read(frameHeader, sizeof frameHeader);
    const auto sequence = qFromLittleEndian<quint32>(frameHeader + SizeBytes);
    TGameserverNetworkPacket packet(device.read(size - SequenceBytes));
    packet.sequenceNumber = sequence & MaximumSequenceNumber;
    packet.compression = ECompression(sequence >> CompressionShift);
    return packet;
}

}
