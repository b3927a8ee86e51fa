#include "keyboard/keyboardeventfilters.h"

#include <algorithm>
#include <QCoreApplication>
#include <QKeyEvent>
#include <QMouseEvent>

namespace velmo::keyboard {

namespace {
constexpr int ArrowKeys[] = {Qt::Key_Up, Qt::Key_Down, Qt::Key_Left, Qt::Key_Right};
constexpr int KeysWithOwnModifier[] = {Qt::Key_Shift, Qt::Key_Control, Qt::Key_Meta, Qt::Key_Alt};
constexpr Qt::MouseButtons HandledButtons = Qt::LeftButton | Qt::RightButton;

template <std::size_t Count>
bool contains(const int (&keys)[Count], int key)
{
    return std::find(std::begin(keys), std::end(keys), key) != std::end(keys);
}

/// The arrow keys of the keypad count as those of the arrow block.
bool countsAsKeypadKey(const QKeyEvent& event)
{
    return event.modifiers().testFlag(Qt::KeypadModifier) && !contains(ArrowKeys, event.key());
}
}

bool TKeyEventHandler::eventFilter(QObject* watched, QEvent* event)
{
    if (!watched->isWindowType())
        return event->type() == QEvent::KeyPress && isSteering(static_cast<const QKeyEvent&>(*event));

    if (event->type() == QEvent::KeyPress) {
        const auto& press = static_cast<const QKeyEvent&>(*event);
        if (press.key() == Qt::Key_NumLock)
            storage->releaseKeys(true);
        const TKeyboardKey pressed{press.key(), countsAsKeypadKey(press)};
        storage->keyPressed(pressed.key, pressed.keypad, press.modifiers());
        // Also by a repetition, since a dialog may have had the first press.
        if (storage->isKeyPressed(pressed.key, pressed.keypad))
            pressedKeys[press.nativeScanCode()] = pressed;
    } else if (event->type() == QEvent::KeyRelease) {
        const auto& release = static_cast<const QKeyEvent&>(*event);
        if (release.isAutoRepeat())
            return false;
        const auto pressed = pressedKeys.extract(release.nativeScanCode());
        const TKeyboardKey released = release.nativeScanCode() && pressed
                                          ? pressed.mapped()
                                          : TKeyboardKey{release.key(), countsAsKeypadKey(release)};
        storage->keyReleased(released.key, released.keypad, release.modifiers());
    }
    return false;
}

bool TKeyEventHandler::isSteering(const QKeyEvent& press) const
{
    return storage->isSteeringKey(press.key(), countsAsKeypadKey(press), press.modifiers());
}

void TKeyEventHandler::releaseKeys()
{
    storage->releaseKeys(false);
}

bool TRecordKeyboardShortcutHandler::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::KeyPress)
        return false;
    const auto& press = static_cast<const QKeyEvent&>(*event);
    if (press.key() == Qt::Key_unknown)
        return false;

    if (!press.isAutoRepeat()) {
        const int key = contains(KeysWithOwnModifier, press.key()) ? 0 : press.key();
        emit shortcutPressed(QKeySequence(int(press.modifiers()) | key));
    }
    return true;
}

bool TDiscardAllKeyboardInputAndSignalEscapePressedEventFilter::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::KeyPress)
        return false;
    if (static_cast<const QKeyEvent&>(*event).key() == Qt::Key_Escape)
        emit escapePressed();
    return true;
}

bool TDiscardUnhandledMouseButtonsEventFilter::eventFilter(QObject* watched, QEvent* event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove:
        break;
    default:
        return false;
    }

    const auto& mouseEvent = static_cast<const QMouseEvent&>(*event);
    const Qt::MouseButtons button = mouseEvent.button();
    if (((button | mouseEvent.buttons()) & ~HandledButtons) == Qt::NoButton)
        return false;

    auto* reduced = new QMouseEvent(mouseEvent.type(), mouseEvent.localPos(), mouseEvent.windowPos(),
                                    mouseEvent.screenPos(), Qt::MouseButton(int(button & HandledButtons)),
                                    mouseEvent.buttons() & HandledButtons, mouseEvent.modifiers(), mouseEvent.source());
    reduced->setTimestamp(mouseEvent.timestamp());
    QCoreApplication::postEvent(watched, reduced);
    return true;
}

}
