#pragma once

#include <QImage>

namespace velmo::shared {

/// Whether decoding the picture would take more memory than any picture of the game needs. A small file can hold one
/// that fills it all.
bool isOversizedPicture(const QByteArray& file);

/// Decodes a picture from outside. Null for an oversized one and for what is no picture. Without a format it is
/// guessed.
QImage decodedPicture(const QByteArray& file, const char* format = nullptr);

}
