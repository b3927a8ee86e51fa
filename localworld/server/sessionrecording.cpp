#include "server/sessionrecording.h"

namespace localworld {

namespace {

constexpr quint16 Version = 5;
/// A packet's length counts all that follows it: the type, the time and the messages.
constexpr int SizeUpToLength = 5, SizeOfTypeAndTime = 5;
constexpr int LargestPayload = 0xFFFF;

QByteArray shortText(const QString& text)
{
    const QByteArray latin = text.toLatin1();
    return TByteWriter().u8(quint8(latin.size())).raw(latin);
}

}

TSessionRecording::TSessionRecording(const QString& worldName, const QString& characterName, qint64 date)
{
    constexpr int Unused = 0;
    const QByteArray metadata = TByteWriter()
                                    .u16(Version)
                                    .u32(Unused)
                                    .u32(Unused)
                                    .u32(quint32(date))
                                    .raw(shortText(worldName))
                                    .u32(Unused)
                                    .raw(shortText(characterName))
                                    .u8(quint8(Unused))
                                    .raw(shortText({}))
                                    .u16(Unused)
                                    .u16(Unused);
    bytes = TByteWriter().raw("dmp").u16(quint16(metadata.size())).raw(metadata);
}

void TSessionRecording::add(qint64 time, EDirection direction, const QByteArray& message)
{
    const QByteArray entry = TByteWriter().u8(direction).u16(quint16(message.size())).raw(message);
    const auto length = [this] { return bytes.size() - packetStart - SizeUpToLength; };
    if (packetStart == 0 || time != packetTime || length() + entry.size() > SizeOfTypeAndTime + LargestPayload)
        beginPacket(time);
    bytes += entry;
    qToLittleEndian(quint32(length()), bytes.data() + packetStart + 1);
}

void TSessionRecording::beginPacket(qint64 time)
{
    constexpr quint8 PacketType = 1;
    packetStart = bytes.size();
    packetTime = time;
    bytes += TByteWriter().u8(quint8('p')).u32(SizeOfTypeAndTime).u8(PacketType).u32(quint32(time));
}

}
