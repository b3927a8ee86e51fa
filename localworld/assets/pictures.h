#pragma once

#include <QImage>
#include <vector>

/// Small steps of drawing. All take and give pictures in Format_ARGB32.
namespace localworld {

using TPictures = std::vector<QImage>;

constexpr int FieldSize = 32;
constexpr QSize FieldPicture(FieldSize, FieldSize);

/// Replaces each pixel by `change(pixel, x, y)`.
template <class Function>
QImage withPixels(QImage picture, Function change)
{
    for (int y = 0; y < picture.height(); ++y) {
        auto* const line = reinterpret_cast<QRgb*>(picture.scanLine(y));
        for (int x = 0, width = picture.width(); x < width; ++x)
            line[x] = change(line[x], x, y);
    }
    return picture;
}

/// Transparent outside of the picture.
QRgb pixelAt(const QImage& picture, int x, int y);
/// The strongest channel: by the mean, pure colours would count as dark.
int brightnessOf(QRgb pixel);
/// Darker, or lighter above 100 percent.
QRgb shaded(QRgb pixel, int percent);
QImage shaded(const QImage& picture, int percent);
/// In shades of this colour.
QImage painted(const QImage& picture, const QColor& color);
/// A number from 0 up that looks like chance, and is the same in every run.
int scrambled(int a, int b);

/// The smallest rectangle that holds everything that can be seen.
QRect visibleRect(const QImage& picture);
QImage trimmed(const QImage& picture);

QImage transparentPicture(QSize size);
QImage overlaid(QImage lower, const QImage& upper, QPoint corner = {});
/// The picture at the bottom right of a transparent one of that size.
QImage placedOnCanvas(const QImage& picture, QSize size);
/// Filled up to whole fields, at their foot: in the middle when it is narrower than one, else at the right edge.
QImage standing(const QImage& picture);
QImage moved(const QImage& picture, int right, int down);
/// Keeps outlines sharp, which smooth scaling alone would blur.
QImage resized(const QImage& picture, QSize size);
/// A black ellipse on a transparent picture.
QImage ovalShadow(QSize canvas, QPoint middle, QSize size, int percent);

}
