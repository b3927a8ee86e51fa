#pragma once

#include <functional>
#include <QTcpServer>
#include <QTcpSocket>
#include <QUrl>

/// A web server on loopback for one request a connection. It answers with what the function makes
/// of the whole request, and with "404" when that is empty.
class THttpServer {
public:
    explicit THttpServer(std::function<QByteArray(const QByteArray& request)> answer) : answer(std::move(answer))
    {
        QObject::connect(&server, &QTcpServer::newConnection, &server, [this] {
            QTcpSocket* socket = server.nextPendingConnection();
            QObject::connect(socket, &QTcpSocket::readyRead, socket, [this, socket, request = QByteArray()]() mutable {
                request += socket->readAll();
                if (isComplete(request))
                    reply(socket, request);
            });
            QObject::connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        });
        server.listen(QHostAddress::LocalHost);
    }

    QUrl url(const QString& path) const { return QString("http://127.0.0.1:%1%2").arg(server.serverPort()).arg(path); }

private:
    static bool isComplete(const QByteArray& request)
    {
        const int headerEnd = request.indexOf("\r\n\r\n");
        if (headerEnd < 0)
            return false;
        const int length = request.indexOf("Content-Length: ");
        const int bodySize =
            length < 0 ? 0 : request.mid(length + 16, request.indexOf('\r', length) - length - 16).toInt();
        return request.size() >= headerEnd + 4 + bodySize;
    }

    void reply(QTcpSocket* socket, const QByteArray& request)
    {
        const QByteArray body = answer(request);
        socket->write(body.isEmpty() ? "HTTP/1.1 404 Not Found\r\n" : "HTTP/1.1 200 OK\r\n");
        socket->write("Connection: close\r\nContent-Length: " + QByteArray::number(body.size()) + "\r\n\r\n" + body);
        socket->disconnectFromHost();
    }

    QTcpServer server;
    std::function<QByteArray(const QByteArray&)> answer;
};
