#pragma once

#include "shared/keyrepetition.h"

#include <QDeadlineTimer>
#include <QObject>
#include <QPointer>
#include <QQuickItem>

class QQuickWindow;

namespace velmo::qmlcomponents {

/// Stands between a window and its items, so that a key pressed once does once what may cost something. A held key
/// writes, scrolls and moves on, but it presses a button, closes a dialog or removes a row only once. And whoever
/// presses a key twice hasn't read the question that the first press has opened.
class TRepeatedKeyFilter : public QObject {
    Q_OBJECT

public:
    /// The window's own, made when it is first asked for.
    static TRepeatedKeyFilter& of(QQuickWindow& window);

    /// For a question that comes up: as long as a double click takes, no Return, Enter or Space answers it.
    static void letRead(QQuickItem& question);
    /// Whether a press of the key would reach the items.
    bool letsThrough(int key) const;

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    explicit TRepeatedKeyFilter(QQuickWindow& window);

    bool isMeantToRepeat(int key) const;

    const QQuickWindow& window;
    QPointer<QQuickItem> question;
    QDeadlineTimer reading;
    shared::TKeyRepetition repetition;
};

}
