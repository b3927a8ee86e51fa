#pragma once

#include "shared/files/iodevicewriter.h"
#include "worldmap/worldmapcoordinate.h"

#include <memory>

namespace velmo::protocol {

/// Adds to the writer of numbers and texts what only the game protocol knows.
class TProtocolWriter {
public:
    explicit TProtocolWriter(std::shared_ptr<shared::TIODeviceWriter> ioDeviceWriter)
        : device(std::move(ioDeviceWriter))
    {
    }

    const std::shared_ptr<shared::TIODeviceWriter>& ioDeviceWriter() const { return device; }

    void writePosition(const worldmap::TWorldMapCoordinate& position)
    {
        device->writeUInt16(quint16(position.x));
        device->writeUInt16(quint16(position.y));
        device->writeUInt8(quint8(position.z));
    }

private:
    std::shared_ptr<shared::TIODeviceWriter> device;
};

}
