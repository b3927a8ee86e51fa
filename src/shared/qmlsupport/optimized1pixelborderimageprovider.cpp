#include "shared/qmlsupport/optimized1pixelborderimageprovider.h"

#include <cstring>

namespace velmo::shared {

namespace {

constexpr int SmallestSide = 3;

/// Where the pixel at this position of a stretched side comes from.
int sourcePosition(int position, int targetLength, int sourceLength)
{
    if (position == targetLength - 1)
        return sourceLength - 1;
    if (position == 0 || sourceLength < SmallestSide)
        return 0;
    return 1 + (position - 1) % (sourceLength - 2);
}

QImage stretched(const QImage& source, const QSize& size)
{
    QImage result(size, source.format());
    result.setColorTable(source.colorTable());
    const int pixelBytes = source.depth() / 8;
    for (int y = 0; y < size.height(); ++y) {
        const uchar* from = source.constScanLine(sourcePosition(y, size.height(), source.height()));
        uchar* to = result.scanLine(y);
        for (int x = 0; x < size.width(); ++x)
            std::memcpy(to + x * pixelBytes, from + sourcePosition(x, size.width(), source.width()) * pixelBytes,
                        pixelBytes);
    }
    return result;
}

QImage frame(const QString& id, const QSize& requestedSize)
{
    const bool isTooSmall = requestedSize.width() < SmallestSide || requestedSize.height() < SmallestSide;
    const QSize size = isTooSmall ? QSize(SmallestSide, SmallestSide) : requestedSize;

    QImage image(QLatin1Char(':') + id);
    if (image.isNull()) {
        image = QImage(size, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::red);
    }
    if (requestedSize.isEmpty() || image.size() == size)
        return image;
    // Pixels are copied as whole bytes.
    return stretched(image.depth() < 8 ? image.convertToFormat(QImage::Format_Indexed8) : image, size);
}

}

TOptimized1PixelBorderImageProvider::TOptimized1PixelBorderImageProvider() : QQuickImageProvider(Image) {}

QImage TOptimized1PixelBorderImageProvider::requestImage(const QString& id, QSize* size, const QSize& requestedSize)
{
    const QImage image = frame(id, requestedSize);
    if (size)
        *size = image.size();
    return image;
}

}
