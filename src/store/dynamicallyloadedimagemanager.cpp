#include "store/dynamicallyloadedimagemanager.h"

#include "shared/decodedpicture.h"
#include "shared/premultiplied.h"
#include "shared/qmlsupport/pictureaccess.h"
#include "shared/web/downloadpool.h"

#include <QDir>
#include <QNetworkDiskCache>

namespace velmo::store {

namespace {

constexpr qint64 DiskCacheSize = 10 * 1024 * 1024;

bool isServedSize(const QSize& size)
{
    using Manager = TDynamicallyLoadedImageManager;
    const int width = size.width();
    return width == size.height() &&
           (width == Manager::TinySize || width == Manager::SmallSize || width == Manager::BigSize);
}

}

TDynamicallyLoadedImageManager::TDynamicallyLoadedImageManager(std::shared_ptr<shared::TDownloadPool> downloadPool)
    : downloadPool(std::move(downloadPool))
{
    connect(this->downloadPool.get(), &shared::TDownloadPool::success, this,
            &TDynamicallyLoadedImageManager::onDownloadSuccess);
    connect(this->downloadPool.get(), &shared::TDownloadPool::failed, this,
            &TDynamicallyLoadedImageManager::onDownloadError);
}

void TDynamicallyLoadedImageManager::enableDiskCache(const QDir& folder)
{
    auto* cache = new QNetworkDiskCache;
    cache->setCacheDirectory(folder.absolutePath());
    cache->setMaximumCacheSize(DiskCacheSize);
    downloadPool->setCache(cache);
}

void TDynamicallyLoadedImageManager::setBaseUrl(const QUrl& url)
{
    baseUrl = url;
    // The banners lie there, too; the documents load them by themselves.
    shared::TPictureAccess::permit(url);
}

void TDynamicallyLoadedImageManager::requestImage(const TImageRequest& request)
{
    if (!baseUrl.isValid() || !isServedSize(request.size)) {
        emit imageDownloadOrDecodingError(request);
        return;
    }
    const QUrl url = buildImageUrl(request, baseUrl);
    if (!isDownloadPending(url)) {
        pendingDownloads[url] = request;
        downloadPool->download(url);
    }
}

QUrl TDynamicallyLoadedImageManager::buildImageUrl(const TImageRequest& request, const QUrl& baseUrl)
{
    QString text = baseUrl.toString();
    if (!text.endsWith('/'))
        text += '/';
    return text + QString::number(request.size.width()) + '/' + request.imageKey;
}

bool TDynamicallyLoadedImageManager::isDownloadPending(const QUrl& url) const
{
    return pendingDownloads.contains(url);
}

void TDynamicallyLoadedImageManager::onDownloadSuccess(const QUrl& Url, const QByteArray& ImageData)
{
    const auto download = pendingDownloads.extract(Url);
    if (download.empty())
        return;
    const QImage image = shared::decodedPicture(ImageData);
    if (image.isNull())
        emit imageDownloadOrDecodingError(download.mapped());
    else
        emit imageReady(download.mapped(), shared::premultiplied(image));
}

void TDynamicallyLoadedImageManager::onDownloadError(const QUrl& Url)
{
    const auto download = pendingDownloads.extract(Url);
    if (!download.empty())
        emit imageDownloadOrDecodingError(download.mapped());
}

}
