#pragma once

#include "sessiondump/sessiondumppacketprocessor.h"
#include "sessiondump/sessiondumpreader.h"

namespace velmo::sessiondump {

/// Turns a recorded session into messages, packet by packet, and never runs ahead of what the file holds.
/// After a std::runtime_error it can't go on: the position is lost.
class TSessiondumpProcessor {
public:
    /// The packet processor uses the packet reader of this reader.
    TSessiondumpProcessor(std::shared_ptr<TSessiondumpReader> reader,
                          std::shared_ptr<TSessiondumpPacketProcessor> packetProcessor);

    /// Before the first packet is decoded, and once the metadata are complete: they tell how.
    void open();
    bool atEnd() const { return dump->atEnd(); }
    /// In milliseconds; packets of exactly that time are processed.
    void processPacketsUntil(qint64 limit);
    void processNextPacket() { packetProcessor->processPacket(); }
    bool isNextPacketReady();
    TSessiondumpPacketInfo nextPacketInfo() const { return packetProcessor->nextPacketInfo(); }
    TSessiondumpPacketInfo currentPacketInfo() const { return packetProcessor->currentPacketInfo(); }
    TSessiondumpMetadata readMetadata() { return dump->readMetadata(); }
    const std::shared_ptr<TSessiondumpReader>& reader() const { return dump; }

private:
    const std::shared_ptr<TSessiondumpReader> dump;
    const std::shared_ptr<TSessiondumpPacketProcessor> packetProcessor;
};

}
