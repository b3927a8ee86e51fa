#pragma once

#include "shared/web/limitednetworkaccessmanager.h"

#include <memory>
#include <QAuthenticator>
#include <QNetworkReply>
#include <QNetworkRequest>

class QAbstractNetworkCache;

namespace velmo::shared {

/// A download as its user sees it. Belongs to the reply that it wraps, and goes with it after the
/// reply has finished.
class QNetworkReplyWrapper : public QObject {
    Q_OBJECT

public:
    explicit QNetworkReplyWrapper(QNetworkReply* reply);

    virtual QNetworkReply::NetworkError error() const;
    virtual QString errorString() const;
    virtual QByteArray readAll();
    /// The URL that was asked for, not the one after redirects.
    virtual QUrl url() const;

signals:
    void error(QNetworkReply::NetworkError code);
    void finished();
    void progress(qint64 BytesReceivedFromRequest);

private:
    QNetworkReply* reply;
};

/// Stands between the downloads and Qt's network access, so that tests can do without a network.
class QNetworkAccessManagerWrapper : public QObject {
    Q_OBJECT

public:
    explicit QNetworkAccessManagerWrapper(
        std::shared_ptr<QNetworkAccessManager> manager = std::make_shared<TLimitedNetworkAccessManager>());

    virtual QNetworkReplyWrapper* get(const QNetworkRequest& request);
    /// The network access manager owns the cache from then on.
    virtual void setCache(QAbstractNetworkCache* cache);
    virtual void setRedirectPolicy(QNetworkRequest::RedirectPolicy policy);

signals:
    void authenticationRequired(QNetworkReply* pReply, QAuthenticator* pAuthenticator);

private:
    std::shared_ptr<QNetworkAccessManager> manager;
};

}
