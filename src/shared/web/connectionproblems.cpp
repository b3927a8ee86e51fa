#include "shared/web/connectionproblems.h"

#include <algorithm>

namespace velmo::shared {

namespace {

struct TProblem {
    QAbstractSocket::SocketError ofSocket;
    QNetworkReply::NetworkError ofReply;
    const char* text;
};

constexpr TProblem Problems[] = {
    {QAbstractSocket::ConnectionRefusedError, QNetworkReply::ConnectionRefusedError,
     QT_TRID_NOOP("connection_refused")},
    {QAbstractSocket::RemoteHostClosedError, QNetworkReply::RemoteHostClosedError, QT_TRID_NOOP("connection_closed")},
    {QAbstractSocket::HostNotFoundError, QNetworkReply::HostNotFoundError, QT_TRID_NOOP("connection_host_not_found")},
};

template <typename TError>
QString describe(TError error, TError TProblem::*kind, const QString& otherwise)
{
    const auto* problem = std::ranges::find(Problems, error, kind);
    return problem == std::end(Problems) ? otherwise : qtTrId(problem->text);
}

}

QString describeConnectionProblem(QAbstractSocket::SocketError error, const QString& otherwise)
{
    return describe(error, &TProblem::ofSocket, otherwise);
}

QString describeConnectionProblem(QNetworkReply::NetworkError error, const QString& otherwise)
{
    return describe(error, &TProblem::ofReply, otherwise);
}

}
