#include "gamewindow/chat/chatline.h"

#include "shared/text/richtext.h"
#include "shared/text/textcolors.h"

#include <QTextBlock>
#include <QTextDocument>
#include <QTextDocumentFragment>

namespace velmo::gamewindow {

using chat::EChatEntryType;

namespace {

constexpr int HangingIndent = 10;

QString prefixOf(const chat::TChatEntry& entry, TChatLineFormat format)
{
    QString prefix = format.showTimestamps ? QLocale().toString(entry.time, "hh:mm ") : QString();
    const bool isOfPlayer = entry.type == EChatEntryType::PlayerStatement;
    if (!isOfPlayer && entry.type != EChatEntryType::SpeakerText)
        return prefix;

    prefix += entry.speaker;
    if (isOfPlayer && entry.traded)
        prefix += QLatin1String(" (Traded)");
    if (isOfPlayer && format.showLevels)
        prefix += QStringLiteral(" [%1]").arg(entry.speakerLevel);
    return prefix + QLatin1String(": ");
}

}

QString formatChatLine(const chat::TChatEntry& entry, TChatLineFormat format)
{
    QString text = entry.text.toHtmlEscaped();
    shared::convertNewlinesToHtmlBreaks(text);
    if (entry.type == EChatEntryType::SpeakerText)
        shared::convertLinkMarkup(text, shared::KeywordColor);
    else if (entry.type == EChatEntryType::ColorMarkupText)
        shared::convertColorMarkup(text);

    return QString(chat::chatParagraphBegin).arg(HangingIndent) +
           shared::coloredLabel(entry.color, prefixOf(entry, format).toHtmlEscaped() + text) + chat::chatParagraphEnd;
}

QString plainTextOfChatLine(const QString& richText)
{
    return QTextDocumentFragment::fromHtml(richText).toPlainText();
}

int findKeywordInChatLine(const QString& richText, const QString& keyword)
{
    QTextDocument document;
    document.setHtml(richText);
    for (const QTextLayout::FormatRange& range : document.firstBlock().textFormats()) {
        if (range.format.isAnchor() && range.format.anchorHref() == keyword)
            return range.start;
    }
    return -1;
}

}
