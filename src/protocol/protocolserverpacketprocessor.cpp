#include "protocol/protocolserverpacketprocessor.h"

#include "network/unencryptedrawmessagestream.h"
#include "protocol/protocolservermessageprocessor.h"

#include <QDebug>

namespace velmo::protocol {

TProtocolServerPacketProcessor::TProtocolServerPacketProcessor(
    std::shared_ptr<network::TUnencryptedRawMessageStream> stream,
    std::shared_ptr<TProtocolServerMessageProcessor> messageProcessor)
    : stream(std::move(stream)), messageProcessor(std::move(messageProcessor))
{
}

void TProtocolServerPacketProcessor::processPacket(const network::TGameserverNetworkPacket& packet)
{
    if (stopped)
        return;

    stream->append(packet.payload);
    try {
        while (!stopped && !stream->atEnd())
            messageProcessor->processMessage(packet.receiveTime, packet.sequenceNumber, packet.connectionType);
    } catch (const std::exception& error) {
        log.critical(QStringLiteral("Rest of a packet dropped: %1").arg(error.what()));
        stream->seek(stream->size());
    }
    stream->discardReadData();
}

}
