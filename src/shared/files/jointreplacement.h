#pragma once

#include <map>
#include <QByteArray>
#include <QDir>

/// Replaces many files of a folder together: all of them or none, also when the program is killed in between.
///
/// The new files are written beside the old ones, since a part of the folder may lie on another disk. Once all are
/// there, a list in the folder names them, and each takes its place; what is interrupted then goes on later.
namespace velmo::shared {

/// Ends the name of a new file that has not yet taken its place.
inline constexpr char ReplacementEnding[] = ".unfinished-replacement";

/// Takes the contents by their paths in the folder, and makes folders that are missing. Returns the path of what can't
/// be written, and has replaced nothing then; empty when all are replaced.
QString replaceTogether(const QDir& folder, const std::map<QString, QByteArray>& contents);

/// For the start of the program, before it reads any of the files.
void finishInterruptedReplacement(const QDir& folder);

}
