#include "qmlcomponents/composedtextfilter.h"

#include <QGuiApplication>
#include <QInputMethodEvent>
#include <QQuickItem>
#include <QQuickWindow>

namespace velmo::qmlcomponents {

TComposedTextFilter::TComposedTextFilter(QQuickWindow& window) : QObject(&window), window(window)
{
    QCoreApplication::instance()->installEventFilter(this);
}

bool TComposedTextFilter::eventFilter(QObject* watched, QEvent* event)
{
    if (watched == &window && event->type() == QEvent::MouseButtonPress)
        complete();
    if (event->type() != QEvent::InputMethod)
        return false;
    const auto& writing = static_cast<const QInputMethodEvent&>(*event);
    if (!writing.preeditString().isEmpty())
        completed.clear();
    // Ibus hands over what Qt has written already. By then another field may have the keyboard.
    return !completed.isEmpty() && writing.commitString() == completed;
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
    // Fcitx completes it only so.
    if (!composed().isEmpty())
        QGuiApplication::inputMethod()->reset();
    completed = word;
}

}
