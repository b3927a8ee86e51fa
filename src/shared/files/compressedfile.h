#pragma once

#include <optional>
#include <QByteArray>

namespace velmo::shared {

/// Unpacks the content of a compressed asset file: zero bytes, the letter p, the codec, the unpacked and the
/// packed size, the packed data. Nothing when it can't be unpacked.
std::optional<QByteArray> unpackCompressedFile(const QByteArray& content);

/// Inflates raw deflate data into the output and returns how many bytes it wrote. Nothing when the data can't be
/// inflated or doesn't fit.
std::optional<qint64> inflateRaw(const QByteArray& packed, QByteArray& output);

}
