#include "artwork/villagepackage.h"

#include <QtEndian>
#include <stdexcept>
#include <zlib.h>

namespace localworld::villagepackage {

namespace {

const QString Folder = QStringLiteral("/usr/share/games/adonthell/games/wastesedge/gfx/");

/// A picture is its width and height, then rows of red, green and blue.
constexpr int HeaderBytes = 4;
constexpr int BytesPerPixel = 3;

QByteArray unpacked(const QString& fileName)
{
    const gzFile file = gzopen(qPrintable(Folder + fileName), "rb");
    if (!file)
        throw std::runtime_error("A file of the art packages is missing: " + (Folder + fileName).toStdString());

    QByteArray content;
    char buffer[16384];
    for (int count; (count = gzread(file, buffer, sizeof buffer)) > 0;)
        content.append(buffer, count);
    gzclose(file);
    return content;
}

bool isClear(const uchar* pixel)
{
    return pixel[0] > 200 && pixel[1] < 90 && pixel[2] > 200;
}

QImage pictureAt(const QByteArray& file, int position)
{
    const auto requireBytes = [&](qint64 count) {
        if (position + count > file.size())
            throw std::runtime_error("A picture of the art packages is cut short.");
    };
    requireBytes(HeaderBytes);
    const auto* data = reinterpret_cast<const uchar*>(file.constData()) + position;
    const QSize size(qFromLittleEndian<quint16>(data), qFromLittleEndian<quint16>(data + 2));
    requireBytes(HeaderBytes + qint64(size.width()) * size.height() * BytesPerPixel);

    QImage picture(size, QImage::Format_ARGB32);
    auto* const pixels = reinterpret_cast<QRgb*>(picture.bits());
    data += HeaderBytes;
    for (int i = 0; i < size.width() * size.height(); ++i, data += BytesPerPixel)
        pixels[i] = isClear(data) ? 0 : qRgb(data[0], data[1], data[2]);
    return picture;
}

/// Removes the piece that `start` belongs to from the picture.
std::vector<QPoint> takePiece(QImage& picture, QPoint start)
{
    std::vector<QPoint> piece;
    for (std::vector<QPoint> open = {start}; !open.empty();) {
        const QPoint point = open.back();
        open.pop_back();
        if (!picture.valid(point) || qAlpha(picture.pixel(point)) == 0)
            continue;
        picture.setPixel(point, 0);
        piece.push_back(point);
        for (const QPoint step : {QPoint(1, 0), QPoint(-1, 0), QPoint(0, 1), QPoint(0, -1)})
            open.push_back(point + step);
    }
    return piece;
}

/// Some people have stray pixels of their neighbours on the artist's sheet.
QImage largestPiece(const QImage& picture)
{
    QImage rest = picture;
    std::vector<QPoint> largest;
    for (int i = 0; i < picture.width() * picture.height(); ++i) {
        std::vector<QPoint> piece = takePiece(rest, {i % picture.width(), i / picture.width()});
        if (piece.size() > largest.size())
            largest = std::move(piece);
    }
    for (const QPoint point : largest)
        rest.setPixel(point, picture.pixel(point));
    return rest;
}

}

QImage object(const QString& name)
{
    constexpr int FirstPicture = 15;
    return pictureAt(unpacked("mapobjects/" + name + ".mobj"), FirstPicture);
}

std::vector<QImage> person(const QString& name)
{
    constexpr int PictureBytes = HeaderBytes + PersonSize.width() * PersonSize.height() * BytesPerPixel;
    const char header[HeaderBytes] = {PersonSize.width(), 0, PersonSize.height(), 0};
    const QByteArray start(header, HeaderBytes);

    const QByteArray file = unpacked("mapcharacters/" + name + ".mchar");
    std::vector<QImage> pictures;
    for (int at = file.indexOf(start); at >= 0; at = file.indexOf(start, at + PictureBytes))
        pictures.push_back(largestPiece(pictureAt(file, at)));
    if (pictures.size() != 16 && pictures.size() != 20)
        throw std::runtime_error("The pictures of " + name.toStdString() + " are not those of a person.");
    return pictures;
}

}
