#include "sessiondump/sessiondumppacketprocessor.h"

#include "sessiondump/sessiondumpmessageprocessor.h"

#include <stdexcept>

namespace velmo::sessiondump {

TSessiondumpPacketProcessor::TSessiondumpPacketProcessor(std::shared_ptr<TSessiondumpPacketReader> packetReader,
                                                         std::shared_ptr<TSessiondumpMessageProcessor> messageProcessor)
    : packetReader(std::move(packetReader)), messageProcessor(std::move(messageProcessor))
{
}

void TSessiondumpPacketProcessor::processPacket()
{
    if (!packetReader->isHeaderRead())
        throw std::runtime_error("Packet header has not been read yet");
    currentPacket = packetReader->packetInfo();
    while (hasMoreMessages())
        messageProcessor->processMessage(currentPacket);
    packetReader->skipToPacketEnd();
}

bool TSessiondumpPacketProcessor::isPacketReady()
{
    if (!packetReader->isHeaderRead())
        packetReader->readHeader();
    return packetReader->isPacketComplete();
}

bool TSessiondumpPacketProcessor::hasMoreMessages() const
{
    return !packetReader->atPacketEnd();
}

TSessiondumpPacketInfo TSessiondumpPacketProcessor::nextPacketInfo() const
{
    if (!packetReader->isHeaderRead())
        throw std::runtime_error("Next packet header has not been read");
    return packetReader->packetInfo();
}

void TSessiondumpPacketProcessor::setMessageEncoding(quint32 encoding)
{
    messageProcessor->setMessageEncoding(encoding);
}

}
