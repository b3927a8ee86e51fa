#pragma once

#include <QObject>
#include <QPointer>
#include <QQuickItem>
#include <QSet>
#include <QTimer>

class QKeyEvent;

namespace velmo::qmlcomponents {

/// Stands between a window and its items and keeps from them the keys that the player doesn't mean for them. A held key
/// writes, scrolls and moves on, but it presses a button, closes a dialog or removes a row only once. And the release
/// of a key presses nothing unless the key went down here as well.
class TUnmeantKeyFilter : public QObject {
    Q_OBJECT

public:
    /// The window's own, made when it is first asked for.
    static TUnmeantKeyFilter& of(QQuickWindow& window);

    /// For what comes up by itself while the player may be typing. As long as it is seen, it gets no key for a second,
    /// and later none that went down before.
    void startle(QQuickItem& newcomer);
    /// Whether that second is running.
    bool isStartled() const { return surprise.isActive() && newcomer && newcomer->isVisible(); }

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    explicit TUnmeantKeyFilter(QQuickWindow& window);

    bool isMeant(const QKeyEvent& event);
    bool isMeantToRepeat(int key) const;

    const QQuickWindow& window;
    /// Those that are down and that the items know of.
    QSet<int> heldKeys;
    QPointer<QQuickItem> newcomer;
    QTimer surprise;
};

}
