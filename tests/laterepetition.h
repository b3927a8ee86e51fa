#pragma once

#include <QCoreApplication>
#include <QKeyEvent>
#include <QWindow>

/// A repetition of a held key as X11 tells it, but so late that Qt takes it for a release and a press of the player.
inline void sendLateRepetition(QWindow& window, Qt::Key key, Qt::KeyboardModifiers modifiers)
{
    constexpr quint32 ScanCode = 56;
    for (const QEvent::Type type : {QEvent::KeyRelease, QEvent::KeyPress}) {
        QKeyEvent event(type, key, modifiers, ScanCode, 0, 0);
        event.setTimestamp(1500);
        QCoreApplication::sendEvent(&window, &event);
    }
}
