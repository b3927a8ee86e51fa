#pragma once

#include "store/dynamicallyloadedimagemanager.h"

#include <QPointer>
#include <QQuickPaintedItem>
#include <QTimer>

namespace velmo::qmlcomponents {

/// Shows a picture that a TDynamicallyLoadedImageManager downloads, in one of its sizes, centred in the item. An icon
/// stands in for a picture that takes long or fails. For pictures of the image bundle use Image.
class TDynamicallyLoadedImageQuickItem : public QQuickPaintedItem {
    Q_OBJECT
    Q_PROPERTY(QString imageKey READ getImageKey WRITE setImageKey NOTIFY propertyChanged)
    Q_PROPERTY(QObject* dynamicallyLoadedImageManager READ getDynamicallyLoadedImageManager WRITE
                   setDynamicallyLoadedImageManager NOTIFY propertyChanged)
    /// In pixels; the item's width while it isn't set.
    Q_PROPERTY(int sourceImageSize READ getSourceImageSize WRITE setSourceImageSize NOTIFY propertyChanged)
    /// Pictures larger than the item are always made smaller.
    Q_PROPERTY(bool scaleUp READ getScaleUp WRITE setScaleUp NOTIFY propertyChanged)
    Q_PROPERTY(int tinySize13 READ getTinySize13 CONSTANT)
    Q_PROPERTY(int smallSize32 READ getSmallSize32 CONSTANT)
    Q_PROPERTY(int bigSize64 READ getBigSize64 CONSTANT)

public:
    explicit TDynamicallyLoadedImageQuickItem(QQuickItem* parent = nullptr);

    const QString& getImageKey() const { return imageKey; }
    void setImageKey(const QString& key);

    QObject* getDynamicallyLoadedImageManager() const { return manager; }
    /// An object of another class counts as none.
    void setDynamicallyLoadedImageManager(QObject* object);

    int getSourceImageSize() const;
    void setSourceImageSize(int size);

    bool getScaleUp() const { return scaleUp; }
    void setScaleUp(bool up);

    int getTinySize13() const { return store::TDynamicallyLoadedImageManager::TinySize; }
    int getSmallSize32() const { return store::TDynamicallyLoadedImageManager::SmallSize; }
    int getBigSize64() const { return store::TDynamicallyLoadedImageManager::BigSize; }

    void paint(QPainter* painter) override;

signals:
    void propertyChanged();

public slots:
    void onImageReady(const velmo::store::TImageRequest& ImageRequest, const QImage& Image);
    void onImageDownloadOrDecodingError(const velmo::store::TImageRequest& ImageRequest);
    void onLoadingDelayElapsedShowAppropriateIcon();

protected:
    void itemChange(ItemChange change, const ItemChangeData& value) override;
    void geometryChanged(const QRectF& newGeometry, const QRectF& oldGeometry) override;

private:
    void requestImage();
    void show(const QImage& newImage);

    QPointer<store::TDynamicallyLoadedImageManager> manager;
    int sourceImageSize = -1;
    QString imageKey;
    /// The one whose answer is awaited; without a key while there is none.
    store::TImageRequest currentRequest;
    QTimer loadingDelay;
    bool scaleUp = false;
    QImage image;
    /// The image as it is painted; null until then.
    QImage scaledImage;
};

}
