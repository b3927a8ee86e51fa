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

    /// From now on the answers wait for releaseAnswers, as those of a service that is slow or hangs. So many bytes of
    /// each leave before.
    void holdAnswers(int sentBytes = 0) { fault = {EFault::Held, sentBytes}; }
    void releaseAnswers();
    /// From now on each connection breaks after so many bytes of its answer.
    void cutAnswers(int sentBytes) { fault = {EFault::Cut, sentBytes}; }

private:
    enum class EFault { None, Held, Cut };

    void accept();
    /// Does nothing until the request is complete.
    void serve(QTcpSocket* socket);

    QTcpServer server;
    std::function<QByteArray(const TRequest&)> answer;
    struct {
        EFault kind = EFault::None;
        int sentBytes = 0;
    } fault;
    /// What is left of each.
    std::vector<std::pair<QPointer<QTcpSocket>, QByteArray>> held;
};

}
