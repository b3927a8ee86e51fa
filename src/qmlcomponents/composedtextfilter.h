#pragma once

#include <QObject>

class QQuickWindow;

namespace velmo::qmlcomponents {

/// What an input method still composes is no text yet, and our buttons leave the keyboard where it is. So a click first
/// completes the word, as if the keyboard went away.
class TComposedTextFilter : public QObject {
public:
    /// Lives as long as the window.
    explicit TComposedTextFilter(QQuickWindow& window);

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void complete();

    const QQuickWindow& window;
    /// By a click, with nothing composed since.
    QString completed;
};

}
