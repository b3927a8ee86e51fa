#include "endtoend/reading.h"

#include "endtoend/runningclient.h"
#include "project/projectfolders.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QQuickItem>
#include <QRegularExpression>
#include <QSet>
#include <QXmlStreamReader>

namespace {

constexpr char LongestEnd[] = " of the Wandering Moonlight Fen";
constexpr char LongestNumber[] = "1,234,567,890";

bool isLongNumber(const QString& text)
{
    static const QRegularExpression number(QRegularExpression::anchoredPattern("[+-]?\\d{1,3}(,\\d{3})+"));
    return number.match(text).hasMatch();
}

/// The client's own words, which have their room.
QSet<QString> ownWords()
{
    QFile file(velmo::project::sourcePath("translations/client.en.ts"));
    EXPECT_TRUE(file.open(QIODevice::ReadOnly));
    QSet<QString> words;
    for (QXmlStreamReader texts(&file); !texts.atEnd();) {
        texts.readNextStartElement();
        if (texts.name() == "numerusform" || texts.name() == "translation")
            words << texts.readElementText(QXmlStreamReader::SkipChildElements);
    }
    return words;
}

/// False once a shield has hidden what lies behind it.
bool addSeen(QQuickItem* item, const char* className, QList<QQuickItem*>& seen)
{
    if (!item->isVisible())
        return true;
    const QList<QQuickItem*> children = TRunningClient::childrenFromBackToFront(item);
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (!addSeen(*child, className, seen))
            return false;
    if (item->inherits(className) && item->isEnabled())
        seen << item;
    return !item->property("mouseShieldVisible").isValid();
}

/// What gets the mouse there, as the window finds it.
QQuickItem* hoveredAt(QQuickItem* item, QPointF point)
{
    const bool isInside = item->contains(item->mapFromScene(point));
    if (!item->isVisible() || !item->isEnabled() || (item->clip() && !isInside))
        return nullptr;
    const QList<QQuickItem*> children = TRunningClient::childrenFromBackToFront(item);
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (QQuickItem* found = hoveredAt(*child, point))
            return found;
    return isInside && item->acceptHoverEvents() ? item : nullptr;
}

/// Rather than scrolled away, were it only by half a line.
bool isInView(const QQuickItem* item)
{
    const QRectF place = item->mapRectToScene(item->boundingRect());
    for (const QQuickItem* around = item->parentItem(); around; around = around->parentItem())
        for (const qreal y : {place.top(), place.bottom()})
            if (around->clip() && !around->contains(around->mapFromScene({place.center().x(), y})))
                return false;
    return place.width() > 0;
}

QString tooltipOver(const TRunningClient& client, const QQuickItem* text)
{
    const QQuickItem* item = hoveredAt(client.window->contentItem(), TRunningClient::middleOf(text));
    while (item && !item->inherits("velmo::qmlcomponents::TTooltipAreaQuickItem"))
        item = item->parentItem();
    return item ? item->property("heading").toString() + '\n' + item->property("text").toString() : QString();
}

}

QStringList lostTexts(const TRunningClient& client)
{
    static const QSet<QString> Own = ownWords();
    QList<QQuickItem*> texts;
    addSeen(client.window->contentItem(), "QQuickText", texts);
    std::vector<std::pair<QPointer<QQuickItem>, QString>> originals;
    for (QQuickItem* text : texts) {
        const QString original = text->property("text").toString();
        if (original.isEmpty() || Own.contains(original))
            continue;
        originals.emplace_back(text, original);
        text->setProperty("text", isLongNumber(original) ? LongestNumber : original + LongestEnd);
    }
    client.waitForFrames();

    QStringList lost;
    for (const auto& [text, original] : originals) {
        if (!text || !text->property("truncated").toBool() || !isInView(text))
            continue;
        // The beginning of a number looks like a smaller one. A tooltip may also tell a name in its own words, from the
        // same source.
        if (isLongNumber(original) ||
            !tooltipOver(client, text).contains(original.section(QChar(0x9c), 0, 0), Qt::CaseInsensitive))
            lost << original;
    }
    for (const auto& [text, original] : originals)
        if (text)
            text->setProperty("text", original);
    return lost;
}

QStringList coveredHelps(const TRunningClient& client)
{
    QList<QQuickItem*> helps;
    addSeen(client.window->contentItem(), "velmo::qmlcomponents::TLenshelpQuickItem", helps);
    QStringList covered;
    for (const QQuickItem* help : helps)
        if (isInView(help) && hoveredAt(client.window->contentItem(), TRunningClient::middleOf(help)) != help)
            covered << help->property("caption").toString();
    return helps.empty() ? QStringList("none is there") : covered;
}
