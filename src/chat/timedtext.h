#pragma once

#include "shared/chatmessagemode.h"
#include "worldmap/worldmapcoordinate.h"

#include <deque>
#include <QString>

/// The texts that TTextStorage keeps. Times and durations are milliseconds of the session's clock.
namespace velmo::chat {

/// A text that is shown for a while.
struct TTimedText {
    TTimedText() = default;
    TTimedText(const QString& text, qint64 now, qint64 duration, const QColor& color, bool richText = false)
        : text(text), expiry(now + duration), start(now), visible(true), color(color), richText(richText)
    {
    }

    void update(qint64 now) { visible = now < expiry; }
    void clear() { *this = {}; }

    QString text;
    qint64 expiry = 0;
    qint64 start = 0;
    bool visible = false;
    QColor color = Qt::white;
    bool richText = false;
};

struct TQueuedText {
    QString text;
    qint64 duration = 0;
    QColor color;
};

/// Shows one text at a time, and lets the others wait.
class TFleetingTextQueue {
public:
    /// Takes the next text when the current one has had its time.
    void update(qint64 now);

    TTimedText current;

protected:
    std::deque<TQueuedText> waiting;
};

/// For messages at a fixed place: when too many wait, the oldest is dropped.
class TTextMessageQueue : public TFleetingTextQueue {
public:
    explicit TTextMessageQueue(int maximumWaiting) : maximumWaiting(maximumWaiting) {}

    /// A text that needn't wait stays twice as long.
    void push(const QString& text, qint64 duration, const QColor& color);

private:
    int maximumWaiting;
};

/// What an NPC says to the player, part after part, as rich text.
class TNpcSpeechBubble : public TFleetingTextQueue {
public:
    TNpcSpeechBubble(const QString& speaker, const QColor& color, const worldmap::TWorldMapCoordinate& position);

    /// Takes plain text and highlights the keywords in it.
    void addText(const QString& text, qint64 duration);
    QString displayText() const { return header + '\n' + current.text; }

    QString speaker;
    QColor color;
    worldmap::TWorldMapCoordinate position;

private:
    QString header;
};

/// What one speaker has lately said on one field in one way, line upon line, as plain text.
class TPersonalizedSpeechBubble {
public:
    TPersonalizedSpeechBubble(const QString& speaker, ESpeechVolume volume, const QColor& color,
                              const worldmap::TWorldMapCoordinate& position);

    void addLine(const QString& text, qint64 now, qint64 duration);
    /// Lines go in their order: a short one waits for the long one above it.
    void update(qint64 now);

    bool hasLines() const { return !lines.empty(); }
    TTimedText& firstLine() { return lines.front(); }
    qint64 latestExpiry() const { return lastExpiry; }
    /// The header and all lines.
    const QString& displayText() const { return joinedText; }

    QString speaker;
    ESpeechVolume volume;
    QColor color;
    worldmap::TWorldMapCoordinate position;

private:
    void joinLines();

    QString header;
    std::deque<TTimedText> lines;
    qint64 lastExpiry = 0;
    /// Kept, because it is asked for in every frame.
    QString joinedText;
};

}
