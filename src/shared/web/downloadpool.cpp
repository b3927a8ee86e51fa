#include "shared/web/downloadpool.h"

#include "shared/outlivecallers.h"
#include "shared/web/networkaccessmanagerwrapper.h"

namespace velmo::shared {

TDownloadPool::TDownloadPool(int maxConcurrentDownloads, std::shared_ptr<QNetworkAccessManagerWrapper> manager,
                             QObject* parent)
    : QObject(parent), manager(std::move(manager)), limit(maxConcurrentDownloads)
{
    this->manager->setRedirectPolicy(QNetworkRequest::NoLessSafeRedirectPolicy);
}

void TDownloadPool::download(const QUrl& url)
{
    const QUrl checked(url.toString(QUrl::FullyEncoded), QUrl::StrictMode);
    if (!checked.isValid() || checked.isRelative()) {
        emit failed(url, QNetworkReply::ProtocolInvalidOperationError, QStringLiteral("Invalid URL"));
        return;
    }

    if (takeFromQueue(url)) {
        queue.push_back(url);
        startDownloads();
    }
}

void TDownloadPool::downloadFirst(const QUrl& url)
{
    if (takeFromQueue(url)) {
        queue.push_front(url);
        startDownloads();
    }
}

bool TDownloadPool::takeFromQueue(const QUrl& url)
{
    std::erase(queue, url);
    return !running.contains(url);
}

void TDownloadPool::setMaxConcurrentDownloads(int count)
{
    limit = count;
    startDownloads();
}

int TDownloadPool::maxConcurrentDownloads() const
{
    return limit;
}

int TDownloadPool::runningDownloadCount() const
{
    return int(running.size());
}

int TDownloadPool::pendingDownloadCount() const
{
    return int(running.size() + queue.size());
}

void TDownloadPool::setCache(QAbstractNetworkCache* cache)
{
    manager->setCache(cache);
}

void TDownloadPool::startDownloads()
{
    while (!queue.empty() && runningDownloadCount() < maxConcurrentDownloads()) {
        const QUrl url = queue.front();
        queue.pop_front();
        start(url);
    }
}

void TDownloadPool::start(const QUrl& url)
{
    QNetworkReplyWrapper* reply = manager->get(QNetworkRequest(url));
    running[url] = reply;
    connect(reply, &QNetworkReplyWrapper::finished, this,
            [this, reply] { endDownload(reply, reply->error() != QNetworkReply::NoError); });
    connect(reply, qOverload<QNetworkReply::NetworkError>(&QNetworkReplyWrapper::error), this,
            [this, reply] { endDownload(reply, true); });
    connect(reply, &QNetworkReplyWrapper::progress, this,
            [this, reply](qint64 bytes) { emit progress(reply->url(), bytes); });
}

void TDownloadPool::endDownload(QNetworkReplyWrapper* reply, bool hasFailed)
{
    // A reply that failed still finishes, when the same URL may already be loading anew.
    const auto found = running.find(reply->url());
    if (found == running.end() || found->second != reply)
        return;
    running.erase(found);

    // A receiver may destroy the pool.
    outliveCallers(manager);
    const QPointer<QObject> alive(this);
    if (hasFailed)
        emit failed(reply->url(), reply->error(), reply->errorString());
    else
        emit success(reply->url(), reply->readAll());
    if (alive)
        startDownloads();
}

}
