#pragma once

#include "shared/time/clockservice.h"

/// Stands still until a test moves it.
class TManualClock : public velmo::shared::IClockService {
public:
    qint64 nowMilliseconds() override { return milliseconds; }
    qint64 now() override { return milliseconds * 1'000'000; }
    qint64 nowMicroseconds() override { return milliseconds * 1'000; }
    QDateTime currentDateTime() override { return QDateTime::fromMSecsSinceEpoch(milliseconds + sleptMilliseconds); }

    qint64 milliseconds = 1'000'000;
    /// While the computer slept, only the wall clock went on.
    qint64 sleptMilliseconds = 0;
};
