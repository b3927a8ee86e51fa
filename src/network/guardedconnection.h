#pragma once

#include "shared/countinglog.h"

#include <QMetaMethod>
#include <QObject>

namespace velmo::network {

/// Connects a handler in such a way that an exception it throws ends neither the program nor what comes after it:
/// it is logged, and the other receivers and messages go on. Handlers throw on everything from the server that
/// they don't know, so use this for all of them. One that throws again and again is logged once, then as a count.
template <typename TSender, typename TSignal, typename TReceiver, typename TSlotClass, typename... TArguments>
QMetaObject::Connection connectGuarded(const TSender* sender, TSignal signal, TReceiver* receiver,
                                       void (TSlotClass::*slot)(TArguments...))
{
    const auto call = [signal, receiver, slot, log = ::shared::TCountingLog()](TArguments... arguments) mutable {
        try {
            (receiver->*slot)(arguments...);
        } catch (const std::exception& error) {
            log.critical(QStringLiteral("%1 could not handle %2")
                             .arg(receiver->metaObject()->className(), QMetaMethod::fromSignal(signal).name()),
                         QString::fromUtf8(error.what()));
        }
    };
    return QObject::connect(sender, signal, receiver, call);
}

}
