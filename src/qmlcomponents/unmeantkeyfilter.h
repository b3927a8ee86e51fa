#pragma once

#include <QDeadlineTimer>
#include <QObject>
#include <QPointer>
#include <QQuickItem>
#include <QSet>
#include <QTimer>

class QKeyEvent;

namespace velmo::qmlcomponents {

/// Stands between a window and its items and keeps from them the keys that the player doesn't mean for them. A held key
/// writes, scrolls and moves on, but it presses a button, closes a dialog or removes a row only once. The release of a
/// key presses nothing unless the key went down here as well. And who presses a key twice hasn't read the question that
/// the first press has opened.
class TUnmeantKeyFilter : public QObject {
    Q_OBJECT

public:
    /// The window's own, made when it is first asked for.
    static TUnmeantKeyFilter& of(QQuickWindow& window);

    /// For what comes up: the keys that are down were meant for what it covers.
    void forgetHeldKeys() { heldKeys.clear(); }
    /// For a question that comes up: the last key, which may have opened it, doesn't answer it as well. Nor does the
    /// key that accepts it press what lies below. It rests until the player has paused for as long as a double click
    /// takes, has pressed another key or clicked.
    void restLastKey();
    /// For what comes up by itself while the player may be typing. As long as it is seen, it gets no key until he has
    /// pressed none for a second, and later none that went down before.
    void startle(QQuickItem& newcomer);
    /// Whether that second is running.
    bool isStartled() const { return surprise.isActive() && newcomer && newcomer->isVisible(); }
    /// Whether a press of the key would reach the items.
    bool letsThrough(int key) const { return !isStartled() && !isResting(key); }
    /// The last thing that the player did, less than a second ago, was to write a character. So he hasn't asked for
    /// what comes up now, such as the late answer to what he did before. Who has sent his line no longer writes.
    bool isPlayerWriting() const { return writingItem() && isPlayerTyping(); }
    /// The same, or he has pressed a letter that nothing writes, such as one that walks.
    bool isPlayerTyping() const;
    /// He is in the middle of a line, or has just sent one and may begin the next: what comes up by itself can wait.
    /// A longer pause ends that, and so does a click.
    bool isPlayerAmidLine() const;
    /// For what opens where the player looks: he has pressed a key after the last button of the mouse.
    bool isKeyboardInUse() const { return keyboardInUse; }

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    explicit TUnmeantKeyFilter(QQuickWindow& window);

    bool isMeant(const QKeyEvent& event);
    bool isResting(int key) const { return key == restingKey && !rest.hasExpired(); }
    bool isMeantToRepeat(int key) const;
    /// The item that writes what is typed; null when none does.
    const QQuickItem* writingItem() const;
    void noteTyping(const QKeyEvent& press);
    /// Words that were typed at the newcomer, which has no use for them, were meant for the line below. The key that
    /// ends them would answer it unread.
    bool endsStrayWords(int key);

    const QQuickWindow& window;
    /// Those that are down and that the items know of.
    QSet<int> heldKeys;
    /// 0 after a click.
    int lastKey = 0;
    int restingKey = 0;
    QDeadlineTimer rest;
    QPointer<QQuickItem> newcomer;
    QTimer surprise;
    QTimer typing;
    /// The item that wrote the last character; null when none did.
    const void* writtenInto = nullptr;
    /// How long his line may still go on.
    QDeadlineTimer line;
    /// How long words typed at the newcomer may still go on.
    QDeadlineTimer strayWords;
    bool keyboardInUse = false;
};

}
