#pragma once

#include <memory>
#include <QTimer>

namespace velmo::shared {

/// Keeps the object until the event loop is back: for one that is on the stack while a receiver may drop its owner.
inline void outliveCallers(std::shared_ptr<void> object)
{
    QTimer::singleShot(0, [object = std::move(object)] {});
}

}
