#pragma once

#include "game/igamesession.h"
#include "shared/time/clockservice.h"

namespace velmo::client {

/// Tells when the frame that is being prepared will be seen, by the clock of the game while there is one.
class TNextFrameTimestampPredictor {
public:
    explicit TNextFrameTimestampPredictor(std::shared_ptr<shared::IClockService> clock)
        : defaultClock(clock), clock(std::move(clock))
    {
    }

    void setGameSession(const std::shared_ptr<game::IGameSession>& session)
    {
        clock = session ? session->getClockService() : defaultClock;
    }
    /// What it takes to draw a frame.
    void setFrameOffset(qint64 microseconds) { frameOffset = microseconds; }

    /// In milliseconds.
    qint64 predictNextFrameTimestamp() const { return (clock->nowMicroseconds() + frameOffset) / 1000; }

private:
    const std::shared_ptr<shared::IClockService> defaultClock;
    std::shared_ptr<shared::IClockService> clock;
    qint64 frameOffset = 0;
};

}
