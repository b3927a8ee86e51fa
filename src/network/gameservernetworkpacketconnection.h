#pragma once

#include "network/gameservernetworkpacket.h"
#include "network/gameservertcpconnection.h"

#include <optional>

namespace velmo::network {

/// Cuts what a connection's socket receives into packets.
class TGameserverNetworkPacketProcessor : public QObject {
    Q_OBJECT

public:
    explicit TGameserverNetworkPacketProcessor(QTcpSocket& socket) : socket(socket) {}

public slots:
    /// Takes every packet that has arrived completely. A frame that can't be one ends the connection.
    void onNewPacketDataAvailable();

signals:
    void packetReceived(const velmo::network::TGameserverNetworkPacket& packet);

private:
    std::optional<TGameserverNetworkPacket> takePacket();

    QTcpSocket& socket;
};

/// A game-server connection that speaks in packets. It knows whether its login has been sent, and takes everything that
/// it receives from then on for enciphered.
class TGameserverNetworkPacketConnection : public QObject {
    Q_OBJECT

public:
    explicit TGameserverNetworkPacketConnection(std::shared_ptr<TGameserverTCPConnection> tcpConnection);

    TGameserverTCPConnection& getTCPConnection() { return *tcpConnection; }
    TGameserverNetworkPacketProcessor& getPacketProcessor() { return packetProcessor; }

    bool isLoginSent() const { return loginSent; }
    void sendPacket(const TGameserverNetworkPacket& packet);

signals:
    void packetReceived(const velmo::network::TGameserverNetworkPacket& packet);

private:
    void onPacketReceived(TGameserverNetworkPacket packet);

    std::shared_ptr<TGameserverTCPConnection> tcpConnection;
    TGameserverNetworkPacketProcessor packetProcessor;
    bool loginSent = false;
};

}
