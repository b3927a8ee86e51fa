#pragma once

#include <QImage>

namespace velmo::shared {

/// The picture as QImage::Format_ARGB32_Premultiplied, of which textures are made. Take this for pictures of 128 KB
/// and more: outside of Qt's thread pool, QImage::convertToFormat converts those on several threads and may write to
/// the caller's stack after it has returned.
QImage premultiplied(const QImage& picture);

}
