#pragma once

#include <memory>
#include <QtGlobal>

namespace velmo::shared {

class IClockService;

/// Measures a repeated piece of work and averages the last few measurements. It has no lock of its own.
class TRingBufferStopWatch {
public:
    /// Keeps the given number of durations.
    TRingBufferStopWatch(int capacity, std::shared_ptr<IClockService> clock);
    ~TRingBufferStopWatch();

    /// Starts again when already running.
    void start();
    void stop();

    /// 0 before the first measurement.
    qint64 averageMicroseconds() const;

private:
    struct TState;
    std::unique_ptr<TState> state;
};

}
