#include "systemsurvey/slidingfpscounter.h"

#include "shared/time/clockservice.h"

namespace systemsurvey {

namespace {

constexpr qint64 Second = 1000;

}

TSlidingFPSCounter::TSlidingFPSCounter(std::shared_ptr<velmo::shared::IClockService> clock) : clock(std::move(clock)) {}

void TSlidingFPSCounter::addFrameTimestamp()
{
    const qint64 now = clock->nowMilliseconds();
    const qint64 previous = timestamps.empty() ? now : timestamps.back();
    const bool hasNewSecondBegun = previous + Second < now || now % Second < previous % Second;

    timestamps.push_back(now);
    while (timestamps.size() > 2 && timestamps.front() + Second < now)
        timestamps.pop_front();

    if (hasNewSecondBegun)
        framesPerSecond = double(timestamps.size() - 1) * Second / double(now - timestamps.front());
}

qint64 TSlidingFPSCounter::lastFrameDuration() const
{
    return timestamps.size() < 2 ? 0 : timestamps.back() - *(timestamps.end() - 2);
}

}
