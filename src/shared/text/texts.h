#pragma once

#include <QString>

class QKeySequence;

namespace velmo::shared {

inline constexpr char ClientVersion[] = "12.60";
inline constexpr char BuildNumber[] = "10503";

/// The version followed by a point and the build number.
QString fullClientVersion(const QString& version = ClientVersion);

/// Stands between the alternative texts of a plain QML Text, which shows the first that fits.
inline constexpr QChar ListSeparator(0x9c);

QString joinWithListSeparator(const QStringList& texts);

/// Short enough for an action button: the initials of the modifiers and the key, CSF1 for Ctrl+Shift+F1.
QString keySequenceText(const QKeySequence& keys);

QString capitalizeWords(const QString& text);

/// Whether every word of the filter stands somewhere in the text, in any case of the letters.
bool containsAllWords(const QString& text, const QString& filter);

/// For names from outside: whoever draws one lays out no more than its first 100 letters.
QString shownName(const QString& name);
/// For descriptions from outside, of which nobody reads more than 2,000 letters.
QString shownDescription(const QString& text);

}
