#pragma once

#include "network/gameservernetworkpacket.h"

#include <optional>

class QIODevice;

namespace velmo::network {

/// The frames in which packets travel on a game-server connection, in both directions and on both ends of it.
/// All numbers are little-endian:
///
///     16 bits  number of bytes that follow
///     32 bits  sequence number in the low 30 bits, compression in the top two
///              payload
class TGameserverPacketCodec {
public:
    static constexpr int MaximumPayloadSize = 0xFFFF - 4;

    /// Throws std::length_error for a payload that no frame can hold.
    static QByteArray encode(const TGameserverNetworkPacket& packet);

    /// Takes the next packet off the device, or leaves the device alone while the frame is not complete.
    /// Throws std::runtime_error for a frame that can't be one: nothing behind it can be read any more.
    static std::optional<TGameserverNetworkPacket> takePacket(QIODevice& device);
};

}
