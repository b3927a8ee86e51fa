#pragma once

#include "sessiondump/sessiondumpmessagereader.h"
#include "sessiondump/sessiondumpmetadatareader.h"
#include "sessiondump/sessiondumppacketreader.h"

namespace velmo::sessiondump {

class TSessiondumpFactory;

/// Owns the three readers of one recorded session, which share the device and its position.
class TSessiondumpReader {
public:
    enum EState { Closed = 0, Open = 1, MetadataRead = 2 };

    /// Without a factory there are no readers.
    TSessiondumpReader(std::shared_ptr<shared::TIODeviceReader> device,
                       const std::shared_ptr<TSessiondumpFactory>& factory);

    void open();
    /// For good: a closed reader isn't opened again.
    void close();
    /// Whether nothing more is in the file by now; a single byte counts as nothing.
    bool atEnd() const;
    EState state() const { return readerState; }
    /// Reads them as far as the file goes; they may still be incomplete.
    TSessiondumpMetadata readMetadata();

    const std::shared_ptr<TSessiondumpMetadataReader>& metadataReader() const { return metadata; }
    const std::shared_ptr<TSessiondumpPacketReader>& packetReader() const { return packets; }
    const std::shared_ptr<TSessiondumpMessageReader>& messageReader() const { return messages; }

private:
    const std::shared_ptr<shared::TIODeviceReader> device;
    std::shared_ptr<TSessiondumpMetadataReader> metadata;
    std::shared_ptr<TSessiondumpPacketReader> packets;
    std::shared_ptr<TSessiondumpMessageReader> messages;
    EState readerState = Closed;
    bool wasClosed = false;
};

}
