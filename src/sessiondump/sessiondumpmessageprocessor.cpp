#include "sessiondump/sessiondumpmessageprocessor.h"

#include "protocol/protocolservermessageprocessor.h"

#include <stdexcept>

namespace velmo::sessiondump {

namespace {

// What a live session learns from the connection.
constexpr network::TPacketSequenceNumber SequenceNumber = 0;
constexpr auto Connection = network::EConnectionType::Unprotected;

}

TSessiondumpMessageProcessor::TSessiondumpMessageProcessor(
    std::shared_ptr<TSessiondumpMessageReader> messageReader,
    std::shared_ptr<protocol::TProtocolServerMessageProcessor> serverMessageProcessor)
    : messageReader(std::move(messageReader)), serverMessageProcessor(std::move(serverMessageProcessor))
{
}

TSessiondumpMessageInfo TSessiondumpMessageProcessor::readHeader(const TSessiondumpPacketInfo& packet)
{
    if (!messageReader->isHeaderRead())
        messageReader->readHeader();
    const TSessiondumpMessageInfo message = messageReader->messageInfo();
    if (message.endPosition > packet.endPosition)
        throw std::runtime_error("A message of the recording reaches beyond its packet.");
    return message;
}

void TSessiondumpMessageProcessor::processMessage(const TSessiondumpPacketInfo& packet)
{
    TSessiondumpMessageInfo message = readHeader(packet);
    message.packetTime = packet.time;
    if (message.direction == TSessiondumpMessageInfo::FromServer)
        processServerMessage(message);
    else if (messageEncoding == EMessageEncoding::Raw)
        serverMessageProcessor->processClientMessage();
    messageReader->skipToMessageEnd();
}

void TSessiondumpMessageProcessor::processServerMessage(const TSessiondumpMessageInfo& message)
{
    const auto time = quint64(message.packetTime);
    if (messageEncoding == EMessageEncoding::Raw)
        serverMessageProcessor->processMessage(time, SequenceNumber, Connection);
    else if (messageEncoding == EMessageEncoding::Serialized)
        serverMessageProcessor->processSerializedMessage(message.length, time, SequenceNumber, Connection);

    // Of a message that this version doesn't know only the type is read.
    if (!messageReader->atMessageEnd() && !messageReader->atOneBytePastBodyStart())
        throw std::runtime_error("Sessiondump message was not consumed completely");
}

TLightweightSessiondumpMessageProcessor::TLightweightSessiondumpMessageProcessor(
    std::shared_ptr<TSessiondumpMessageReader> messageReader, TCallback callback)
    : TSessiondumpMessageProcessor(std::move(messageReader), nullptr)
    , callback(std::move(callback))
    , readMessageBytes([reader = this->messageReader] { return reader->readMessageBytes(); })
{
}

void TLightweightSessiondumpMessageProcessor::processMessage(const TSessiondumpPacketInfo& packet)
{
    callback(packet, readHeader(packet), readMessageBytes);
    messageReader->skipToMessageEnd();
}

}
