#pragma once

#include "chat/timedtext.h"

#include <memory>
#include <QObject>
#include <vector>

namespace velmo::shared {
class IClockService;
}
namespace velmo::creatures {
class TCreature;
}

namespace velmo::chat {

/// The fixed places for messages in the map window.
enum class EScreenMessage { StatusLine, Middle, BeneathMiddle, Private };

/// The messages at fixed places over the map, and the speech bubbles. The status line stays for five seconds, any other
/// text the longer the more it says. The lines of the chat window are in TChatChannelStorage.
class TTextStorage : public QObject {
    Q_OBJECT

public:
    explicit TTextStorage(std::shared_ptr<shared::IClockService> clock, int maximumSpeechBubbleCount = 10,
                          int maximumWaitingMessages = 9);

    /// To be called in every frame.
    void updateTexts(qint64 now);
    /// Ends the text that has been there longest, the status line left aside.
    void clearOldestMessage();

    // These replace what is there.
    void setStatusLine(const QString& text, const QColor& color, bool richText = false);
    void setMiddleMessage(const QString& text, const QColor& color, bool richText = false);
    // These wait for their turn.
    void addBeneathMiddleMessage(const QString& text, const QColor& color);
    void addBeneathMiddleTalk(const QString& speaker, const QString& text, const QColor& color);
    void addPrivateMessage(const QString& speaker, const QString& text, const QColor& color);
    const TTimedText& screenMessage(EScreenMessage place) const;

    /// One bubble too many replaces that which would end first.
    void addSpeechBubbleText(const QString& speaker, ESpeechVolume volume, const QString& text, const QColor& color,
                             const worldmap::TWorldMapCoordinate& position);
    /// In the order in which they began.
    const std::vector<TPersonalizedSpeechBubble>& speechBubbles() const { return bubbles; }

    /// Ends what the NPC was saying.
    void startNpcSpeechBubble(const QString& speaker, const QColor& color,
                              const worldmap::TWorldMapCoordinate& position);
    /// Does nothing unless the speaker's bubble was started.
    void addNpcSpeechBubbleText(const QString& speaker, const QString& text);
    /// The newest first, with those that have nothing more to say.
    const std::vector<TNpcSpeechBubble>& npcSpeechBubbles() const { return npcBubbles; }

public slots:
    /// NPCs fall silent when the player walks away.
    void onPlayerCreatureAddedToGameSession(std::weak_ptr<velmo::creatures::TCreature> creature)
    {
        player = std::move(creature);
    }

private:
    void enqueue(TTextMessageQueue& queue, const QString& text, qint64 duration, const QColor& color);
    void removeDistantNpcBubbles();

    const std::shared_ptr<shared::IClockService> clock;
    const int maximumSpeechBubbleCount;
    std::weak_ptr<creatures::TCreature> player;
    TTimedText statusLine;
    TTimedText middleMessage;
    TTextMessageQueue beneathMiddleMessages;
    TTextMessageQueue privateMessages;
    std::vector<TNpcSpeechBubble> npcBubbles;
    std::vector<TPersonalizedSpeechBubble> bubbles;
};

}
