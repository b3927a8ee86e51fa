#include "qmlcomponents/tooltipquickitem.h"

#include <QQmlEngine>

namespace velmo::qmlcomponents {

namespace {

/// All text tooltips share it. It belongs to the engine, which outlives every item.
QQmlComponent* tooltipTemplate(QQmlEngine* engine)
{
    static QPointer<QQmlComponent> shared;
    if (!shared || shared->engine() != engine) {
        shared = new QQmlComponent(engine, QUrl(QStringLiteral("qrc:/qmlcomponents/TooltipTemplate.qml")), engine);
        if (shared->isError())
            qCritical().noquote() << shared->errorString();
    }
    return shared;
}

/// The layout of a text without end would take all memory.
QString readablePart(const QString& text)
{
    constexpr int MostLetters = 10'000;
    if (text.size() <= MostLetters)
        return text;
    const QString start = text.left(MostLetters);
    const int lastTag = start.lastIndexOf('<');
    const bool isTagCut = lastTag > start.lastIndexOf('>');
    return start.left(isTagCut ? lastTag : MostLetters) + QChar(0x2026);
}

}

TTooltipQuickItem::TTooltipQuickItem(QQuickItem* parent) : TTooltipAreaQuickItem(parent)
{
    setSuppressed(true);
    connect(this, &TTooltipAreaQuickItem::beforeTooltipShow, this, &TTooltipQuickItem::onBeforeTooltipShow);
}

void TTooltipQuickItem::setText(const QString& text)
{
    if (text == tooltipText)
        return;
    tooltipText = text;
    setOnTooltip("text", readablePart(text));
    setSuppressed(text.isEmpty());
    emit textChanged();
}

void TTooltipQuickItem::setHeading(const QString& heading)
{
    if (heading == tooltipHeading)
        return;
    tooltipHeading = heading;
    setOnTooltip("heading", readablePart(heading));
    emit headingChanged();
}

void TTooltipQuickItem::setMaxWidth(int maxWidth)
{
    if (maxWidth == widthLimit)
        return;
    widthLimit = maxWidth;
    setOnTooltip("tooltipMaxWidth", maxWidth);
    emit maxWidthChanged();
}

void TTooltipQuickItem::setUseRichText(bool useRichText)
{
    if (useRichText == isRichText)
        return;
    isRichText = useRichText;
    setOnTooltip("useRichText", useRichText);
    emit useRichTextChanged();
}

void TTooltipQuickItem::onBeforeTooltipShow()
{
    setOnTooltip("text", readablePart(tooltipText));
    setOnTooltip("heading", readablePart(tooltipHeading));
    setOnTooltip("tooltipMaxWidth", widthLimit);
    setOnTooltip("useRichText", isRichText);
}

void TTooltipQuickItem::componentComplete()
{
    TTooltipAreaQuickItem::componentComplete();
    setDelegate(tooltipTemplate(qmlEngine(this)));
}

void TTooltipQuickItem::setOnTooltip(const char* property, const QVariant& value)
{
    if (tooltipItem())
        tooltipItem()->setProperty(property, value);
}

}
