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
    setOnTooltip("text", text);
    setSuppressed(text.isEmpty());
    emit textChanged();
}

void TTooltipQuickItem::setHeading(const QString& heading)
{
    if (heading == tooltipHeading)
        return;
    tooltipHeading = heading;
    setOnTooltip("heading", heading);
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
    setOnTooltip("text", tooltipText);
    setOnTooltip("heading", tooltipHeading);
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
