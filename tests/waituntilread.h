#pragma once

#include "eventually.h"
#include "qmlcomponents/repeatedkeyfilter.h"

/// A question that comes up takes no answer before it can have been read. False if the key never gets through.
inline bool waitUntilRead(QQuickWindow& window, Qt::Key key)
{
    const auto& keys = velmo::qmlcomponents::TRepeatedKeyFilter::of(window);
    return eventually([&] { return keys.letsThrough(key); });
}
