#include "chat/textstorage.h"

#include "creatures/creature.h"
#include "shared/time/clockservice.h"

#include <QRegularExpression>

namespace velmo::chat {

namespace {

constexpr qint64 StatusLineDuration = 5000;
constexpr std::size_t MaximumNpcBubbleCount = 10;
/// In fields.
constexpr int NpcEarshot = 3;

qint64 readingTime(const QString& text)
{
    return 3000 + 50 * text.size();
}

qint64 npcReadingTime(const QString& text)
{
    return 4000 + qint64(text.size()) * 4000 / 256;
}

QString withSpeaker(const QString& speaker, const QString& text)
{
    return QStringLiteral("%1:\n%2").arg(speaker, text);
}

/// An escaped character takes no longer to read than any other.
QString withoutEntities(QString richText)
{
    static const QRegularExpression entity(QStringLiteral("&\\w+;"));
    return richText.replace(entity, QStringLiteral("&"));
}

}

TTextStorage::TTextStorage(std::shared_ptr<shared::IClockService> clock, int maximumSpeechBubbleCount,
                           int maximumWaitingMessages)
    : clock(std::move(clock))
    , maximumSpeechBubbleCount(maximumSpeechBubbleCount)
    , beneathMiddleMessages(maximumWaitingMessages)
    , privateMessages(maximumWaitingMessages)
{
}

void TTextStorage::updateTexts(qint64 now)
{
    statusLine.update(now);
    middleMessage.update(now);
    beneathMiddleMessages.update(now);
    privateMessages.update(now);

    for (TPersonalizedSpeechBubble& bubble : bubbles)
        bubble.update(now);
    std::erase_if(bubbles, std::not_fn(&TPersonalizedSpeechBubble::hasLines));

    removeDistantNpcBubbles();
    for (TNpcSpeechBubble& bubble : npcBubbles)
        bubble.update(now);
}

void TTextStorage::clearOldestMessage()
{
    std::vector<TTimedText*> texts = {&middleMessage, &beneathMiddleMessages.current, &privateMessages.current};
    for (TNpcSpeechBubble& bubble : npcBubbles)
        texts.push_back(&bubble.current);
    for (TPersonalizedSpeechBubble& bubble : bubbles)
        texts.push_back(&bubble.firstLine());

    std::erase_if(texts, [](const TTimedText* text) { return !text->visible; });
    if (!texts.empty())
        std::ranges::min(texts, {}, &TTimedText::start)->clear();
}

void TTextStorage::setStatusLine(const QString& text, const QColor& color, bool richText)
{
    statusLine = TTimedText(text, clock->nowMilliseconds(), StatusLineDuration, color, richText);
}

void TTextStorage::setMiddleMessage(const QString& text, const QColor& color, bool richText)
{
    const qint64 duration = readingTime(richText ? withoutEntities(text) : text);
    middleMessage = TTimedText(text, clock->nowMilliseconds(), duration, color, richText);
}

void TTextStorage::addBeneathMiddleMessage(const QString& text, const QColor& color)
{
    enqueue(beneathMiddleMessages, text, readingTime(text), color);
}

void TTextStorage::addBeneathMiddleTalk(const QString& speaker, const QString& text, const QColor& color)
{
    enqueue(beneathMiddleMessages, withSpeaker(speaker, text), readingTime(text), color);
}

void TTextStorage::addPrivateMessage(const QString& speaker, const QString& text, const QColor& color)
{
    enqueue(privateMessages, withSpeaker(speaker, text), readingTime(text) / 2, color);
}

const TTimedText& TTextStorage::screenMessage(EScreenMessage place) const
{
    const std::array texts = {&statusLine, &middleMessage, &beneathMiddleMessages.current, &privateMessages.current};
    return *texts.at(int(place));
}

void TTextStorage::addSpeechBubbleText(const QString& speaker, ESpeechVolume volume, const QString& text,
                                       const QColor& color, const worldmap::TWorldMapCoordinate& position)
{
    auto bubble = std::ranges::find_if(bubbles, [&](const TPersonalizedSpeechBubble& other) {
        return other.speaker == speaker && other.volume == volume && other.color == color && other.position == position;
    });
    if (bubble == bubbles.end()) {
        if (!bubbles.empty() && std::ssize(bubbles) >= maximumSpeechBubbleCount)
            bubbles.erase(std::ranges::min_element(bubbles, {}, &TPersonalizedSpeechBubble::latestExpiry));
        bubble = bubbles.emplace(bubbles.end(), speaker, volume, color, position);
    }
    bubble->addLine(text, clock->nowMilliseconds(), readingTime(text));
}

void TTextStorage::startNpcSpeechBubble(const QString& speaker, const QColor& color,
                                        const worldmap::TWorldMapCoordinate& position)
{
    std::erase_if(npcBubbles, [&](const TNpcSpeechBubble& bubble) { return bubble.speaker == speaker; });
    npcBubbles.emplace(npcBubbles.begin(), speaker, color, position);
    if (npcBubbles.size() > MaximumNpcBubbleCount)
        npcBubbles.pop_back();
}

void TTextStorage::addNpcSpeechBubbleText(const QString& speaker, const QString& text)
{
    const auto bubble = std::ranges::find(npcBubbles, speaker, &TNpcSpeechBubble::speaker);
    if (bubble == npcBubbles.end())
        return;
    bubble->addText(text, npcReadingTime(text));
    bubble->update(clock->nowMilliseconds());
}

void TTextStorage::enqueue(TTextMessageQueue& queue, const QString& text, qint64 duration, const QColor& color)
{
    queue.push(text, duration, color);
    queue.update(clock->nowMilliseconds());
}

void TTextStorage::removeDistantNpcBubbles()
{
    const auto creature = player.lock();
    if (!creature)
        return;
    const worldmap::TWorldMapCoordinate here = creature->getPosition();
    std::erase_if(npcBubbles, [&](const TNpcSpeechBubble& bubble) {
        const int distance = std::max(std::abs(bubble.position.x - here.x), std::abs(bubble.position.y - here.y));
        return bubble.current.visible && distance > NpcEarshot;
    });
}

}
