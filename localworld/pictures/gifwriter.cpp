#include "gifwriter.h"

#include <QDataStream>
#include <QFile>

namespace localworld {

namespace {

// With 128 colours every code is one byte, as long as the table of codes is cleared before it grows.
constexpr int PaletteSize = 128;
constexpr quint8 CodeBits = 7;
constexpr quint8 ClearCode = 128;
constexpr quint8 EndCode = 129;
constexpr int PixelsBetweenClears = 100;
constexpr quint16 CentisecondsPerFrame = 12;

/// The first colour is the clear one.
QImage withPalette(const QImage& strip)
{
    const QImage plain = strip.convertToFormat(QImage::Format_ARGB32);
    QVector<QRgb> palette{0};
    for (int y = 0; y < plain.height(); ++y)
        for (int x = 0; x < plain.width(); ++x)
            if (const QRgb color = plain.pixel(x, y); qAlpha(color) == 255 && !palette.contains(color))
                palette += color;
    palette.resize(PaletteSize);
    return plain.convertToFormat(QImage::Format_Indexed8, palette);
}

void writeFrame(QDataStream& out, const QImage& frame)
{
    // Clears the frame before; colour 0 is transparent.
    out.writeRawData("\x21\xf9\x04\x09", 4);
    out << CentisecondsPerFrame << quint16(0);
    out << quint8(',') << quint32(0) << quint16(frame.width()) << quint16(frame.height()) << quint8(0) << CodeBits;

    const int pixels = frame.width() * frame.height();
    for (int start = 0; start < pixels; start += PixelsBetweenClears) {
        const int count = std::min(PixelsBetweenClears, pixels - start);
        out << quint8(count + 1) << ClearCode;
        for (int i = start; i < start + count; ++i)
            out << quint8(frame.pixelIndex(i % frame.width(), i / frame.width()));
    }
    out << quint8(1) << EndCode << quint8(0);
}

}

bool saveGif(const QImage& strip, QSize cell, const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::WriteOnly))
        return false;

    const QImage frames = withPalette(strip);
    QDataStream out(&file);
    out.setByteOrder(QDataStream::LittleEndian);
    out.writeRawData("GIF89a", 6);
    out << quint16(cell.width()) << quint16(cell.height()) << quint8(0xf0 | (CodeBits - 1)) << quint16(0);
    for (const QRgb color : frames.colorTable())
        out << quint8(qRed(color)) << quint8(qGreen(color)) << quint8(qBlue(color));
    // The format's way to say "repeat for ever".
    out.writeRawData("\x21\xff\x0bNETSCAPE2.0\x03\x01\0\0\0", 19);
    for (int x = 0; x < frames.width(); x += cell.width())
        writeFrame(out, frames.copy(QRect({x, 0}, cell)));
    out << quint8(';');
    return out.status() == QDataStream::Ok;
}

}
