#pragma once

#include <deque>
#include <memory>
#include <QtGlobal>

namespace velmo::shared {
class IClockService;
}

namespace systemsurvey {

/// The frame rate that the player sees, taken over the last second and renewed by the first frame
/// of the next. TFPSCounter gathers the figures for the history instead.
class TSlidingFPSCounter {
public:
    explicit TSlidingFPSCounter(std::shared_ptr<velmo::shared::IClockService> clock);

    /// Once a frame.
    void addFrameTimestamp();

    double currentFramesPerSecond() const { return framesPerSecond; }
    /// In milliseconds; 0 before the second frame.
    qint64 lastFrameDuration() const;

private:
    std::shared_ptr<velmo::shared::IClockService> clock;
    double framesPerSecond = 0.0;
    /// In milliseconds, oldest first.
    std::deque<qint64> timestamps;
};

}
