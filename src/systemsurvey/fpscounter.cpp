#include "systemsurvey/fpscounter.h"

#include "shared/time/clockservice.h"

#include <algorithm>

namespace systemsurvey {

TFPSCounter::TFPSCounter(std::shared_ptr<velmo::shared::IClockService> clock) : clock(std::move(clock)) {}

void TFPSCounter::startNewFrame()
{
    const qint64 now = clock->now();
    if (frames.count == 0) {
        frames.first = now;
    } else {
        const qint64 duration = now - frames.last;
        frames.longest = std::max(frames.longest, duration);
        frames.shortest = std::min(frames.shortest, duration);
    }
    frames.last = now;
    ++frames.count;
}

void TFPSCounter::reset()
{
    frames = {};
}

double TFPSCounter::maxFPS() const
{
    return fpsFromDuration(frames.shortest);
}

double TFPSCounter::minFPS() const
{
    return fpsFromDuration(frames.longest);
}

double TFPSCounter::averageFPS() const
{
    return frames.count < 2 ? 0.0 : fpsFromDuration(elapsed() / (frames.count - 1));
}

int TFPSCounter::frameCount() const
{
    return frames.count;
}

qint64 TFPSCounter::elapsed() const
{
    return frames.last - frames.first;
}

double TFPSCounter::fpsFromDuration(qint64 duration) const
{
    return duration == 0 ? 0.0 : 1e9 / double(duration);
}

}
