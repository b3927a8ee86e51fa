#pragma once

#include <QDebug>
#include <QObject>

namespace velmo::shared {

/// Runs what a QML document has called. An exception must not leave through the document: the QML engine would never
/// run that signal handler again. It is logged instead.
template <typename TFunction>
void callGuarded(const QObject* receiver, TFunction&& function)
{
    // The call may destroy the receiver.
    const char* const className = receiver->metaObject()->className();
    try {
        function();
    } catch (const std::exception& error) {
        qCritical().noquote() << className << "could not handle a call:" << error.what();
    }
}

}
