#include "shared/web/networkaccessmanagerwrapper.h"

namespace velmo::shared {

QNetworkReplyWrapper::QNetworkReplyWrapper(QNetworkReply* reply) : QObject(reply), reply(reply)
{
    connect(reply, &QNetworkReply::errorOccurred, this,
            qOverload<QNetworkReply::NetworkError>(&QNetworkReplyWrapper::error));
    connect(reply, &QNetworkReply::finished, this, &QNetworkReplyWrapper::finished);
    connect(reply, &QNetworkReply::downloadProgress, this, &QNetworkReplyWrapper::progress);
}

QNetworkReply::NetworkError QNetworkReplyWrapper::error() const
{
    return reply->error();
}

QString QNetworkReplyWrapper::errorString() const
{
    return reply->errorString();
}

QByteArray QNetworkReplyWrapper::readAll()
{
    return reply->readAll();
}

QUrl QNetworkReplyWrapper::url() const
{
    return reply->request().url();
}

QNetworkAccessManagerWrapper::QNetworkAccessManagerWrapper(std::shared_ptr<QNetworkAccessManager> manager)
    : manager(std::move(manager))
{
    connect(this->manager.get(), &QNetworkAccessManager::authenticationRequired, this,
            &QNetworkAccessManagerWrapper::authenticationRequired);
}

QNetworkReplyWrapper* QNetworkAccessManagerWrapper::get(const QNetworkRequest& request)
{
    QNetworkRequest released = request;
    released.setAttribute(QNetworkRequest::AutoDeleteReplyOnFinishAttribute, true);
    return new QNetworkReplyWrapper(manager->get(released));
}

void QNetworkAccessManagerWrapper::setCache(QAbstractNetworkCache* cache)
{
    manager->setCache(cache);
}

void QNetworkAccessManagerWrapper::setRedirectPolicy(QNetworkRequest::RedirectPolicy policy)
{
    manager->setRedirectPolicy(policy);
}

}
