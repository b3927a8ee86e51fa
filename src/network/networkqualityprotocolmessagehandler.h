#pragma once

#include "network/connectionstatus.h"
#include "network/gameservernetworkpacket.h"
#include "network/messagequeuefwd.h"

#include <deque>
#include <limits>
#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}

namespace velmo::network {

/// Pings the server, 5 seconds after an answer while other messages come and 20 in silence, measures how long the
/// answers take, and answers the server's own pings. Its times are milliseconds of the session's clock.
class TNetworkQualityProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TNetworkQualityProtocolMessageHandler(std::shared_ptr<shared::IClockService> clock);

    const TConnectionStatus& getConnectionStatus() const { return status; }

    /// Called regularly once the character is logged in: sends a ping when one is due, and notices missing answers.
    void sendPing();

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleAnyMessage(const std::shared_ptr<velmo::protobuf::protocol::GameserverMessage>& message);
    void handlePingMessage(const velmo::protobuf::protocol::GameserverMessagePing& message);
    void handlePingBackMessage(const velmo::protobuf::protocol::GameserverMessagePingBack& message);
    void handleLoginSuccessMessage(const velmo::protobuf::protocol::GameserverMessageLoginSuccess& message);
    /// Tells the server that this connection works too. Throws for a number that names no connection.
    void answerConnectionPing(velmo::network::EConnectionType connectionType);

signals:
    void sendPingBackMessage(const velmo::protobuf::protocol::GameclientMessagePingBack& message);
    void sendPingMessage(const velmo::protobuf::protocol::GameclientMessagePing& message);
    void sendConnectionPingBackMessage(const velmo::protobuf::protocol::GameclientMessageConnectionPingBack& message);
    void pingTimeoutOccurred();
    void pingTimeoutRecovered();
    void pingMessageReceived(velmo::network::TPacketSequenceNumber sequenceNumber,
                             velmo::network::EConnectionType connectionType);

private:
    static constexpr qint64 Never = std::numeric_limits<qint64>::max();

    std::shared_ptr<shared::IClockService> clock;
    TConnectionStatus status;
    int unansweredPings = 0;
    /// A ping is due 5 seconds after it for each one that unansweredPings counts.
    qint64 referenceTime = Never;
    qint64 lastMessageTime = 0;
    bool timeoutPending = false;
    std::deque<qint64> sendTimes;
};

}
