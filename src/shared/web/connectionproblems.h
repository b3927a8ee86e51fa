#pragma once

#include <QAbstractSocket>
#include <QNetworkReply>

namespace velmo::shared {

// What the player can do about a connection that has failed. Other problems are told in the given words, Qt's own.
QString describeConnectionProblem(QAbstractSocket::SocketError error, const QString& otherwise);
QString describeConnectionProblem(QNetworkReply::NetworkError error, const QString& otherwise);

}
