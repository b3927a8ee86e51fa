#pragma once

#include <functional>
#include <map>
#include <optional>
#include <QByteArray>
#include <QString>

class QIODevice;

namespace velmo::shared {

/// Reads the wanted files of a ZIP archive, by their paths. Nothing when the archive or one of them is damaged, or when
/// they are larger than the limit together. What the archive says of sizes is only believed as far as its content bears
/// it out; the reader that Qt has for itself may never return where a size is wrong.
std::optional<std::map<QString, QByteArray>>
readZipFile(QIODevice& archive, const std::function<bool(const QString& path)>& isWanted, qint64 largestSize);

}
