#pragma once

#include <chrono>
#include <memory>
#include <QNetworkReply>

class QJsonDocument;

namespace velmo::shared {

class TLimitedNetworkAccessManager;

/// Posts JSON documents and reports the raw answers, in the order in which they arrive. TJsonDocumentUploaderBase reads
/// the answers, too.
class TJsonDocumentHttpPostSender : public QObject {
    Q_OBJECT

public:
    explicit TJsonDocumentHttpPostSender(QObject* parent = nullptr);

    void setLongestSilence(std::chrono::milliseconds silence);

    virtual void send(const QUrl& url, const QJsonDocument& document);
    /// Ends all requests that are under way, without finished().
    void abortAll();

signals:
    void finished(QNetworkReply::NetworkError NetworkErrorCode, QString NetworkErrorString, QByteArray ReplyFromServer);

private slots:
    void onFinished(QNetworkReply* Reply);

private:
    std::shared_ptr<TLimitedNetworkAccessManager> manager;
};

}
