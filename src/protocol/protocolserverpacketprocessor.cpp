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

bool TProtocolServerPacketProcessor::processPacket(const network::TGameserverNetworkPacket& packet)
{
    if (stopped)
        return true;

    bool isReadable = true;
    stream->append(packet.payload);
    try {
        while (!stopped && !stream->atEnd())
            messageProcessor->processMessage(packet.receiveTime, packet.sequenceNumber, packet.connectionType);
    } catch (const std::exception& error) {
        log.critical(QStringLiteral("Rest of a packet dropped: %1").arg(error.what()));
        stream->seek(stream->size());
        isReadable = false;
    }
    stream->discardReadData();
    return isReadable;
}

}
