#include "qmlcomponents/dynamicallyloadedimagequickitem.h"

#include <QPainter>

namespace velmo::qmlcomponents {

using store::TDynamicallyLoadedImageManager;
using store::TImageRequest;

namespace {

constexpr int LoadingDelayMilliseconds = 250;

const QImage& loadingIcon(int size)
{
    static const QImage big(":/images/dynamic/dynamic-image-loading.png");
    static const QImage tiny(":/images/dynamic/dynamic-image-loading_13x13.png");
    return size >= TDynamicallyLoadedImageManager::SmallSize ? big : tiny;
}

const QImage& errorIcon(int size)
{
    static const QImage big(":/images/dynamic/dynamic-image-error.png");
    static const QImage tiny(":/images/dynamic/dynamic-image-error_13x13.png");
    return size >= TDynamicallyLoadedImageManager::SmallSize ? big : tiny;
}

}

TDynamicallyLoadedImageQuickItem::TDynamicallyLoadedImageQuickItem(QQuickItem* parent) : QQuickPaintedItem(parent)
{
    setTransformOrigin(TopLeft);
    loadingDelay.setSingleShot(true);
    loadingDelay.setInterval(LoadingDelayMilliseconds);
    connect(&loadingDelay, &QTimer::timeout, this,
            &TDynamicallyLoadedImageQuickItem::onLoadingDelayElapsedShowAppropriateIcon);
}

void TDynamicallyLoadedImageQuickItem::setImageKey(const QString& key)
{
    if (key == imageKey)
        return;
    imageKey = key;
    emit propertyChanged();
    requestImage();
}

void TDynamicallyLoadedImageQuickItem::setDynamicallyLoadedImageManager(QObject* object)
{
    if (manager)
        manager->disconnect(this);
    manager = qobject_cast<TDynamicallyLoadedImageManager*>(object);
    currentRequest = {};
    if (manager) {
        connect(manager, &TDynamicallyLoadedImageManager::imageReady, this,
                &TDynamicallyLoadedImageQuickItem::onImageReady);
        connect(manager, &TDynamicallyLoadedImageManager::imageDownloadOrDecodingError, this,
                &TDynamicallyLoadedImageQuickItem::onImageDownloadOrDecodingError);
        requestImage();
    }
    emit propertyChanged();
}

int TDynamicallyLoadedImageQuickItem::getSourceImageSize() const
{
    return sourceImageSize < 0 ? int(width()) : sourceImageSize;
}

void TDynamicallyLoadedImageQuickItem::setSourceImageSize(int size)
{
    if (size == sourceImageSize)
        return;
    sourceImageSize = size;
    emit propertyChanged();
    requestImage();
}

void TDynamicallyLoadedImageQuickItem::setScaleUp(bool up)
{
    if (up == scaleUp)
        return;
    scaleUp = up;
    scaledImage = {};
    emit propertyChanged();
    update();
}

void TDynamicallyLoadedImageQuickItem::itemChange(ItemChange change, const ItemChangeData& value)
{
    QQuickPaintedItem::itemChange(change, value);
    if (change == ItemVisibleHasChanged)
        requestImage();
}

void TDynamicallyLoadedImageQuickItem::geometryChanged(const QRectF& newGeometry, const QRectF& oldGeometry)
{
    QQuickPaintedItem::geometryChanged(newGeometry, oldGeometry);
    if (newGeometry == oldGeometry || newGeometry.isEmpty())
        return;
    scaledImage = {};
    requestImage();
}

void TDynamicallyLoadedImageQuickItem::requestImage()
{
    loadingDelay.start();

    const int size = getSourceImageSize();
    const TImageRequest request{imageKey, {size, size}};
    const bool isUnderWay = request == currentRequest;
    // A late answer to an older request must not show.
    if (!isUnderWay)
        currentRequest = {};

    const bool isServedSize = size == getTinySize13() || size == getSmallSize32() || size == getBigSize64();
    if (isUnderWay || imageKey.isEmpty() || !manager || !isVisible() || !isServedSize)
        return;
    currentRequest = request;
    manager->requestImage(request);
}

void TDynamicallyLoadedImageQuickItem::onImageReady(const TImageRequest& ImageRequest, const QImage& Image)
{
    if (ImageRequest != currentRequest)
        return;
    currentRequest = {};
    loadingDelay.stop();
    show(Image);
}

void TDynamicallyLoadedImageQuickItem::onImageDownloadOrDecodingError(const TImageRequest& ImageRequest)
{
    onImageReady(ImageRequest, errorIcon(getSourceImageSize()));
}

void TDynamicallyLoadedImageQuickItem::onLoadingDelayElapsedShowAppropriateIcon()
{
    const int size = getSourceImageSize();
    show(imageKey.isEmpty() ? errorIcon(size) : loadingIcon(size));
}

void TDynamicallyLoadedImageQuickItem::show(const QImage& newImage)
{
    image = newImage;
    scaledImage = {};
    update();
}

void TDynamicallyLoadedImageQuickItem::paint(QPainter* painter)
{
    const QSize size{int(width()), int(height())};
    if (size.isEmpty() || image.isNull())
        return;
    if (scaledImage.isNull()) {
        const bool isTooLarge = image.width() > size.width() || image.height() > size.height();
        scaledImage = isTooLarge || scaleUp ? image.scaled(size, Qt::KeepAspectRatio) : image;
    }
    painter->drawImage((size.width() - scaledImage.width()) / 2, (size.height() - scaledImage.height()) / 2,
                       scaledImage);
}

}
