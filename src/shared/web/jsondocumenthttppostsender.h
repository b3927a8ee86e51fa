#pragma once

#include <chrono>
#include <memory>
#include <QNetworkReply>

class QJsonDocument;
class QNetworkAccessManager;

namespace shared {

/// Posts JSON documents and reports the raw answers, in the order in which they arrive. An answer that grows without
/// end or falls silent is given up and reported as an error. Web-service clients derive from TJsonDocumentUploaderBase,
/// which reads the answers too.
class TJsonDocumentHttpPostSender : public QObject {
    Q_OBJECT

public:
    /// Of bytes, unpacked.
    static constexpr qint64 LargestAnswer = 16 << 20;

    explicit TJsonDocumentHttpPostSender(QObject* parent = nullptr);

    void setLongestSilence(std::chrono::milliseconds silence) { longestSilence = silence; }

    virtual void send(const QUrl& url, const QJsonDocument& document);
    /// Ends all requests that are under way, without finished().
    void abortAll();

signals:
    void finished(QNetworkReply::NetworkError NetworkErrorCode, QString NetworkErrorString, QByteArray ReplyFromServer);

private slots:
    void onFinished(QNetworkReply* Reply);

private:
    void limit(QNetworkReply* reply);

    std::shared_ptr<QNetworkAccessManager> manager;
    std::chrono::milliseconds longestSilence = std::chrono::seconds(30);
};

}
