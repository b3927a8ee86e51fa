#pragma once

#include "shared/countinglog.h"

#include <memory>

namespace velmo::network {
class TUnencryptedRawMessageStream;
struct TGameserverNetworkPacket;
}

namespace velmo::protocol {

class TProtocolServerMessageProcessor;

/// Takes all messages out of a deciphered packet. What can't be read ends its packet, not the session: the rest of
/// the payload is dropped and the next packet starts afresh.
class TProtocolServerPacketProcessor {
public:
    /// The message processor reads from the stream.
    TProtocolServerPacketProcessor(std::shared_ptr<network::TUnencryptedRawMessageStream> stream,
                                   std::shared_ptr<TProtocolServerMessageProcessor> messageProcessor);

    /// False when something in it couldn't be read.
    bool processPacket(const network::TGameserverNetworkPacket& packet);

    /// Ignores everything from now on, also the rest of a packet that is being read.
    void stop() { stopped = true; }

private:
    std::shared_ptr<network::TUnencryptedRawMessageStream> stream;
    std::shared_ptr<TProtocolServerMessageProcessor> messageProcessor;
    shared::TCountingLog log;
    bool stopped = false;
};

}
