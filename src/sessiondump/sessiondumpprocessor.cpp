#include "sessiondump/sessiondumpprocessor.h"

namespace velmo::sessiondump {

TSessiondumpProcessor::TSessiondumpProcessor(std::shared_ptr<TSessiondumpReader> reader,
                                             std::shared_ptr<TSessiondumpPacketProcessor> packetProcessor)
    : dump(std::move(reader)), packetProcessor(std::move(packetProcessor))
{
}

void TSessiondumpProcessor::open()
{
    dump->open();
    packetProcessor->setMessageEncoding(dump->readMetadata().messageEncoding);
}

void TSessiondumpProcessor::processPacketsUntil(qint64 limit)
{
    while (isNextPacketReady() && nextPacketInfo().time <= limit)
        processNextPacket();
}

bool TSessiondumpProcessor::isNextPacketReady()
{
    const auto& metadata = dump->metadataReader();
    return metadata && metadata->isComplete() && !atEnd() && packetProcessor->isPacketReady();
}

}
