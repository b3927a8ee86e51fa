#pragma once

#include <QImage>

namespace velmo::shared {

/// More than any picture of the game has. A small file can hold one that fills all memory.
constexpr qint64 MostPixels = 4096 * 4096;

/// Known without decoding the picture; 0 for what is none.
qint64 pixelCount(const QByteArray& file);
bool isOversizedPicture(const QByteArray& file);

/// Decodes a picture from outside. Null for an oversized one and for what is no picture. Without a format it is
/// guessed.
QImage decodedPicture(const QByteArray& file, const char* format = nullptr);

}
