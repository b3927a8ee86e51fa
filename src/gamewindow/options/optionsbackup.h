#pragma once

#include <QDir>

namespace velmo::gamewindow {

/// Writes the player's options, hotkeys, explored map and the settings of all characters into one ZIP file: the folders
/// "conf", "minimap" and "characterdata" that stand in the given one, without the installation's config.ini. Throws
/// std::runtime_error when that fails. It may take seconds, on any thread.
void saveBackup(const QString& file, const QDir& folder);

/// Puts the files of such a backup back into the three folders; what it doesn't name stays. Throws std::runtime_error
/// and changes nothing when the file is damaged or no backup, or when one of its files can't be written. See also
/// shared::finishInterruptedReplacement.
void loadBackup(const QString& file, const QDir& folder);

}
