#pragma once

#include "shared/countinglog.h"

#include <functional>
#include <QMetaMethod>
#include <QObject>

namespace velmo::shared {

void logFailedSlot(TCountingLog& log, const QObject& receiver, const QMetaMethod& signal, const std::exception& error);

/// Connects a function in such a way that an exception it throws ends neither the program nor what comes after it:
/// it is logged, and the other receivers and messages go on. Handlers throw on values from the server that they don't
/// know, so use this for all of them. One that throws again and again is logged ever more rarely.
template <typename TSender, typename TSignal, typename TReceiver, typename TFunction>
QMetaObject::Connection connectGuarded(const TSender* sender, TSignal signal, TReceiver* receiver, TFunction function,
                                       Qt::ConnectionType type = Qt::AutoConnection)
{
    TCountingLog log;
    // Qt leaves out the last arguments of the signal until the function can be called.
    const auto call =
        [=](auto&&... arguments) mutable -> std::enable_if_t<std::is_invocable_v<TFunction&, decltype(arguments)...>> {
        try {
            function(std::forward<decltype(arguments)>(arguments)...);
        } catch (const std::exception& error) {
            logFailedSlot(log, *receiver, QMetaMethod::fromSignal(signal), error);
        }
    };
    return QObject::connect(sender, signal, receiver, call, type);
}

template <typename TSender, typename TSignal, typename TReceiver, typename TClass, typename TSlot>
QMetaObject::Connection connectGuarded(const TSender* sender, TSignal signal, TReceiver* receiver, TSlot TClass::*slot,
                                       Qt::ConnectionType type = Qt::AutoConnection)
{
    return connectGuarded(sender, signal, receiver, std::bind_front(slot, receiver), type);
}

}
