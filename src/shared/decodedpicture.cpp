#include "shared/decodedpicture.h"

#include <QBuffer>
#include <QImageReader>

namespace velmo::shared {

bool isOversizedPicture(const QByteArray& file)
{
    constexpr qint64 MostPixels = 4096 * 4096;

    QBuffer buffer;
    buffer.setData(file);
    // Reads no further than the picture's head.
    const QSize size = QImageReader(&buffer).size();
    return qint64(size.width()) * size.height() > MostPixels;
}

QImage decodedPicture(const QByteArray& file, const char* format)
{
    return isOversizedPicture(file) ? QImage() : QImage::fromData(file, format);
}

}
