#pragma once

#include "server/bytes.h"

namespace localworld {

/// What a game server has sent during a session, in the file format that clients replay.
class TSessionRecording {
public:
    /// The date is in seconds since 1970.
    TSessionRecording(const QString& worldName, const QString& characterName, qint64 date);

    /// In the order of their times, which are milliseconds since the beginning.
    void add(qint64 time, const QByteArray& message);

    const QByteArray& file() const { return bytes; }

private:
    QByteArray bytes;
};

}
