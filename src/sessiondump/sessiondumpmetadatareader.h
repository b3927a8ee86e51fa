#pragma once

#include <memory>
#include <QDateTime>

namespace velmo::shared {
class TIODeviceReader;
}

namespace velmo::sessiondump {

/// What a recorded session says of itself, before its packets. Nobody asks for the opaque fields; they are kept for
/// whoever looks into a recording.
struct TSessiondumpMetadata {
    bool complete = false;
    /// Of the fields below, in bytes.
    quint16 headerLength = 0;
    quint16 version = 0;
    quint32 opaqueU32First = 0;
    /// An EMessageEncoding.
    quint32 messageEncoding = 0;
    quint32 opaqueU32Second = 0;
    /// Local time.
    QDateTime recordingTime;
    QString worldName;
    quint32 opaqueU32Third = 0;
    QString characterName;
    quint32 opaqueByte = 0;
    QString opaqueText;
    quint16 opaqueU16First = 0;
    quint16 opaqueU16Second = 0;
};

/// How a recording holds the bodies of its messages.
enum class EMessageEncoding : quint32 {
    /// As they came from the game server.
    Raw = 0,
    /// As serialised GameserverMessages.
    Serialized = 1
};

/// Reads the head of a recorded session. It may be asked again and again while the file grows: a block is taken from
/// the device only when it is there whole.
class TSessiondumpMetadataReader {
public:
    explicit TSessiondumpMetadataReader(std::shared_ptr<shared::TIODeviceReader> device) : device(std::move(device)) {}

    bool isComplete() const { return data.complete; }
    /// Throws std::runtime_error for what is no recorded session.
    void read();
    TSessiondumpMetadata metadata() const { return data; }
    /// Where the first packet stands; 0 while that isn't known.
    qint64 dataStartPosition() const;

private:
    void readFileHeader();
    void parseMetadata();

    const std::shared_ptr<shared::TIODeviceReader> device;
    TSessiondumpMetadata data;
};

}
