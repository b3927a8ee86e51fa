#pragma once

#include "keyboard/keyboardstatusstorage.h"

#include <map>
#include <memory>
#include <QKeySequence>
#include <QObject>

class QKeyEvent;

/// Filters for the whole application, which TEventFilterManager installs and removes. The application sees a key or
/// mouse event first for the window and, unless that copy is taken, again for each item that it reaches.
namespace velmo::keyboard {

/// Records the keys that walk and turn, and keeps them from the text fields.
class TKeyEventHandler : public QObject {
    Q_OBJECT

public:
    explicit TKeyEventHandler(std::shared_ptr<TKeyboardStatusStorage> storage) : storage(std::move(storage)) {}

    bool eventFilter(QObject* watched, QEvent* event) override;
    /// For keys whose release will not be seen.
    void releaseKeys();

private:
    bool isSteering(const QKeyEvent& press) const;

    std::shared_ptr<TKeyboardStatusStorage> storage;
    /// By scan code, as what they went down: with Shift or Num Lock, a key of the keypad comes up as another.
    std::map<quint32, TKeyboardKey> pressedKeys;
};

/// Takes the keys while the player chooses a shortcut.
class TRecordKeyboardShortcutHandler : public QObject {
    Q_OBJECT

public:
    bool eventFilter(QObject* watched, QEvent* event) override;

signals:
    void shortcutPressed(QKeySequence keySequence);
};

/// Lets no key press through, but tells of Escape: for an open context menu or tutorial overlay.
class TDiscardAllKeyboardInputAndSignalEscapePressedEventFilter : public QObject {
    Q_OBJECT

public:
    bool eventFilter(QObject* watched, QEvent* event) override;

signals:
    void escapePressed();
};

/// Leaves only the left and the right button in mouse events.
class TDiscardUnhandledMouseButtonsEventFilter : public QObject {
    Q_OBJECT

public:
    bool eventFilter(QObject* watched, QEvent* event) override;
};

}
