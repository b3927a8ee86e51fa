#pragma once

#include "network/gameservernetworkpacket.h"

#include <memory>

namespace velmo::network {
class TUnencryptedRawMessageStream;
}

namespace velmo::protobuf::protocol {
class GameclientMessage;
}

namespace velmo::protocol {

class TProtobufClientMessageTranslator;

/// Packs each client message into a network packet of its own, which says how it is enciphered and, unless it is a
/// login, which connections it takes.
class TProtocolClientMessageProcessor {
public:
    /// The translator writes into the stream, which is empty between two messages.
    TProtocolClientMessageProcessor(std::shared_ptr<TProtobufClientMessageTranslator> translator,
                                    std::shared_ptr<network::TUnencryptedRawMessageStream> stream);

    /// Throws what the translator throws.
    network::TGameserverNetworkPacket
    processMessage(const std::shared_ptr<protobuf::protocol::GameclientMessage>& message);

private:
    std::shared_ptr<TProtobufClientMessageTranslator> translator;
    std::shared_ptr<network::TUnencryptedRawMessageStream> stream;
};

}
