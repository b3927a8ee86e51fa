#include "qmlcomponents/composedtextfilter.h"

#include <QGuiApplication>
#include <QInputMethodEvent>
#include <QQuickItem>
#include <QQuickWindow>
#include <QStyleHints>

namespace velmo::qmlcomponents {

TComposedTextFilter::TComposedTextFilter(QQuickWindow& window) : QObject(&window), window(window)
{
    QCoreApplication::instance()->installEventFilter(this);
}

bool TComposedTextFilter::eventFilter(QObject* watched, QEvent* event)
{
    if (watched == &window && event->type() == QEvent::MouseButtonPress)
        complete();
    // With ibus, Qt hands the word over a second time. By then another field may have the keyboard.
    return event->type() == QEvent::InputMethod && !repetition.hasExpired() &&
           static_cast<const QInputMethodEvent*>(event)->commitString() == completed;
}

void TComposedTextFilter::complete()
{
    const auto composed = [this] {
        const QQuickItem* field = window.activeFocusItem();
        return field ? field->property("preeditText").toString() : QString();
    };
    const QString word = composed();
    if (word.isEmpty())
        return;
    QGuiApplication::inputMethod()->commit();
    // That of fcitx only does it so.
    if (!composed().isEmpty())
        QGuiApplication::inputMethod()->reset();
    completed = word;
    repetition.setRemainingTime(QGuiApplication::styleHints()->mouseDoubleClickInterval());
}

}
