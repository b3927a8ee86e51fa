#pragma once

#include "shared/web/jsondocumenthttppostsender.h"

#include <QJsonDocument>

namespace velmo::shared {

/// Posts JSON documents to a web service and tells whether it did what it was asked. Each uploader has a sender of its
/// own.
class TJsonDocumentUploaderBase : public QObject {
    Q_OBJECT

public:
    /// The errorCode for an answer that is no JSON.
    static constexpr int NoJsonErrorCode = -100;

    TJsonDocumentUploaderBase(QObject* parent, std::shared_ptr<TJsonDocumentHttpPostSender> sender);

    /// Every answer gives one finished(); nothing tells which upload it belongs to.
    virtual void upload(const QUrl& url, const QJsonDocument& document);

signals:
    /// The document is empty unless the service answered in JSON.
    void finished(bool UploadSuccessful, QJsonDocument ReplyFromServer);

protected:
    /// Uploads that are under way will not be reported.
    void dropPendingUploads() { sender->abortAll(); }

    /// Of the last answer. A network failure has a message and the code 0.
    QString errorMessage;
    int errorCode = 0;

private slots:
    void onFinished(QNetworkReply::NetworkError NetworkErrorCode, const QString& NetworkErrorString,
                    const QByteArray& ReplyFromServer);

private:
    std::shared_ptr<TJsonDocumentHttpPostSender> sender;
};

}
