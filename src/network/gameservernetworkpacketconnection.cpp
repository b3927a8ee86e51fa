#include "network/gameservernetworkpacketconnection.h"

#include "network/gameserverpacketcodec.h"

namespace velmo::network {

void TGameserverNetworkPacketProcessor::onNewPacketDataAvailable()
{
    while (const auto packet = takePacket())
        emit packetReceived(*packet);
}

std::optional<TGameserverNetworkPacket> TGameserverNetworkPacketProcessor::takePacket()
{
    try {
        return TGameserverPacketCodec::takePacket(socket);
    } catch (const std::runtime_error& error) {
        qCritical() << "Connection to gameserver given up:" << error.what();
        socket.abort();
        return {};
    }
}

TGameserverNetworkPacketConnection::TGameserverNetworkPacketConnection(
    std::shared_ptr<TGameserverTCPConnection> connection)
    : tcpConnection(std::move(connection)), packetProcessor(tcpConnection->getSocket())
{
    connect(tcpConnection.get(), &TGameserverTCPConnection::connected, this, [this] { loginSent = false; });
    connect(&tcpConnection->getSocket(), &QTcpSocket::readyRead, &packetProcessor,
            &TGameserverNetworkPacketProcessor::onNewPacketDataAvailable);
    connect(&packetProcessor, &TGameserverNetworkPacketProcessor::packetReceived, this,
            &TGameserverNetworkPacketConnection::onPacketReceived);
}

void TGameserverNetworkPacketConnection::sendPacket(const TGameserverNetworkPacket& packet)
{
    QTcpSocket& socket = tcpConnection->getSocket();
    socket.write(TGameserverPacketCodec::encode(packet));
    // Otherwise it would wait for the frame that is being drawn, and be lost if the session ends now.
    socket.flush();
    loginSent = loginSent || packet.cipherKind == ECipherKind::Login;
}

void TGameserverNetworkPacketConnection::onPacketReceived(TGameserverNetworkPacket packet)
{
    if (loginSent)
        packet.cipherKind = ECipherKind::Enciphered;
    emit packetReceived(packet);
}

}
