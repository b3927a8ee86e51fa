#include "shared/web/jsondocumentuploaderbase.h"

#include "shared/text/texts.h"

#include <QJsonObject>

namespace velmo::shared {

TJsonDocumentUploaderBase::TJsonDocumentUploaderBase(QObject* parent,
                                                     std::shared_ptr<TJsonDocumentHttpPostSender> sender)
    : QObject(parent), sender(std::move(sender))
{
    connect(this->sender.get(), &TJsonDocumentHttpPostSender::finished, this, &TJsonDocumentUploaderBase::onFinished);
}

void TJsonDocumentUploaderBase::upload(const QUrl& url, const QJsonDocument& document)
{
    sender->send(url, document);
}

void TJsonDocumentUploaderBase::onFinished(QNetworkReply::NetworkError NetworkErrorCode,
                                           const QString& NetworkErrorString, const QByteArray& ReplyFromServer)
{
    errorMessage.clear();
    errorCode = 0;
    if (NetworkErrorCode != QNetworkReply::NoError) {
        errorMessage = NetworkErrorString;
        emit finished(false, {});
        return;
    }

    QJsonParseError parseError;
    const QJsonDocument answer = QJsonDocument::fromJson(ReplyFromServer, &parseError);
    if (parseError.error != QJsonParseError::NoError) {
        errorMessage = parseError.errorString();
        errorCode = NoJsonErrorCode;
        emit finished(false, {});
        return;
    }

    const QJsonObject root = answer.object();
    errorCode = root["errorCode"].toInt();
    if (errorCode != 0)
        errorMessage = shownDescription(root["errorMessage"].toString());
    emit finished(errorCode == 0, answer);
}

}
