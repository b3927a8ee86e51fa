#include "shared/web/jsondocumenthttppostsender.h"

#include "shared/outlivecallers.h"

#include <QJsonDocument>
#include <QNetworkAccessManager>

namespace shared {

TJsonDocumentHttpPostSender::TJsonDocumentHttpPostSender(QObject* parent)
    : QObject(parent), manager(std::make_shared<QNetworkAccessManager>())
{
    connect(manager.get(), &QNetworkAccessManager::finished, this, &TJsonDocumentHttpPostSender::onFinished);
}

void TJsonDocumentHttpPostSender::send(const QUrl& url, const QJsonDocument& document)
{
    QNetworkRequest request(url);
    request.setHeader(QNetworkRequest::ContentTypeHeader, "application/json");
    request.setHeader(QNetworkRequest::ContentDispositionHeader, "form-data; name=\"metadata\"");
    request.setTransferTimeout(int(longestSilence.count()));
    limit(manager->post(request, document.toJson(QJsonDocument::Compact)));
}

void TJsonDocumentHttpPostSender::limit(QNetworkReply* reply)
{
    // A full buffer also stops the line.
    reply->setReadBufferSize(LargestAnswer + 1);
    connect(reply, &QNetworkReply::readyRead, reply, [reply] {
        if (reply->bytesAvailable() > LargestAnswer)
            reply->abort();
    });
}

void TJsonDocumentHttpPostSender::abortAll()
{
    const QSignalBlocker silence(this);
    for (QNetworkReply* reply : manager->findChildren<QNetworkReply*>())
        reply->abort();
}

void TJsonDocumentHttpPostSender::onFinished(QNetworkReply* Reply)
{
    outliveCallers(manager);
    Reply->deleteLater();
    const bool isGivenUp = Reply->error() == QNetworkReply::OperationCanceledError;
    emit finished(Reply->error(), isGivenUp ? qtTrId("service_no_answer") : Reply->errorString(),
                  Reply->isOpen() ? Reply->readAll() : QByteArray());
}

}
