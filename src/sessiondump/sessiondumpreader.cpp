#include "sessiondump/sessiondumpreader.h"

#include "sessiondump/sessiondumpfactory.h"
#include "shared/files/iodevicereader.h"

namespace velmo::sessiondump {

TSessiondumpReader::TSessiondumpReader(std::shared_ptr<shared::TIODeviceReader> device,
                                       const std::shared_ptr<TSessiondumpFactory>& factory)
    : device(std::move(device))
{
    if (!factory)
        return;
    metadata = factory->createMetadataReader(this->device);
    packets = factory->createPacketReader(this->device);
    messages = factory->createMessageReader(this->device);
}

void TSessiondumpReader::open()
{
    if (readerState != Closed || wasClosed)
        return;
    if (!device->isOpen())
        device->open(QIODevice::ReadOnly);
    readerState = Open;
}

void TSessiondumpReader::close()
{
    device->close();
    readerState = Closed;
    wasClosed = true;
    metadata.reset();
}

bool TSessiondumpReader::atEnd() const
{
    // Not by the size, for which a plain file would ask the system with each packet.
    return !device->hasBytesAvailable(2);
}

TSessiondumpMetadata TSessiondumpReader::readMetadata()
{
    open();
    if (!metadata)
        return {};
    if (!metadata->isComplete()) {
        metadata->read();
        if (metadata->isComplete())
            readerState = MetadataRead;
    }
    return metadata->metadata();
}

}
