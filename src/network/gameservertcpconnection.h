#pragma once

#include <memory>
#include <QObject>
#include <QTcpSocket>
#include <QUrl>

namespace velmo::network {

/// One TCP connection to a game world, used again for every attempt. Each new connection begins with a line of
/// text that names the world to whoever hands the connection on.
class TGameserverTCPConnection : public QObject {
    Q_OBJECT

public:
    explicit TGameserverTCPConnection(std::shared_ptr<QTcpSocket> socket);
    ~TGameserverTCPConnection() override;

    /// Takes the host and port of the address. Only for a connection that has ended or not begun.
    void connectToServer(const QUrl& url, const QString& firstLine);

    bool isConnected() const { return socket->state() == QAbstractSocket::ConnectedState; }
    QTcpSocket& getSocket() { return *socket; }

signals:
    void connected();
    /// The connection has ended, or an attempt has failed.
    void ended(const QString& reason);

private:
    void onConnected();
    void onStateChanged(QAbstractSocket::SocketState state);

    std::shared_ptr<QTcpSocket> socket;
    QString firstLine;
};

}
