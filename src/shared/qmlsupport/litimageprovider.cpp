#include "shared/qmlsupport/litimageprovider.h"

#include <algorithm>

namespace velmo::shared {

namespace {

/// Light parts go towards a warm white; outlines and shadows stay as they are.
QRgb lit(QRgb pixel)
{
    constexpr int Darkest = 72;
    constexpr int Range = 144;
    const int share = std::clamp(qGray(pixel) - Darkest, 0, Range);
    const auto raised = [share](int channel, int white) {
        return channel + std::max(0, white - channel) * share / Range;
    };
    return qRgba(raised(qRed(pixel), 255), raised(qGreen(pixel), 244), raised(qBlue(pixel), 218), qAlpha(pixel));
}

}

QImage TLitImageProvider::requestImage(const QString& id, QSize* size, const QSize&)
{
    QImage image = QImage(QLatin1String(":/") + id).convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < image.height(); ++y) {
        auto* line = reinterpret_cast<QRgb*>(image.scanLine(y));
        std::transform(line, line + image.width(), line, lit);
    }
    if (size)
        *size = image.size();
    return image;
}

}
