#pragma once

#include "shared/reentrancyguard.h"
#include "velmoprotobuf/protocol/messagetypes.h"

#include <deque>
#include <memory>
#include <QElapsedTimer>
#include <QObject>
#include <QTimer>

namespace velmo::network {

/// Simulates a slow line, in milliseconds.
struct TProtocolMessageQueueConfiguration {
    qint64 simulatedGameserverLag = 0;
    qint64 simulatedGameclientLag = 0;
};

/// The hub between the protocol and the features of the game. For each type of server message it has one signal,
/// received<type>Message, and for each type of client message one slot, send<type>. Without a simulated lag messages
/// leave at once; what comes while another is leaving follows it.
///
/// Connect handlers through messageconnections.h: an exception that leaves a slot here ends the packet that is being
/// read.
class TProtocolMessageQueue : public QObject {
    Q_OBJECT

public:
    /// Without a configuration there is no lag.
    explicit TProtocolMessageQueue(std::shared_ptr<TProtocolMessageQueueConfiguration> configuration = nullptr);
    ~TProtocolMessageQueue() override;

    virtual void enqueueServerMessage(const std::shared_ptr<protobuf::protocol::GameserverMessage>& message);
    virtual void enqueueClientMessage(const std::shared_ptr<protobuf::protocol::GameclientMessage>& message);

    // clang-format off
public slots:
#define VELMO_SEND_SLOT(name, type) void send##name(const velmo::protobuf::protocol::GameclientMessage##name& message);
    VELMO_GAMECLIENT_MESSAGES(VELMO_SEND_SLOT)
#undef VELMO_SEND_SLOT

signals:
    /// Comes before the signal of the message's type, and also for types that this version doesn't know.
    void receivedMessage(const std::shared_ptr<velmo::protobuf::protocol::GameserverMessage>& pGameserverMessage);
    void clientMessageReadyToProcess(const std::shared_ptr<velmo::protobuf::protocol::GameclientMessage>& pClientMessage);

#define VELMO_RECEIVED_SIGNAL(name, type) void received##name##Message(const velmo::protobuf::protocol::GameserverMessage##name& message);
    VELMO_GAMESERVER_MESSAGES(VELMO_RECEIVED_SIGNAL)
#undef VELMO_RECEIVED_SIGNAL
    // clang-format on

private:
    /// One direction.
    template <typename TMessage>
    struct TLane {
        TLane(const char* operation, qint64 lag) : marker(operation), lag(lag) {}

        struct TEntry {
            std::shared_ptr<TMessage> message;
            qint64 due;
        };
        std::deque<TEntry> entries;
        QTimer timer;
        shared::TReentrancyMarker marker;
        const qint64 lag;
    };

    void fireEmitSignalForNewProtocolMessage();
    void fireEmitSignalForNewClientProtocolMessage();
    void emitReceived(const protobuf::protocol::GameserverMessage& message);

    template <typename TMessage>
    void enqueue(TLane<TMessage>& lane, const std::shared_ptr<TMessage>& message);
    /// Releases what is due, and sees to it that the timer runs for the rest.
    template <typename TMessage, typename TRelease>
    void releaseDueMessages(TLane<TMessage>& lane, TRelease release);
    template <typename TMessage>
    void sendTyped(const TMessage& message);

    QElapsedTimer clock;
    TLane<protobuf::protocol::GameserverMessage> serverMessages;
    TLane<protobuf::protocol::GameclientMessage> clientMessages;
};

}
