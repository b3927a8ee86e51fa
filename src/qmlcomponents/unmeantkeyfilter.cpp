#include "qmlcomponents/unmeantkeyfilter.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QQuickWindow>
#include <QStyleHints>

namespace velmo::qmlcomponents {

using namespace std::chrono_literals;

namespace {

/// Of somebody who looks for a word.
constexpr auto PauseInLine = 4s;

bool endsLine(int key)
{
    return key == Qt::Key_Return || key == Qt::Key_Enter;
}

}

TUnmeantKeyFilter& TUnmeantKeyFilter::of(QQuickWindow& window)
{
    auto* filter = window.findChild<TUnmeantKeyFilter*>({}, Qt::FindDirectChildrenOnly);
    return filter ? *filter : *new TUnmeantKeyFilter(window);
}

TUnmeantKeyFilter::TUnmeantKeyFilter(QQuickWindow& window) : QObject(&window), window(window)
{
    for (QTimer* timer : {&surprise, &typing}) {
        timer->setSingleShot(true);
        timer->setInterval(1000);
    }
    window.installEventFilter(this);
}

void TUnmeantKeyFilter::startle(QQuickItem& item)
{
    newcomer = &item;
    forgetHeldKeys();
    surprise.start();
}

void TUnmeantKeyFilter::restLastKey()
{
    restingKey = lastKey;
    rest.setRemainingTime(QGuiApplication::styleHints()->mouseDoubleClickInterval());
}

bool TUnmeantKeyFilter::isPlayerTyping() const
{
    // The key that sends a line of the chat may never come here.
    const QQuickItem* item = writingItem();
    return typing.isActive() && item == writtenInto && (!item || !item->property("text").toString().isEmpty());
}

bool TUnmeantKeyFilter::isPlayerAmidLine() const
{
    const QQuickItem* item = writingItem();
    return item && item == writtenInto && !line.hasExpired() &&
           endsLine(lastKey) == item->property("text").toString().isEmpty();
}

bool TUnmeantKeyFilter::eventFilter(QObject*, QEvent* event)
{
    switch (event->type()) {
    case QEvent::ShortcutOverride:
        // The press itself doesn't come here when a menu or the game has taken it.
        if (const auto& press = static_cast<const QKeyEvent&>(*event); !press.isAutoRepeat())
            lastKey = press.key();
        if (endsLine(lastKey))
            line.setRemainingTime(1s);
        return false;
    case QEvent::MouseButtonPress:
        typing.stop();
        line = strayWords = QDeadlineTimer();
        lastKey = restingKey = 0;
        [[fallthrough]];
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseButtonRelease:
        keyboardInUse = false;
        return false;
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
        return !isMeant(static_cast<const QKeyEvent&>(*event));
    default:
        return false;
    }
}

bool TUnmeantKeyFilter::isMeant(const QKeyEvent& event)
{
    if (event.isAutoRepeat())
        return heldKeys.contains(event.key()) && isMeantToRepeat(event.key());
    if (event.type() == QEvent::KeyRelease)
        return heldKeys.remove(event.key());

    if (isStartled()) {
        // Who types on hasn't seen the newcomer yet.
        surprise.start();
        return false;
    }
    if (isResting(event.key())) {
        restLastKey();
        return false;
    }
    restingKey = 0;
    if (endsStrayWords(event.key()))
        return false;
    heldKeys.insert(event.key());
    keyboardInUse = true;
    noteTyping(event);
    return true;
}

bool TUnmeantKeyFilter::isMeantToRepeat(int key) const
{
    const QQuickItem* item = writingItem();
    switch (key) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        return item && item->inputMethodQuery(Qt::ImHints).toInt() & Qt::ImhMultiLine;
    case Qt::Key_Space:
    case Qt::Key_Delete:
        return item;
    case Qt::Key_Escape:
        return false;
    default:
        return true;
    }
}

const QQuickItem* TUnmeantKeyFilter::writingItem() const
{
    const QQuickItem* item = window.activeFocusItem();
    return item && item->flags().testFlag(QQuickItem::ItemAcceptsInputMethod) ? item : nullptr;
}

void TUnmeantKeyFilter::noteTyping(const QKeyEvent& press)
{
    const bool isCharacter = !press.text().isEmpty() && press.text().front().isPrint();
    writtenInto = writingItem();
    // Elsewhere, Space presses buttons.
    if (isCharacter && (writtenInto || press.key() != Qt::Key_Space))
        typing.start();
    else if (press.key() != Qt::Key_Shift)
        typing.stop();

    if (isCharacter && writtenInto)
        line.setRemainingTime(PauseInLine);
    else if (isCharacter && press.key() != Qt::Key_Space && newcomer && newcomer->isVisible())
        strayWords.setRemainingTime(PauseInLine);
}

bool TUnmeantKeyFilter::endsStrayWords(int key)
{
    if (strayWords.hasExpired() || !newcomer || !newcomer->isVisible() || writingItem())
        return false;
    if (endsLine(key))
        strayWords = QDeadlineTimer();
    return endsLine(key) || key == Qt::Key_Space;
}

}
