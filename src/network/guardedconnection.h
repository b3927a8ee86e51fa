#pragma once

#include <QDebug>
#include <QMetaMethod>
#include <QObject>

namespace velmo::network {

/// Connects a handler in such a way that an exception it throws ends neither the program nor what comes after it:
/// it is logged, and the other receivers and messages go on. Handlers throw on everything from the server that
/// they don't know, so use this for all of them.
template <typename TSender, typename TSignal, typename TReceiver, typename TSlotClass, typename... TArguments>
QMetaObject::Connection connectGuarded(const TSender* sender, TSignal signal, TReceiver* receiver,
                                       void (TSlotClass::*slot)(TArguments...))
{
    return QObject::connect(sender, signal, receiver, [signal, receiver, slot](TArguments... arguments) {
        try {
            (receiver->*slot)(arguments...);
        } catch (const std::exception& error) {
            qCritical().noquote() << receiver->metaObject()->className() << "could not handle"
                                  << QMetaMethod::fromSignal(signal).name() << "-" << error.what();
        }
    });
}

}
