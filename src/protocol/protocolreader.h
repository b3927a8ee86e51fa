#pragma once

#include "shared/files/iodevicereader.h"
#include "worldmap/worldmapcoordinate.h"

#include <memory>
#include <QColor>
#include <QtEndian>
#include <string>

namespace velmo::protocol {

/// Reads the values of the game protocol: little-endian numbers, Latin-1 texts, positions. It takes
/// its bytes from the device in large pieces, so the device's own position only counts again after
/// synchronize. A value comes whole or not at all: what the device can't give throws
/// std::runtime_error.
class TProtocolReader {
public:
    explicit TProtocolReader(std::shared_ptr<shared::TIODeviceReader> ioDeviceReader);

    const std::shared_ptr<shared::TIODeviceReader>& ioDeviceReader() const { return device; }
    /// Moves the device to the byte after the last value read.
    void synchronize();

    quint8 readUInt8() { return *take(1); }
    quint16 readUInt16() { return qFromLittleEndian<quint16>(take(2)); }
    quint32 readUInt32() { return qFromLittleEndian<quint32>(take(4)); }
    quint64 readUInt64() { return qFromLittleEndian<quint64>(take(8)); }
    qint8 readInt8() { return qint8(readUInt8()); }
    qint16 readInt16() { return qint16(readUInt16()); }
    qint32 readInt32() { return qint32(readUInt32()); }
    bool readBool() { return readUInt8() != 0; }

    /// In UTF-8.
    std::string readString();
    /// Bytes after a length of 32 bits, unchanged.
    std::string readByteString();
    /// Bytes without a length.
    std::string readBytes(quint32 count);
    /// A number with a changing count of decimal places.
    double readDecimal();

    static constexpr quint16 XNotReadYet = 0xFFFF;
    worldmap::TWorldMapCoordinate readPosition(quint16 x = XNotReadYet);
    /// One of the 216 colours of six steps each.
    QColor readColor();

private:
    const uchar* take(quint32 count)
    {
        if (quint32(end - next) < count)
            fetch(count);
        const uchar* value = next;
        next += count;
        return value;
    }
    void fetch(quint32 count);

    std::shared_ptr<shared::TIODeviceReader> device;

    // The piece of the device that is read at the moment; the device itself still stands at its start.
    QByteArray piece;
    const uchar* next = nullptr;
    const uchar* end = nullptr;
    quint32 nextPieceSize;
};

}
