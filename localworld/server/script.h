#pragma once

#include "server/gameserver.h"

#include <map>

namespace localworld {

/// What happens in a world that only repeats itself. Each line of a script names an occasion, "login" or the type of
/// a client message, and then the messages that the server sends in one packet:
///
///     # The player enters the world, and is greeted.
///     15   15
///     15   180 22 "Welcome"
///
/// A number is a byte, with ":16" or ":32" behind it a wider one; one with a point is sent with its decimal places;
/// a text in quotes has its length before it.
class TScript {
public:
    /// Throws std::runtime_error with the part of a line that makes no sense.
    explicit TScript(const QByteArray& text);

    /// The packets of an occasion, in order.
    std::vector<QByteArray> packets(const QByteArray& occasion) const;

    /// The server keeps a copy.
    void play(TGameServer& server) const;

private:
    std::multimap<QByteArray, QByteArray> packetsByOccasion;
};

}
