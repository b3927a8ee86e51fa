#include "qmlcomponents/unmeantkeyfilter.h"

#include <QKeyEvent>
#include <QQuickWindow>

namespace velmo::qmlcomponents {

TUnmeantKeyFilter& TUnmeantKeyFilter::of(QQuickWindow& window)
{
    auto* filter = window.findChild<TUnmeantKeyFilter*>({}, Qt::FindDirectChildrenOnly);
    return filter ? *filter : *new TUnmeantKeyFilter(window);
}

TUnmeantKeyFilter::TUnmeantKeyFilter(QQuickWindow& window) : QObject(&window), window(window)
{
    surprise.setSingleShot(true);
    surprise.setInterval(1000);
    window.installEventFilter(this);
}

void TUnmeantKeyFilter::startle(QQuickItem& item)
{
    newcomer = &item;
    heldKeys.clear();
    surprise.start();
}

bool TUnmeantKeyFilter::eventFilter(QObject*, QEvent* event)
{
    const bool isKey = event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
    return isKey && !isMeant(static_cast<const QKeyEvent&>(*event));
}

bool TUnmeantKeyFilter::isMeant(const QKeyEvent& event)
{
    if (event.isAutoRepeat())
        return heldKeys.contains(event.key()) && isMeantToRepeat(event.key());
    if (event.type() == QEvent::KeyRelease)
        return heldKeys.remove(event.key());

    if (isStartled())
        return false;
    heldKeys.insert(event.key());
    return true;
}

bool TUnmeantKeyFilter::isMeantToRepeat(int key) const
{
    const QQuickItem* item = window.activeFocusItem();
    const bool writes = item && item->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
    switch (key) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        return writes && item->inputMethodQuery(Qt::ImHints).toInt() & Qt::ImhMultiLine;
    case Qt::Key_Space:
    case Qt::Key_Delete:
        return writes;
    case Qt::Key_Escape:
        return false;
    default:
        return true;
    }
}

}
