#pragma once

#include "server/bytes.h"

namespace localworld {

/// What a game server has sent and received during a session, in the file format that clients replay.
class TSessionRecording {
public:
    enum EDirection : quint8 { Sent = 'm', Received = 'c' };

    /// The date is in seconds since 1970.
    TSessionRecording(const QString& worldName, const QString& characterName, qint64 date);

    /// In the order of their times, which are milliseconds since the beginning. Those of one moment share a packet
    /// as long as it has room.
    void add(qint64 time, EDirection direction, const QByteArray& message);

    bool isEmpty() const { return packetStart == 0; }
    const QByteArray& file() const { return bytes; }

private:
    void beginPacket(qint64 time);

    QByteArray bytes;
    /// Of the last packet: where it stands, 0 for none yet.
    int packetStart = 0;
    qint64 packetTime = 0;
};

}
