#include "shared/time/ringbufferstopwatch.h"

#include "shared/time/clockservice.h"

#include <boost/circular_buffer.hpp>
#include <numeric>

namespace velmo::shared {

struct TRingBufferStopWatch::TState {
    /// In nanoseconds.
    boost::circular_buffer<qint64> durations;
    std::shared_ptr<IClockService> clock;
    bool running = false;
    qint64 startTime = 0;
};

TRingBufferStopWatch::TRingBufferStopWatch(int capacity, std::shared_ptr<IClockService> clock)
    : state(std::make_unique<TState>(boost::circular_buffer<qint64>(capacity), std::move(clock)))
{
}

TRingBufferStopWatch::~TRingBufferStopWatch() = default;

void TRingBufferStopWatch::start()
{
    state->startTime = state->clock->now();
    state->running = true;
}

void TRingBufferStopWatch::stop()
{
    if (!state->running)
        return;
    state->durations.push_back(state->clock->now() - state->startTime);
    state->running = false;
}

qint64 TRingBufferStopWatch::averageMicroseconds() const
{
    const auto& durations = state->durations;
    if (durations.empty())
        return 0;
    return std::accumulate(durations.begin(), durations.end(), qint64(0)) / qint64(durations.size()) / 1000;
}

}
