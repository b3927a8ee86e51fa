#pragma once

#include <memory>

namespace velmo::shared {
class TIODeviceReader;
}
namespace velmo::protocol {
class TProtocolServerMessageProcessor;
}

namespace velmo::sessiondump {

class TSessiondumpMessageProcessor;
class TSessiondumpMessageReader;
class TSessiondumpMetadataReader;
class TSessiondumpPacketProcessor;
class TSessiondumpPacketReader;
class TSessiondumpProcessor;
class TSessiondumpReader;

/// Joins the readers and processors of a recorded session. Create it with std::make_shared.
class TSessiondumpFactory : public std::enable_shared_from_this<TSessiondumpFactory> {
public:
    using TDevice = std::shared_ptr<shared::TIODeviceReader>;

    std::shared_ptr<TSessiondumpMetadataReader> createMetadataReader(const TDevice& device) const;
    std::shared_ptr<TSessiondumpPacketReader> createPacketReader(const TDevice& device) const;
    std::shared_ptr<TSessiondumpMessageReader> createMessageReader(const TDevice& device) const;
    std::shared_ptr<TSessiondumpReader> createReader(const TDevice& device);

    std::shared_ptr<TSessiondumpMessageProcessor> createMessageProcessor(
        const std::shared_ptr<TSessiondumpMessageReader>& messageReader,
        const std::shared_ptr<protocol::TProtocolServerMessageProcessor>& serverMessageProcessor) const;
    std::shared_ptr<TSessiondumpPacketProcessor>
    createPacketProcessor(const std::shared_ptr<TSessiondumpPacketReader>& packetReader,
                          const std::shared_ptr<TSessiondumpMessageProcessor>& messageProcessor) const;
    /// Decodes everything. The server message processor reads from the same device.
    std::shared_ptr<TSessiondumpProcessor>
    createProcessor(const TDevice& device,
                    const std::shared_ptr<protocol::TProtocolServerMessageProcessor>& serverMessageProcessor);
};

}
