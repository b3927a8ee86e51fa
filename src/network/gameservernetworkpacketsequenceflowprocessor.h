#pragma once

#include "network/gameservernetworkpacket.h"

#include <array>
#include <limits>
#include <map>
#include <memory>
#include <QObject>
#include <set>

namespace velmo::protobuf::protocol {
class GameserverMessage;
}

namespace velmo::network {

/// Makes one stream of packets out of those of two connections. With both of them up the server sends every
/// numbered packet twice; each goes on once and in order, whichever copy is first. Packets without a number
/// pass at once. A connection that stalls is waited for as long as it is up: it loses nothing. A packet that is missing
/// for good ends the stream: the rows of the map have no coordinates, so what follows would show a shifted world.
class TGameserverNetworkPacketSequenceFlowProcessor : public QObject {
    Q_OBJECT

public slots:
    void handlePacket(const velmo::network::TGameserverNetworkPacket& packet);
    /// Looks for pings: the server wants an answer to each of the two copies.
    void handleAnyMessage(const std::shared_ptr<velmo::protobuf::protocol::GameserverMessage>& message);
    /// Those that have logged in.
    void onConnectionsUsedChanged(velmo::network::EConnectionsUsed connectionsUsed);

signals:
    void packetForwarded(const velmo::network::TGameserverNetworkPacket& networkPacket);
    /// No connection can bring the next packet. Nothing follows until all have ended.
    void packetLost();
    /// The second copy of a ping has come in there.
    void sendConnectionPing(velmo::network::EConnectionType connectionType);

private:
    /// Sequence numbers start again after their largest value, positions go on.
    using TPosition = qint64;
    static constexpr TPosition Nothing = std::numeric_limits<TPosition>::min();
    static constexpr TPosition Everything = std::numeric_limits<TPosition>::max();

    TPosition positionOf(TPacketSequenceNumber sequenceNumber) const;
    void forwardHeldPackets();
    void giveUp();

    /// The last packet of each connection. Packets are in order on each, so what lies before is not to be
    /// expected there any more; nor is anything from a connection that is down.
    std::array<TPosition, 2> received{Everything, Everything};
    TPosition lastForwarded = Nothing;
    /// They came before packets that another connection may still bring.
    std::map<TPosition, TGameserverNetworkPacket> held;
    std::set<TPosition> pingsWithOneCopy;
    bool isBroken = false;
};

}
