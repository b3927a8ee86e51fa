#include "web/httpserver.h"

#include <QRegularExpression>

namespace localworld {

namespace {

QByteArray responseWith(const QByteArray& body)
{
    const QByteArray status = body.isEmpty() ? "404 Not Found" : "200 OK";
    return "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + QByteArray::number(body.size()) +
           "\r\n\r\n" + body;
}

void finish(QTcpSocket& socket, const QByteArray& lastBytes)
{
    socket.write(lastBytes);
    socket.disconnectFromHost();
}

}

THttpServer::THttpServer(std::function<QByteArray(const TRequest&)> answer) : answer(std::move(answer))
{
    connect(&server, &QTcpServer::newConnection, this, &THttpServer::accept);
    if (!server.listen(QHostAddress::LocalHost))
        throw std::runtime_error("The web server has no port: " + server.errorString().toStdString());
}

QUrl THttpServer::url(const QString& path) const
{
    return QStringLiteral("http://127.0.0.1:%1").arg(server.serverPort()) + path;
}

void THttpServer::accept()
{
    while (QTcpSocket* socket = server.nextPendingConnection()) {
        connect(socket, &QTcpSocket::readyRead, this, [this, socket] { serve(socket); });
        connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
    }
}

void THttpServer::serve(QTcpSocket* socket)
{
    static const QRegularExpression contentLength("\r\ncontent-length: *(\\d+)",
                                                  QRegularExpression::CaseInsensitiveOption);
    const QByteArray received = socket->peek(socket->bytesAvailable());
    const int headerEnd = received.indexOf("\r\n\r\n");
    if (headerEnd < 0)
        return;

    const QByteArray header = received.left(headerEnd);
    const TRequest request{header.split(' ').value(1), header, received.mid(headerEnd + 4)};
    if (request.body.size() < contentLength.match(header).captured(1).toInt())
        return;

    socket->skip(received.size());
    const QByteArray response = responseWith(answer(request));
    if (fault.kind == EFault::None)
        return finish(*socket, response);
    if (fault.kind == EFault::Cut)
        return finish(*socket, response.left(fault.sentBytes));
    socket->write(response.left(fault.sentBytes));
    held.emplace_back(socket, response.mid(fault.sentBytes));
}

void THttpServer::releaseAnswers()
{
    fault = {};
    for (const auto& [socket, rest] : std::exchange(held, {}))
        if (socket)
            finish(*socket, rest);
}

}
