#include "gamewindow/chat/chatline.h"

#include "shared/text/richtext.h"

#include <QTextBlock>
#include <QTextDocument>
#include <QTextDocumentFragment>

namespace velmo::gamewindow {

using chat::EChatEntryType;

namespace {

constexpr int HangingIndent = 10;
const QString Comma = QStringLiteral(", ");

/// What stands before the words.
struct TPrefix {
    QString timeAndSpeaker;
    QString level = {};
    QString manner = {};
    QString end = {};
};

TPrefix prefixOf(const chat::TChatEntry& entry, TChatLineFormat format)
{
    TPrefix prefix{format.showTimestamps ? entry.time.toString(QStringLiteral("hh:mm ")) : QString()};
    const bool isOfPlayer = entry.type == EChatEntryType::PlayerStatement;
    if (!isOfPlayer && entry.type != EChatEntryType::SpeakerText)
        return prefix;

    prefix.timeAndSpeaker += entry.speaker;
    if (isOfPlayer && entry.traded)
        prefix.timeAndSpeaker += QLatin1String(" (Traded)");
    if (isOfPlayer && format.showLevels)
        prefix.level = QStringLiteral(" [%1]").arg(entry.speakerLevel);
    if (!entry.manner.isEmpty())
        prefix.manner = Comma + entry.manner;
    prefix.end = QStringLiteral(": ");
    return prefix;
}

}

QString formatChatLine(const chat::TChatEntry& entry, TChatLineFormat format)
{
    QString text = entry.text.toHtmlEscaped();
    shared::convertNewlinesToHtmlBreaks(text);
    if (entry.type == EChatEntryType::SpeakerText)
        shared::convertLinkMarkup(text, chat::KeywordColor);
    else if (entry.type == EChatEntryType::ColorMarkupText)
        shared::convertColorMarkup(text);

    const TPrefix prefix = prefixOf(entry, format);
    QString manner = prefix.manner.toHtmlEscaped();
    if (entry.asksForPrivateAnswer()) {
        manner = Comma + '{' + entry.manner.toHtmlEscaped() + '}';
        shared::convertLinkMarkup(manner, chat::KeywordColor);
    }
    text.prepend((prefix.timeAndSpeaker + prefix.level).toHtmlEscaped() + manner + prefix.end);
    return QString(chat::chatParagraphBegin).arg(HangingIndent) + shared::coloredLabel(entry.color, text) +
           chat::chatParagraphEnd;
}

QString explanationAt(int position, const chat::TChatEntry& entry, TChatLineFormat format)
{
    const TPrefix prefix = prefixOf(entry, format);
    const int level = prefix.timeAndSpeaker.size();
    const int manner = level + prefix.level.size();
    if (position > level && position <= manner)
        return qtTrId("chat_speaker_level_tooltip");
    if (entry.asksForPrivateAnswer() && position > manner && position <= manner + prefix.manner.size())
        return qtTrId("chat_private_answer_tooltip").arg(entry.speaker);
    return {};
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
