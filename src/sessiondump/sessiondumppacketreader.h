#pragma once

#include <memory>
#include <QtGlobal>

namespace velmo::shared {
class TIODeviceReader;
}

namespace velmo::sessiondump {

/// The head of a packet: messages that came or went at the same moment. Positions are those of the file.
struct TSessiondumpPacketInfo {
    static constexpr quint32 NoType = 255;

    bool valid = false;
    /// Of everything behind this field, in bytes.
    quint32 length = 0;
    quint32 payloadLength = 0;
    quint32 type = NoType;
    /// In milliseconds since the recording began.
    qint64 time = 0;
    quint32 endPosition = 0;
    quint32 payloadStartPosition = 0;
    qint64 startPosition = 0;
};

/// Reads the heads of packets and finds their ends.
class TSessiondumpPacketReader {
public:
    explicit TSessiondumpPacketReader(std::shared_ptr<shared::TIODeviceReader> device) : device(std::move(device)) {}

    bool isHeaderRead() const { return info.valid; }
    /// Does nothing while the head isn't whole. Throws std::runtime_error for what is no packet.
    void readHeader();
    TSessiondumpPacketInfo packetInfo() const { return info; }
    void skipToPacketEnd();
    bool atPacketEnd() const;
    /// The head is read, and the file holds all that follows it. False once a message has been taken out.
    bool isPacketComplete() const;
    void reset() { info = {}; }

private:
    const std::shared_ptr<shared::TIODeviceReader> device;
    TSessiondumpPacketInfo info;
};

}
