#include "network/gameservertcpconnection.h"

namespace velmo::network {

TGameserverTCPConnection::TGameserverTCPConnection(std::shared_ptr<QTcpSocket> socket) : socket(std::move(socket))
{
    connect(this->socket.get(), &QTcpSocket::connected, this, &TGameserverTCPConnection::onConnected);
    connect(this->socket.get(), &QTcpSocket::stateChanged, this, &TGameserverTCPConnection::onStateChanged);
}

TGameserverTCPConnection::~TGameserverTCPConnection()
{
    // An open socket tells of its end while it is destroyed.
    socket->disconnect(this);
}

void TGameserverTCPConnection::connectToServer(const QUrl& url, const QString& firstLine)
{
    this->firstLine = firstLine;
    socket->connectToHost(url.host(), quint16(url.port()));
}

void TGameserverTCPConnection::onConnected()
{
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    socket->setSocketOption(QAbstractSocket::KeepAliveOption, 0);
    emit connected();
    socket->write(firstLine.toLocal8Bit() + '\n');
}

void TGameserverTCPConnection::onStateChanged(QAbstractSocket::SocketState state)
{
    // A failed attempt never says "disconnected", but every end comes through here.
    if (state == QAbstractSocket::UnconnectedState)
        emit ended(socket->errorString());
}

}
