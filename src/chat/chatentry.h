#pragma once

#include <QColor>
#include <QDateTime>
#include <QString>

namespace velmo::chat {

/// Numbers the entries of one channel in the order of their arrival, from 0. No number is used twice.
using TChatEntryID = quint32;

enum class EChatEntryType {
    Text,
    SpeakerText,
    /// Fills all fields.
    PlayerStatement,
    /// Keeps the colour markup that shared/text/richtext.h explains.
    ColorMarkupText
};

/// One line of a channel. Name the fields when making one; which are needed depends on the type.
struct TChatEntry {
    EChatEntryType type = EChatEntryType::Text;
    QDateTime time;
    QString text;
    /// The server's number of a player's statement, by which it can be reported.
    qint32 statementId = 0;
    QString speaker = {};
    /// 0 when the server didn't tell.
    quint16 speakerLevel = 0;
    /// The speaking character was sold recently.
    bool traded = false;
    QColor color;
};

/// Around one line; the argument is the indent of all its rows but the first, in pixels.
inline const QLatin1String chatParagraphBegin("<p style=\"margin-left:%1px; text-indent:-%1px\">");
inline const QLatin1String chatParagraphEnd("</p>");

/// Around words of an NPC's text that the player can click.
inline constexpr QLatin1Char chatKeywordBegin('{');
inline constexpr QLatin1Char chatKeywordEnd('}');

}
