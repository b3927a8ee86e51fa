#include "shared/qmlsupport/imagestripimageprovider.h"

#include <QImageReader>
#include <stdexcept>

namespace velmo::shared {

namespace {

int checkedWidth(int width)
{
    if (width <= 0)
        throw std::invalid_argument("Parameter Width must be positive");
    return width;
}

QSize sizeOf(const QString& fileName)
{
    const QSize size = QImageReader(fileName).size();
    return size.isValid() ? size : QSize(0, 0);
}

}

TImagestripImageProvider::TImagestripImageProvider(const QString& fileName)
    : QQuickImageProvider(Image)
    , fileName(fileName)
    , stripSize(sizeOf(fileName))
    , cell(stripSize.height(), stripSize.height())
{
}

TImagestripImageProvider::TImagestripImageProvider(const QString& fileName, int cellWidth)
    : QQuickImageProvider(Image)
    , fileName(fileName)
    , stripSize(sizeOf(fileName))
    , cell(checkedWidth(cellWidth), stripSize.height())
{
}

QImage TImagestripImageProvider::requestImage(const QString& id, QSize* size, const QSize& /*requestedSize*/)
{
    if (size)
        *size = cell;

    bool isNumber = false;
    const uint number = id.toUInt(&isNumber);
    if (isNumber && number < uint(cellCount()))
        return strip().copy({QPoint(int(number) * cell.width(), 0), cell});

    QImage unknown(cell, QImage::Format_ARGB32_Premultiplied);
    unknown.fill(Qt::red);
    return unknown;
}

int TImagestripImageProvider::cellCount() const
{
    return cell.isEmpty() ? 0 : stripSize.width() / cell.width();
}

const QImage& TImagestripImageProvider::strip()
{
    std::call_once(isDecoded, [this] { decodedStrip.load(fileName); });
    return decodedStrip;
}

}
