#pragma once

#include <QByteArray>
#include <QMetaType>

namespace velmo::network {

/// The two addresses that a game world offers. The numbers are those of the protocol.
enum class EConnectionType : qint32 { Protected = 0, Unprotected = 1 };

/// Which addresses are connected: one bit for each.
enum class EConnectionsUsed : qint32 { None = 0, Unprotected = 1, Protected = 2, Both = 3 };

enum class ECipherKind : quint8 {
    None = 0,
    /// Not enciphered as a whole; the login block inside is.
    Login = 1,
    Enciphered = 2,
};

/// How the payload is deflated; the numbers stand in the frame.
enum class ECompression : quint8 {
    None = 0,
    /// A stream of its own.
    Finish = 1,
    /// The next piece of one stream that goes on from packet to packet.
    Sync = 2,
};

/// The connections that an outgoing packet takes.
enum class ERouting : quint8 { Unset = 0, Unprotected = 1, Protected = 2, All = 3 };

/// Counts up to MaximumSequenceNumber, then starts again with 1. 0 stands on packets outside of any order.
using TPacketSequenceNumber = quint32;
constexpr TPacketSequenceNumber MaximumSequenceNumber = (1u << 30) - 1;

/// One packet of a game-server connection, on its way in or out.
struct TGameserverNetworkPacket {
    TGameserverNetworkPacket() = default;
    explicit TGameserverNetworkPacket(const QByteArray& payload) : payload(payload) {}

    QByteArray payload;
    TPacketSequenceNumber sequenceNumber = 0;
    /// Milliseconds of the session's clock; incoming packets only.
    quint64 receiveTime = 0;
    ECipherKind cipherKind = ECipherKind::None;
    ECompression compression = ECompression::None;
    /// Where it came in.
    EConnectionType connectionType = EConnectionType::Protected;
    /// Where it shall go out.
    ERouting routing = ERouting::Unset;
};

}

Q_DECLARE_METATYPE(velmo::network::TGameserverNetworkPacket)
