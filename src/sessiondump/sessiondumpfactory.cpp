#include "sessiondump/sessiondumpfactory.h"

#include "sessiondump/sessiondumpmessageprocessor.h"
#include "sessiondump/sessiondumpprocessor.h"

namespace velmo::sessiondump {

using std::make_shared;

std::shared_ptr<TSessiondumpMetadataReader> TSessiondumpFactory::createMetadataReader(const TDevice& device) const
{
    return make_shared<TSessiondumpMetadataReader>(device);
}

std::shared_ptr<TSessiondumpPacketReader> TSessiondumpFactory::createPacketReader(const TDevice& device) const
{
    return make_shared<TSessiondumpPacketReader>(device);
}

std::shared_ptr<TSessiondumpMessageReader> TSessiondumpFactory::createMessageReader(const TDevice& device) const
{
    return make_shared<TSessiondumpMessageReader>(device);
}

std::shared_ptr<TSessiondumpReader> TSessiondumpFactory::createReader(const TDevice& device)
{
    return make_shared<TSessiondumpReader>(device, shared_from_this());
}

std::shared_ptr<TSessiondumpMessageProcessor> TSessiondumpFactory::createMessageProcessor(
    const std::shared_ptr<TSessiondumpMessageReader>& messageReader,
    const std::shared_ptr<protocol::TProtocolServerMessageProcessor>& serverMessageProcessor) const
{
    return make_shared<TSessiondumpMessageProcessor>(messageReader, serverMessageProcessor);
}

std::shared_ptr<TSessiondumpPacketProcessor>
TSessiondumpFactory::createPacketProcessor(const std::shared_ptr<TSessiondumpPacketReader>& packetReader,
                                           const std::shared_ptr<TSessiondumpMessageProcessor>& messageProcessor) const
{
    return make_shared<TSessiondumpPacketProcessor>(packetReader, messageProcessor);
}

std::shared_ptr<TSessiondumpProcessor> TSessiondumpFactory::createProcessor(
    const TDevice& device, const std::shared_ptr<protocol::TProtocolServerMessageProcessor>& serverMessageProcessor)
{
    const auto reader = createReader(device);
    return make_shared<TSessiondumpProcessor>(
        reader, createPacketProcessor(reader->packetReader(),
                                      createMessageProcessor(reader->messageReader(), serverMessageProcessor)));
}

}
