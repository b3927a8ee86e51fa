#pragma once

#include <functional>
#include <QTest>

/// Whether the condition comes true. Only a fault makes this wait to the end, since a busy computer may be slow.
inline bool eventually(const std::function<bool()>& condition)
{
    // QTest::qWaitFor sleeps longer between two looks.
    for (const QDeadlineTimer deadline(60'000); !condition();) {
        if (deadline.hasExpired())
            return false;
        QTest::qWait(1);
    }
    return true;
}
