#include "shared/web/limitednetworkaccessmanager.h"

#include <chrono>
#include <QNetworkReply>

namespace velmo::shared {

namespace {

constexpr std::chrono::milliseconds LongestSilence = std::chrono::seconds(30);

}

TLimitedNetworkAccessManager::TLimitedNetworkAccessManager(QObject* parent) : QNetworkAccessManager(parent)
{
    setTransferTimeout(int(LongestSilence.count()));
}

QNetworkReply* TLimitedNetworkAccessManager::createRequest(Operation operation, const QNetworkRequest& request,
                                                           QIODevice* data)
{
    QNetworkReply* reply = QNetworkAccessManager::createRequest(operation, request, data);
    // A full buffer also stops the line.
    reply->setReadBufferSize(LargestAnswer + 1);
    connect(reply, &QNetworkReply::readyRead, reply, [reply] {
        if (reply->bytesAvailable() > LargestAnswer)
            reply->abort();
    });
    return reply;
}

}
