#include "shared/premultiplied.h"

#include <algorithm>

namespace velmo::shared {

QImage premultiplied(const QImage& picture)
{
    constexpr auto Format = QImage::Format_ARGB32_Premultiplied;
    // Qt converts this many bytes on the calling thread.
    constexpr int LargestStrip = 100'000;

    if (picture.isNull() || picture.format() == Format)
        return picture;

    QImage result(picture.size(), Format);
    const int rows = std::max(LargestStrip / std::max(picture.bytesPerLine(), result.bytesPerLine()), 1);
    for (int y = 0; y < picture.height(); y += rows) {
        const int height = std::min(rows, picture.height() - y);
        const QImage strip = picture.copy(0, y, picture.width(), height).convertToFormat(Format);
        std::copy_n(strip.constBits(), strip.sizeInBytes(), result.scanLine(y));
    }
    return result;
}

}
