#pragma once

#include <map>
#include <QByteArray>
#include <QDir>

/// Replaces many files of a folder together: all of them or none, also when the program is killed in between.
///
/// The new files are written beside the old ones, since a part of the folder may lie on another disk. Until all have
/// changed places, a list in the folder tells what is to be undone.
namespace velmo::shared {

/// Takes the contents by their paths in the folder, and makes folders that are missing. Returns the path of what can't
/// be written, and has changed nothing then; empty when all are replaced.
QString replaceTogether(const QDir& folder, const std::map<QString, QByteArray>& contents);

/// For the start of the program: brings back what was there before a replacement that never came to its end, and
/// removes what it has left.
void undoInterruptedReplacement(const QDir& folder);

}
