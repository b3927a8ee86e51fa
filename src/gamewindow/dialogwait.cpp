#include "gamewindow/dialogwait.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QQuickItem>
#include <QQuickWindow>

namespace velmo::gamewindow {

namespace {

bool isWritten(const QKeyEvent& press, const QQuickWindow& window)
{
    const QQuickItem* const item = window.activeFocusItem();
    return item && item->flags().testFlag(QQuickItem::ItemAcceptsInputMethod) && !press.text().isEmpty() &&
           press.text().front().isPrint();
}

}

TDialogWait::~TDialogWait()
{
    end();
}

void TDialogWait::begin()
{
    if (current == this)
        return;
    turnAway();
    current = this;
    qApp->installEventFilter(this);
}

bool TDialogWait::end()
{
    if (current != this)
        return false;
    current = nullptr;
    qApp->removeEventFilter(this);
    return true;
}

void TDialogWait::turnAway()
{
    if (TDialogWait* const wait = current; wait && wait->end())
        wait->onTurnedAway();
}

bool TDialogWait::eventFilter(QObject* watched, QEvent* event)
{
    // The press itself may be taken by the game before it gets here.
    const auto* const window = qobject_cast<const QQuickWindow*>(watched);
    if (!window || event->type() != QEvent::ShortcutOverride)
        return false;
    const auto& press = static_cast<const QKeyEvent&>(*event);
    if (press.key() == Qt::Key_Escape || isWritten(press, *window))
        turnAway();
    return false;
}

}
