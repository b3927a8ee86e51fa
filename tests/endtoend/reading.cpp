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

/// Alone or out of another, as in "10/15". The client separates thousands: "65535" was made up by a play.
bool isCutNumber(const QQuickItem* text)
{
    static const QRegularExpression number("^[+-]?\\d{1,3}(,\\d{3})*( ?/.*)?$");
    return text->property("truncated").toBool() && number.match(text->property("text").toString()).hasMatch();
}

/// Whether nothing behind it can be read.
bool isGround(const QQuickItem* item)
{
    return item->inherits("QQuickImageBase") ||
           (item->inherits("QQuickRectangle") && item->property("color").value<QColor>().alphaF() > 0.7);
}

struct TPaintedText {
    QString words;
    /// As far as nothing lies on it.
    QRegion place;
};

/// Goes from back to front, as the window paints.
void addSpoilt(const QQuickItem* item, QRect view, std::vector<TPaintedText>& texts, QStringList& spoilt)
{
    // What is dragged or fades can be seen through, and the tutorial's mouse runs over everything.
    if (!item->isVisible() || item->opacity() < 1 || item->objectName() == "mapWindow" ||
        item->property("mouseHotspotOffset").isValid())
        return;

    const QRect place = item->mapRectToScene(item->boundingRect()).toRect() & view;
    if (isGround(item)) {
        for (TPaintedText& text : texts)
            text.place -= place;
    } else if (item->inherits("QQuickText")) {
        // Letters fill only the middle of their line.
        const TPaintedText text{item->property("text").toString(), place.adjusted(1, 3, -1, -3)};
        for (const TPaintedText& other : texts)
            if (other.place.intersects(text.place))
                spoilt << '"' + text.words + "\" lies on \"" + other.words + '"';
        if (isCutNumber(item) && !text.place.isEmpty())
            spoilt << '"' + text.words + "\" is cut";
        texts.push_back(text);
    }

    if (item->clip())
        view &= item->mapRectToScene(item->clipRect()).toRect();
    for (const QQuickItem* child : TRunningClient::childrenFromBackToFront(item))
        addSpoilt(child, view, texts, spoilt);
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

QStringList spoiltTexts(const TRunningClient& client)
{
    std::vector<TPaintedText> texts;
    QStringList spoilt;
    addSpoilt(client.window->contentItem(), {{}, client.window->size()}, texts, spoilt);
    return spoilt;
}
