#pragma once

#include <memory>
#include <QObject>

namespace velmo::shared {

/// Keeps the object until the event loop is back: for one that is on the stack while a receiver may drop its owner.
/// Returns its keeper, which is destroyed then.
inline QObject* outliveCallers(std::shared_ptr<void> object)
{
    struct TKeeper : QObject {
        std::shared_ptr<void> object;
    };
    auto* const keeper = new TKeeper;
    keeper->object = std::move(object);
    // A queued call would own the object: at the program's end Qt drops those that are left, under a lock that the
    // object's own end may need.
    keeper->deleteLater();
    return keeper;
}

}
