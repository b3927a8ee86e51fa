#pragma once

#include <memory>
#include <QByteArray>

namespace velmo::shared {
class TIODeviceReader;
}

namespace velmo::sessiondump {

/// The head of a message in a packet. Positions are those of the file.
struct TSessiondumpMessageInfo {
    enum EDirection : quint32 { None = 0, FromClient = 'c', FromServer = 'm' };

    bool valid = false;
    /// Of the body, in bytes.
    quint16 length = 0;
    quint32 direction = None;
    quint32 endPosition = 0;
    quint32 bodyStartPosition = 0;
    /// The first byte of the body.
    quint8 type = 0;
    /// In milliseconds since the recording began. The reader doesn't know it.
    qint64 packetTime = 0;
};

/// Reads the heads of the messages in a packet that is complete, and finds their ends.
class TSessiondumpMessageReader {
public:
    explicit TSessiondumpMessageReader(std::shared_ptr<shared::TIODeviceReader> device) : device(std::move(device)) {}

    bool isHeaderRead() const { return info.valid; }
    /// Throws std::runtime_error for what is no message.
    void readHeader();
    TSessiondumpMessageInfo messageInfo() const { return info; }
    void skipToMessageEnd();
    bool atBodyStart() const;
    bool atMessageEnd() const;
    bool atOneBytePastBodyStart() const;
    void reset() { info = {}; }
    /// The body, which stays unread. Empty without a head.
    QByteArray readMessageBytes() const;

private:
    const std::shared_ptr<shared::TIODeviceReader> device;
    TSessiondumpMessageInfo info;
};

}
