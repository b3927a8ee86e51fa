#include "shared/qmlsupport/imagestripimageprovider.h"

#include <stdexcept>

namespace velmo::shared {

namespace {

int checkedWidth(int width)
{
    if (width <= 0)
        throw std::invalid_argument("Parameter Width must be positive");
    return width;
}

}

TImagestripImageProvider::TImagestripImageProvider(const QImage& strip)
    : QQuickImageProvider(Image), strip(strip), cell(strip.height(), strip.height())
{
}

TImagestripImageProvider::TImagestripImageProvider(const QImage& strip, int cellWidth)
    : QQuickImageProvider(Image), strip(strip), cell(checkedWidth(cellWidth), strip.height())
{
}

QImage TImagestripImageProvider::requestImage(const QString& id, QSize* size, const QSize& /*requestedSize*/)
{
    if (size)
        *size = cell;

    bool isNumber = false;
    const uint number = id.toUInt(&isNumber);
    if (isNumber && number < uint(cellCount()))
        return strip.copy({QPoint(int(number) * cell.width(), 0), cell});

    QImage unknown(cell, QImage::Format_ARGB32_Premultiplied);
    unknown.fill(Qt::red);
    return unknown;
}

int TImagestripImageProvider::cellCount() const
{
    return cell.isEmpty() ? 0 : strip.width() / cell.width();
}

}
