#pragma once

#include <functional>
#include <QPointer>
#include <QTcpServer>
#include <QTcpSocket>
#include <QUrl>

namespace localworld {

/// A web server on loopback, on a free port, for one request a connection.
class THttpServer : public QObject {
public:
    struct TRequest {
        QByteArray path;
        QByteArray header;
        QByteArray body;
    };

    /// An empty answer becomes "404".
    explicit THttpServer(std::function<QByteArray(const TRequest&)> answer);

    QUrl url(const QString& path) const;

    /// From now on the answers wait for releaseAnswers, as those of a service that is slow or hangs.
    void holdAnswers() { isHolding = true; }
    void releaseAnswers();
    int heldAnswers() const { return int(held.size()); }

private:
    void accept();
    /// Does nothing until the request is complete.
    void serve(QTcpSocket* socket);

    QTcpServer server;
    std::function<QByteArray(const TRequest&)> answer;
    bool isHolding = false;
    std::vector<std::pair<QPointer<QTcpSocket>, QByteArray>> held;
};

}
