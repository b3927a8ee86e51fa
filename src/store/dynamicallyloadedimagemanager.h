#pragma once

#include <map>
#include <memory>
#include <QImage>
#include <QNetworkReply>
#include <QUrl>

class QDir;

namespace velmo::shared {
class TDownloadPool;
}

namespace velmo::store {

/// A picture of the store: its name as the server gives it, and the size in pixels.
struct TImageRequest {
    QString imageKey;
    QSize size{-1, -1};

    bool operator==(const TImageRequest&) const = default;
};

/// Downloads the pictures of store offers and categories from the address that the game server names.
/// Every answer goes to all who listen; each takes the one that equals its own request. Nothing is kept
/// but the disk cache.
class TDynamicallyLoadedImageManager : public QObject {
    Q_OBJECT

public:
    static constexpr int TinySize = 13;
    static constexpr int SmallSize = 32;
    static constexpr int BigSize = 64;

    /// The pool serves this manager alone.
    explicit TDynamicallyLoadedImageManager(std::shared_ptr<shared::TDownloadPool> downloadPool);

    void enableDiskCache(const QDir& folder);

    /// Until the server has named an address, every request fails.
    void setBaseUrl(const QUrl& url);
    const QUrl& getBaseUrl() const { return baseUrl; }

    /// The sizes above are served, as squares; any other fails at once. Who asks for a picture that is
    /// on its way shares its answer.
    void requestImage(const TImageRequest& request);

    static QUrl buildImageUrl(const TImageRequest& request, const QUrl& baseUrl);
    bool isDownloadPending(const QUrl& url) const;

signals:
    void imageReady(velmo::store::TImageRequest ImageRequest, QImage Image);
    void imageDownloadOrDecodingError(velmo::store::TImageRequest ImageRequest);

private slots:
    void onDownloadSuccess(const QUrl& Url, const QByteArray& ImageData);
    void onDownloadError(const QUrl& Url);

private:
    std::shared_ptr<shared::TDownloadPool> downloadPool;
    QUrl baseUrl;
    std::map<QUrl, TImageRequest> pendingDownloads;
};

}

Q_DECLARE_METATYPE(velmo::store::TImageRequest)
