#pragma once

#include "shared/time/clockservice.h"

#include <limits>

namespace velmo::sessiondump {

/// The clock of a replayed game. As a clock it shows the time of the recording, by which creatures walk and effects
/// fade. Beside that it tells how far the replay is: that stands still while the replay waits, though the clock runs
/// on. All replay times are in milliseconds since the beginning of the recording.
class TSessiondumpProgressClockService : public shared::TTimeLapseClockService {
public:
    /// Frozen at the beginning.
    using TTimeLapseClockService::TTimeLapseClockService;

    /// It is the beginning of the recording now, and the replay runs.
    void restart();
    qint64 replayTime();
    void freeze();
    void unfreeze();
    bool isRunning() const { return frozenAt == Running; }
    void setReplayTime(qint64 time);

    void setTimeFactor(double factor) override;
    double timeFactor() const { return speed; }

private:
    static constexpr qint64 Running = std::numeric_limits<qint64>::max();

    /// What the clock shows at the replay time 0.
    qint64 start = 0;
    qint64 frozenAt = 0;
    double speed = 1.0;
};

}
