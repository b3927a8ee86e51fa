#pragma once

#include <QJsonObject>

class QJsonDocument;

namespace velmo::config {

/// The settings in a document that was read from a file; empty for a missing or empty file. Throws
/// std::runtime_error when there is a file but no settings in it: it is damaged, or can't be opened just now.
QJsonObject settingsOf(const QJsonDocument& document, const QString& path);

/// Copies a file whose settings could not be read to one with ".invalid" after its name. Call it before the file is
/// replaced, and don't replace it when this throws std::runtime_error.
void keepUnreadableFile(const QString& path);

}
