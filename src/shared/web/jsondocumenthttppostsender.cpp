#include "shared/web/jsondocumenthttppostsender.h"

#include "shared/outlivecallers.h"
#include "shared/web/limitednetworkaccessmanager.h"

#include <QJsonDocument>

namespace velmo::shared {

TJsonDocumentHttpPostSender::TJsonDocumentHttpPostSender(QObject* parent)
    : QObject(parent), manager(std::make_shared<TLimitedNetworkAccessManager>())
{
    connect(manager.get(), &QNetworkAccessManager::finished, this, &TJsonDocumentHttpPostSender::onFinished);
}

void TJsonDocumentHttpPostSender::setLongestSilence(std::chrono::milliseconds silence)
{
    manager->setTransferTimeout(int(silence.count()));
}

void TJsonDocumentHttpPostSender::send(const QUrl& url, const QJsonDocument& document)
{
    QNetworkRequest request(url);
    request.setHeader(QNetworkRequest::ContentTypeHeader, "application/json");
    request.setHeader(QNetworkRequest::ContentDispositionHeader, "form-data; name=\"metadata\"");
    manager->post(request, document.toJson(QJsonDocument::Compact));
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
