#pragma once

#include "network/gameservernetworkpacket.h"

#include <memory>

namespace velmo::shared {
class TCompressionHelper;
class TXteaHelper;
}

namespace velmo::network {

/// Turns the payload of a packet into the bytes of its messages, and back. Give it the incoming packets in their
/// order: the inflater may keep its state from one to the next.
class TGameserverNetworkPacketRawDataProcessor {
public:
    TGameserverNetworkPacketRawDataProcessor(std::shared_ptr<shared::TXteaHelper> xteaHelper,
                                             std::shared_ptr<shared::TCompressionHelper> compressionHelper);

    /// Deciphers, cuts to the inner length and inflates. Throws an std::exception when one of these fails.
    void transformIncoming(TGameserverNetworkPacket& packet);

    /// Enciphers, except for logins. Throws std::length_error for what no packet can hold.
    void transformOutgoing(TGameserverNetworkPacket& packet);

private:
    void inflate(TGameserverNetworkPacket& packet);

    std::shared_ptr<shared::TXteaHelper> xteaHelper;
    std::shared_ptr<shared::TCompressionHelper> compressionHelper;
};

}
