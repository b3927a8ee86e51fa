#include "pictures.h"

#include <algorithm>
#include <QPainter>

namespace localworld {

namespace {

/// Scale2x: twice as large, with slanted outlines instead of larger steps.
QImage doubled(const QImage& picture)
{
    const int right = picture.width() - 1, bottom = picture.height() - 1;
    const auto* const pixels = reinterpret_cast<const QRgb*>(picture.constBits());
    const auto at = [&](int x, int y) {
        return pixels[std::clamp(y, 0, bottom) * (right + 1) + std::clamp(x, 0, right)];
    };
    return withPixels(transparentPicture(picture.size() * 2), [&](QRgb, int largeX, int largeY) {
        const int x = largeX / 2, y = largeY / 2, sideways = largeX % 2 * 2 - 1, down = largeY % 2 * 2 - 1;
        const QRgb beside = at(x + sideways, y), beyond = at(x, y + down);
        const bool isSlant = beside == beyond && beside != at(x, y - down) && beyond != at(x - sideways, y);
        return isSlant ? beside : at(x, y);
    });
}

}

QRgb pixelAt(const QImage& picture, int x, int y)
{
    return picture.valid(x, y) ? reinterpret_cast<const QRgb*>(picture.constScanLine(y))[x] : 0;
}

int brightnessOf(QRgb pixel)
{
    return std::max({qRed(pixel), qGreen(pixel), qBlue(pixel)});
}

QRgb shaded(QRgb pixel, int percent)
{
    const auto shade = [percent](int value) { return std::min(255, value * percent / 100); };
    return qRgba(shade(qRed(pixel)), shade(qGreen(pixel)), shade(qBlue(pixel)), qAlpha(pixel));
}

QImage shaded(const QImage& picture, int percent)
{
    return withPixels(picture, [percent](QRgb pixel, int, int) { return shaded(pixel, percent); });
}

QImage painted(const QImage& picture, const QColor& color)
{
    return withPixels(picture, [rgb = color.rgb()](QRgb pixel, int, int) {
        const int light = brightnessOf(pixel);
        return qRgba(qRed(rgb) * light / 255, qGreen(rgb) * light / 255, qBlue(rgb) * light / 255, qAlpha(pixel));
    });
}

int scrambled(int a, int b)
{
    quint32 bits = quint32(a) * 374761393u + quint32(b) * 668265263u + 1;
    bits = (bits ^ bits >> 13) * 1274126177u;
    return int((bits ^ bits >> 16) >> 1);
}

QRect visibleRect(const QImage& picture)
{
    int left = picture.width(), right = -1, top = picture.height(), bottom = -1;
    for (int y = 0; y < picture.height(); ++y) {
        const auto* const line = reinterpret_cast<const QRgb*>(picture.constScanLine(y));
        for (int x = 0, width = picture.width(); x < width; ++x) {
            if (qAlpha(line[x]) == 0)
                continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = y;
        }
    }
    return right < 0 ? QRect() : QRect(QPoint(left, top), QPoint(right, bottom));
}

QImage trimmed(const QImage& picture)
{
    return picture.copy(visibleRect(picture));
}

QImage transparentPicture(QSize size)
{
    QImage result(size, QImage::Format_ARGB32);
    result.fill(Qt::transparent);
    return result;
}

QImage overlaid(QImage lower, const QImage& upper, QPoint corner)
{
    QPainter(&lower).drawImage(corner, upper);
    return lower;
}

QImage placedOnCanvas(const QImage& picture, QSize size)
{
    if (picture.size() == size)
        return picture;
    return picture.copy(QRect(QPoint(picture.width() - size.width(), picture.height() - size.height()), size));
}

QImage standing(const QImage& picture)
{
    const auto wholeFields = [](int pixels) { return (pixels + FieldSize - 1) / FieldSize * FieldSize; };
    const QImage placed = placedOnCanvas(picture, {wholeFields(picture.width()), wholeFields(picture.height())});
    return picture.width() < FieldSize ? moved(placed, (picture.width() - FieldSize) / 2, 0) : placed;
}

QImage moved(const QImage& picture, int right, int down)
{
    return picture.copy(picture.rect().translated(-right, -down));
}

QImage resized(const QImage& picture, QSize size)
{
    constexpr int FullFrom = 111, NothingBelow = 50;

    if (picture.size() == size)
        return picture;
    const QImage result = doubled(doubled(picture))
                              .scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                              .convertToFormat(QImage::Format_ARGB32);
    if (size.width() >= picture.width())
        return result;
    return withPixels(result, [](QRgb pixel, int, int) {
        return qAlpha(pixel) >= FullFrom ? pixel | 0xFF000000 : qAlpha(pixel) < NothingBelow ? 0 : pixel;
    });
}

QImage ovalShadow(QSize canvas, QPoint middle, QSize size, int percent)
{
    return withPixels(transparentPicture(canvas), [&](QRgb, int x, int y) {
        const double right = 2.0 * (x - middle.x()) / size.width(), down = 2.0 * (y - middle.y()) / size.height();
        return right * right + down * down <= 1 ? qRgba(0, 0, 0, 255 * percent / 100) : 0;
    });
}

}
