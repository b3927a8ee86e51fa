#include "server/sessionrecording.h"

namespace localworld {

namespace {

constexpr quint16 Version = 5;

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

void TSessionRecording::add(qint64 time, const QByteArray& message)
{
    constexpr quint8 PacketType = 1;
    const QByteArray content = TByteWriter().u8(quint8('m')).u16(quint16(message.size())).raw(message);
    constexpr int TypeAndTime = 5;
    bytes += TByteWriter()
                 .u8(quint8('p'))
                 .u32(quint32(content.size() + TypeAndTime))
                 .u8(PacketType)
                 .u32(quint32(time))
                 .raw(content);
}

}
