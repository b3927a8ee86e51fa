#include "qmlcomponents/repeatedkeyfilter.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QStyleHints>

namespace velmo::qmlcomponents {

TRepeatedKeyFilter& TRepeatedKeyFilter::of(QQuickWindow& window)
{
    auto* filter = window.findChild<TRepeatedKeyFilter*>({}, Qt::FindDirectChildrenOnly);
    return filter ? *filter : *new TRepeatedKeyFilter(window);
}

TRepeatedKeyFilter::TRepeatedKeyFilter(QQuickWindow& window) : QObject(&window), window(window)
{
    window.installEventFilter(this);
}

void TRepeatedKeyFilter::letRead(QQuickItem& question)
{
    if (!question.window())
        return;
    TRepeatedKeyFilter& filter = of(*question.window());
    filter.question = &question;
    filter.reading.setRemainingTime(QGuiApplication::styleHints()->mouseDoubleClickInterval());
}

bool TRepeatedKeyFilter::letsThrough(int key) const
{
    const bool isAnswer = key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Space;
    return !isAnswer || reading.hasExpired() || !question || !question->isVisible();
}

bool TRepeatedKeyFilter::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::KeyPress && event->type() != QEvent::KeyRelease)
        return false;
    const auto& key = static_cast<const QKeyEvent&>(*event);
    return repetition.isRepeated(key) ? !isMeantToRepeat(key.key()) : !letsThrough(key.key());
}

bool TRepeatedKeyFilter::isMeantToRepeat(int key) const
{
    const QQuickItem* item = window.activeFocusItem();
    const bool isWriting = item && item->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
    switch (key) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        return isWriting && item->inputMethodQuery(Qt::ImHints).toInt() & Qt::ImhMultiLine;
    case Qt::Key_Space:
    case Qt::Key_Delete:
        return isWriting;
    case Qt::Key_Escape:
        return false;
    default:
        return true;
    }
}

}
