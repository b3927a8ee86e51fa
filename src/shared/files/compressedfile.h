#pragma once

#include <optional>
#include <QByteArray>

namespace velmo::shared {

/// Unpacks the content of a compressed asset file: zero bytes, the letter p, the codec, the unpacked and the
/// packed size, the packed data. Nothing when it is no such file, damaged or of a codec that isn't known here.
std::optional<QByteArray> unpackCompressedFile(const QByteArray& content);

/// Inflates raw deflate data into the output, which it never outgrows, and returns how many bytes it wrote. Nothing for
/// damaged data.
std::optional<qint64> inflateRaw(const QByteArray& packed, QByteArray& output);

}
