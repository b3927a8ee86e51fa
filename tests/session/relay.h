#pragma once

#include <array>
#include <memory>
#include <QTcpServer>
#include <QTcpSocket>
#include <vector>

/// A line to a server on this computer that a test can hold up and cut.
class TRelay {
public:
    explicit TRelay(quint16 serverPort) : serverPort(serverPort)
    {
        entrance.listen(QHostAddress::LocalHost);
        QObject::connect(&entrance, &QTcpServer::newConnection, &entrance, [this] { open(); });
    }
    ~TRelay() { cut(); }

    quint16 port() const { return entrance.serverPort(); }

    /// What is on its way waits, in both directions.
    void stall(bool stalls)
    {
        isStalled = stalls;
        for (const auto& [client, server] : lines) {
            pass(*client, *server);
            pass(*server, *client);
        }
    }

    /// What is on its way is lost. The client may come back at once.
    void cut()
    {
        for (const auto& [client, server] : std::exchange(lines, {})) {
            for (QTcpSocket* const end : {client, server}) {
                end->disconnect();
                end->abort();
                end->deleteLater();
            }
        }
    }

private:
    struct TLine {
        QTcpSocket* client;
        QTcpSocket* server;
    };

    void open()
    {
        const TLine line{entrance.nextPendingConnection(), new QTcpSocket(&entrance)};
        lines.push_back(line);
        join(*line.client, *line.server);
        join(*line.server, *line.client);
        QObject::connect(line.server, &QTcpSocket::connected, line.client,
                         [this, line] { pass(*line.client, *line.server); });
        line.server->connectToHost(QHostAddress::LocalHost, serverPort);
    }

    void join(QTcpSocket& from, QTcpSocket& to)
    {
        QObject::connect(&from, &QTcpSocket::readyRead, &to, [&] { pass(from, to); });
        QObject::connect(&from, &QTcpSocket::disconnected, &to, [&] { pass(from, to); });
    }

    void pass(QTcpSocket& from, QTcpSocket& to) const
    {
        if (isStalled || to.state() != QTcpSocket::ConnectedState)
            return;
        if (from.bytesAvailable() > 0) {
            to.write(from.readAll());
            to.flush();
        }
        if (from.state() == QTcpSocket::UnconnectedState)
            to.disconnectFromHost();
    }

    const quint16 serverPort;
    bool isStalled = false;
    QTcpServer entrance;
    std::vector<TLine> lines;
};
