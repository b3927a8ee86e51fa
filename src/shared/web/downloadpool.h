#pragma once

#include <deque>
#include <map>
#include <memory>
#include <QNetworkReply>
#include <QUrl>

class QAbstractNetworkCache;

namespace velmo::shared {

class QNetworkAccessManagerWrapper;
class QNetworkReplyWrapper;

/// Downloads whole files, a limited number at a time, and reports each by its URL, so that several
/// users can share one pool. A URL that is asked for again while it waits or runs is reported once.
class TDownloadPool : public QObject {
    Q_OBJECT

public:
    TDownloadPool(int maxConcurrentDownloads, std::shared_ptr<QNetworkAccessManagerWrapper> manager,
                  QObject* parent = nullptr);

    /// Queues the URL last. An invalid or relative one fails at once.
    void download(const QUrl& url);
    /// Queues the URL before all others.
    void downloadFirst(const QUrl& url);

    /// Never stops a download; 0 lets no further one start.
    void setMaxConcurrentDownloads(int count);
    int maxConcurrentDownloads() const;
    int runningDownloadCount() const;
    /// Those that run and those that wait.
    int pendingDownloadCount() const;

    /// Serves all downloads of this pool, which owns it from then on.
    void setCache(QAbstractNetworkCache* cache);

signals:
    void success(QUrl url, QByteArray data);
    void failed(QUrl url, QNetworkReply::NetworkError code, QString errorString);
    void progress(QUrl Url, qint64 BytesReceivedFromRequest);

private:
    /// False for a URL that is being downloaded.
    bool takeFromQueue(const QUrl& url);
    void startDownloads();
    void start(const QUrl& url);
    /// Reports it, unless that has been done.
    void endDownload(QNetworkReplyWrapper* reply, bool hasFailed);

    std::shared_ptr<QNetworkAccessManagerWrapper> manager;
    std::map<QUrl, QNetworkReplyWrapper*> running;
    int limit;
    std::deque<QUrl> queue;
};

}
