#pragma once

#include <QDebug>
#include <QObject>

namespace velmo::shared {

/// Logs what the function throws. No exception may leave through a QML document: the QML engine would never run that
/// signal handler again.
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
