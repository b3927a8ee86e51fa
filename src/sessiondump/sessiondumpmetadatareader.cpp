#include "sessiondump/sessiondumpmetadatareader.h"

#include "shared/files/iodevicereader.h"

#include <stdexcept>

namespace velmo::sessiondump {

namespace {

constexpr quint32 FileHeaderSize = 5;
constexpr quint16 FirstVersionWithTrailer = 5;
constexpr quint16 FirstVersionWithEncoding = 6;

}

void TSessiondumpMetadataReader::read()
{
    if (!device->isOpen())
        throw std::runtime_error("Sessiondump not openend");
    if (data.complete)
        return;

    readFileHeader();
    if (data.headerLength != 0 && device->hasBytesAvailable(data.headerLength)) {
        parseMetadata();
        data.complete = true;
    }
}

qint64 TSessiondumpMetadataReader::dataStartPosition() const
{
    return data.headerLength == 0 ? 0 : data.headerLength + FileHeaderSize;
}

void TSessiondumpMetadataReader::readFileHeader()
{
    if (data.headerLength != 0 || !device->hasBytesAvailable(FileHeaderSize))
        return;
    if (device->readBytes(3) != "dmp")
        throw std::runtime_error("Magic bytes of sessiondump are invalid");
    data.headerLength = device->readUInt16();
}

void TSessiondumpMetadataReader::parseMetadata()
{
    data.version = device->readUInt16();
    data.opaqueU32First = device->readUInt32();
    if (data.version >= FirstVersionWithEncoding)
        data.messageEncoding = device->readUInt8();
    data.opaqueU32Second = device->readUInt32();
    data.recordingTime = QDateTime::fromSecsSinceEpoch(device->readUInt32());
    data.worldName = device->readShortString();
    data.opaqueU32Third = device->readUInt32();
    data.characterName = device->readShortString();
    if (data.version >= FirstVersionWithTrailer) {
        data.opaqueByte = device->readUInt8();
        data.opaqueText = device->readShortString();
        data.opaqueU16First = device->readUInt16();
        data.opaqueU16Second = device->readUInt16();
    }
}

}
