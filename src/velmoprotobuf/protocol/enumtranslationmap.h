#pragma once

#include <QtGlobal>
#include <span>
#include <stdexcept>

namespace velmo::protocol {

/// Joins an enumeration of the protocol with the client's own, and so tells which values the client takes
/// from the server and sends to it. Any other value throws std::runtime_error.
class TEnumTranslationMap {
public:
    struct TPair {
        qint32 protocol;
        qint32 client;
    };

    /// The same numbers on both sides.
    constexpr TEnumTranslationMap(qint32 first, qint32 last) : first(first), last(last) {}
    /// The pairs live as long as the program.
    constexpr explicit TEnumTranslationMap(std::span<const TPair> pairs) : pairs(pairs) {}

    template <typename TClient = qint32>
    constexpr TClient toClient(qint32 protocolValue) const
    {
        return TClient(translate(protocolValue, &TPair::protocol, &TPair::client));
    }

    template <typename TClient>
    constexpr qint32 toProtocol(TClient clientValue) const
    {
        return translate(qint32(clientValue), &TPair::client, &TPair::protocol);
    }

private:
    constexpr qint32 translate(qint32 value, qint32 TPair::*from, qint32 TPair::*to) const
    {
        if (value >= first && value <= last)
            return value;
        for (const TPair& pair : pairs)
            if (pair.*from == value)
                return pair.*to;
        throw std::runtime_error("unhandled enum value");
    }

    qint32 first = 0;
    qint32 last = -1;
    std::span<const TPair> pairs;
};

}
