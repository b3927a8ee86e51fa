#include "shared/decodedpicture.h"

#include <QBuffer>
#include <QImageReader>

namespace velmo::shared {

qint64 pixelCount(const QByteArray& file)
{
    QBuffer buffer;
    buffer.setData(file);
    const QSize size = QImageReader(&buffer).size();
    return size.isValid() ? qint64(size.width()) * size.height() : 0;
}

bool isOversizedPicture(const QByteArray& file)
{
    return pixelCount(file) > MostPixels;
}

QImage decodedPicture(const QByteArray& file, const char* format)
{
    return isOversizedPicture(file) ? QImage() : QImage::fromData(file, format);
}

}
