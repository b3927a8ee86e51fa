#pragma once

#include "chat/chatentry.h"

#include <QObject>

/// How an entry of a channel reads in the chat window.
namespace velmo::gamewindow {

struct TChatLineFormat {
    bool showTimestamps = false;
    bool showLevels = false;

    bool operator==(const TChatLineFormat&) const = default;
};

/// As rich text, in which only the server's own marks for keywords and colours count, never HTML that somebody wrote.
QString formatChatLine(const chat::TChatEntry& entry, TChatLineFormat format);

/// The characters of the rich text as a view counts them.
QString plainTextOfChatLine(const QString& richText);

/// Where a tutorial points in a line.
struct TChatTutorialMarkerRenderInfo {
    Q_GADGET
    Q_PROPERTY(int tutorialMarkerID MEMBER tutorialMarkerID CONSTANT)
    Q_PROPERTY(int startIndex MEMBER startIndex CONSTANT)
    Q_PROPERTY(int length MEMBER length CONSTANT)

public:
    int tutorialMarkerID = 0;
    int startIndex = 0;
    int length = 0;
};

/// The first character of the link to the keyword; -1 when the line has none.
int findKeywordInChatLine(const QString& richText, const QString& keyword);

}

Q_DECLARE_METATYPE(velmo::gamewindow::TChatTutorialMarkerRenderInfo)
