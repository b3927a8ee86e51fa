#pragma once

#include "network/gameservernetworkpacket.h"

#include <exception>
#include <memory>
#include <QByteArray>

namespace velmo::network {
class TProtocolMessageQueue;
}

namespace velmo::protobuf::protocol {
class GameserverMessage;
}

namespace velmo::protocol {

class TProtobufServerMessageTranslator;

/// The server sent a message that this version doesn't know, so the rest of its packet can't be read either.
class TUnknownGameserverException : public std::exception {
public:
    explicit TUnknownGameserverException(quint8 type);

    quint8 type() const { return messageType; }
    const char* what() const noexcept override { return text.constData(); }

private:
    quint8 messageType;
    QByteArray text;
};

/// Takes the messages of a session out of its payloads and puts them into the queue, one with each call.
/// What the translator throws passes through, and nothing is queued then.
class TProtocolServerMessageProcessor {
public:
    /// Live sessions are strict: an unknown message throws TUnknownGameserverException. Replays queue it.
    TProtocolServerMessageProcessor(std::shared_ptr<TProtobufServerMessageTranslator> translator,
                                    std::shared_ptr<network::TProtocolMessageQueue> queue, bool isStrict);

    void processMessage(quint64 receiveTime, network::TPacketSequenceNumber sequenceNumber,
                        network::EConnectionType connectionType);
    /// The next bytes are a serialised message, as in some recorded sessions.
    void processSerializedMessage(quint16 length, quint64 receiveTime, network::TPacketSequenceNumber sequenceNumber,
                                  network::EConnectionType connectionType);
    /// A message that the client itself sent while the session was recorded.
    void processClientMessage();

private:
    void enqueue(const std::shared_ptr<protobuf::protocol::GameserverMessage>& message, quint64 receiveTime,
                 network::TPacketSequenceNumber sequenceNumber, network::EConnectionType connectionType);

    std::shared_ptr<TProtobufServerMessageTranslator> translator;
    std::shared_ptr<network::TProtocolMessageQueue> queue;
    bool isStrict;
};

}
