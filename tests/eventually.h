#pragma once

#include <functional>
#include <QTest>

/// Whether the condition comes true. Only a fault makes this wait to the end, since a busy computer may be slow.
inline bool eventually(const std::function<bool()>& condition)
{
    return QTest::qWaitFor(condition, 60'000);
}
