#include "chat/timedtext.h"

#include "chat/chatentry.h"
#include "shared/text/textcolors.h"

namespace velmo::chat {

namespace {

constexpr std::size_t MaximumLineCount = 10;

QString speechHeader(const QString& speaker, ESpeechVolume volume)
{
    switch (volume) {
    case ESpeechVolume::Whisper:
        return qtTrId("speech_bubble_volume_whisper").arg(speaker);
    case ESpeechVolume::Say:
        return qtTrId("speech_bubble_volume_say").arg(speaker);
    case ESpeechVolume::Yell:
        return qtTrId("speech_bubble_volume_yell").arg(speaker);
    case ESpeechVolume::Spell:
        return qtTrId("speech_bubble_volume_cast").arg(speaker);
    case ESpeechVolume::Sound:
        break;
    }
    return {};
}

}

void TFleetingTextQueue::update(qint64 now)
{
    current.update(now);
    if (current.visible || waiting.empty())
        return;
    current = TTimedText(waiting.front().text, now, waiting.front().duration, waiting.front().color);
    waiting.pop_front();
}

void TTextMessageQueue::push(const QString& text, qint64 duration, const QColor& color)
{
    if (!waiting.empty() && std::ssize(waiting) >= maximumWaiting)
        waiting.pop_front();
    waiting.push_back({text, current.visible ? duration : 2 * duration, color});
}

TNpcSpeechBubble::TNpcSpeechBubble(const QString& speaker, const QColor& color,
                                   const worldmap::TWorldMapCoordinate& position)
    : speaker(speaker)
    , color(color)
    , position(position)
    , header(qtTrId("speech_npc_header").arg(speaker).toHtmlEscaped())
{
}

void TNpcSpeechBubble::addText(const QString& text, qint64 duration)
{
    QString marked = text.toHtmlEscaped();
    marked.replace(chatKeywordBegin, QStringLiteral("<font color=\"%1\">").arg(QColor(shared::KeywordColor).name()));
    marked.replace(chatKeywordEnd, QLatin1String("</font>"));
    waiting.push_back({marked, duration, color});
}

TPersonalizedSpeechBubble::TPersonalizedSpeechBubble(const QString& speaker, ESpeechVolume volume, const QColor& color,
                                                     const worldmap::TWorldMapCoordinate& position)
    : speaker(speaker), volume(volume), color(color), position(position), header(speechHeader(speaker, volume))
{
}

void TPersonalizedSpeechBubble::addLine(const QString& text, qint64 now, qint64 duration)
{
    lines.emplace_back(volume == ESpeechVolume::Yell ? text.toUpper() : text, now, duration, color);
    if (lines.size() > MaximumLineCount)
        lines.pop_front();
    lastExpiry = std::max(lastExpiry, now + duration);
    joinLines();
}

void TPersonalizedSpeechBubble::update(qint64 now)
{
    const auto firstToStay = std::ranges::find_if(lines, [now](const TTimedText& line) { return now < line.expiry; });
    if (firstToStay == lines.begin())
        return;
    lines.erase(lines.begin(), firstToStay);
    joinLines();
}

void TPersonalizedSpeechBubble::joinLines()
{
    QStringList parts;
    if (!header.isEmpty())
        parts.append(header);
    for (const TTimedText& line : lines)
        parts.append(line.text);
    joinedText = parts.join('\n');
}

}
