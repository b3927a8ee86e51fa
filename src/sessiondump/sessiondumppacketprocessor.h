#pragma once

#include "sessiondump/sessiondumppacketreader.h"

namespace velmo::sessiondump {

class TSessiondumpMessageProcessor;

/// Hands the messages of one packet after the other to its message processor.
class TSessiondumpPacketProcessor {
public:
    TSessiondumpPacketProcessor(std::shared_ptr<TSessiondumpPacketReader> packetReader,
                                std::shared_ptr<TSessiondumpMessageProcessor> messageProcessor);

    /// Throws std::runtime_error when no head is read, and for what the message processor can't take.
    void processPacket();
    /// Reads the next head if needed. False until the file holds the whole packet.
    bool isPacketReady();
    bool hasMoreMessages() const;
    /// Throws std::runtime_error when no head is read.
    TSessiondumpPacketInfo nextPacketInfo() const;
    /// The last one that was processed.
    const TSessiondumpPacketInfo& currentPacketInfo() const { return currentPacket; }
    void setMessageEncoding(quint32 encoding);

private:
    const std::shared_ptr<TSessiondumpPacketReader> packetReader;
    const std::shared_ptr<TSessiondumpMessageProcessor> messageProcessor;
    TSessiondumpPacketInfo currentPacket;
};

}
