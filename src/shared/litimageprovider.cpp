#include "shared/litimageprovider.h"

namespace velmo::shared {

namespace {

/// Light parts gain much and dark ones nothing, so that outlines and shadows stay what they are.
QRgb lit(QRgb pixel)
{
    const int gain = qGray(pixel);
    const auto raised = [gain](int channel) { return channel + (255 - channel) * gain / 310; };
    return qRgba(raised(qRed(pixel)), raised(qGreen(pixel)), raised(qBlue(pixel)), qAlpha(pixel));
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
