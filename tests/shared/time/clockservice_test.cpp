#include "shared/time/clockservice.h"
#include "shared/time/ringbufferstopwatch.h"

#include <gtest/gtest.h>

using namespace velmo::shared;

namespace {
constexpr qint64 Millisecond = 1'000'000;

class TManualClock : public IClockService {
public:
    qint64 now() override
    {
        ++readings;
        return time;
    }
    QDateTime currentDateTime() override { return {}; }

    qint64 time = 0;
    int readings = 0;
};
}

TEST(ClockService, StartsAtItsOffset)
{
    TClockService clock(1000);
    const qint64 first = clock.now();
    EXPECT_GE(first, 1000 * Millisecond);
    EXPECT_LT(first, 60'000 * Millisecond);
    EXPECT_GE(clock.now(), first);
    const qint64 milliseconds = clock.nowMilliseconds();
    EXPECT_GE(clock.nowMicroseconds(), milliseconds * 1000);
}

TEST(TimeLapseClockService, RunsAtItsOwnSpeed)
{
    auto source = std::make_shared<TManualClock>();
    source->time = 5000 * Millisecond;
    TTimeLapseClockService clock(source);
    const auto advance = [&](double factor) {
        clock.setTimeFactor(factor);
        const qint64 before = clock.now();
        source->time += 10 * Millisecond;
        return (clock.now() - before) / Millisecond;
    };

    EXPECT_EQ(clock.now(), 5000 * Millisecond);
    EXPECT_EQ(advance(1.0), 10);
    EXPECT_EQ(advance(2.0), 20);
    EXPECT_EQ(advance(-1.0), -10);
    EXPECT_EQ(advance(2.0), 20);

    const qint64 atPause = clock.now();
    clock.pause();
    source->time += 1000 * Millisecond;
    EXPECT_EQ(clock.now(), atPause);
    clock.pause();
    clock.resume();
    source->time += 10 * Millisecond;
    EXPECT_EQ(clock.now(), atPause + 20 * Millisecond) << "at the old speed, without catching up";

    const int readings = source->readings;
    clock.setTimeFactor(2.0);
    EXPECT_EQ(source->readings, readings);
}

TEST(TimeLapseClockService, JumpsWithinARecording)
{
    auto source = std::make_shared<TManualClock>();
    TTimeLapseClockService clock(source);
    const QDateTime start = QDateTime::fromMSecsSinceEpoch(1'600'000'000'000);
    clock.setStartDateTime(start);
    clock.setLapsedTime(1500 * Millisecond);
    EXPECT_EQ(clock.currentDateTime(), start.addMSecs(1500));
}

TEST(RingBufferStopWatch, AveragesTheLastMeasurements)
{
    auto clock = std::make_shared<TManualClock>();
    TRingBufferStopWatch watch(10, clock);
    watch.stop();
    EXPECT_EQ(watch.averageMicroseconds(), 0);

    for (const int duration : {900, 900, 1, 2, 3, 4, 5, 6, 7, 8, 9, 15}) {
        watch.start();
        clock->time += duration * Millisecond;
        watch.stop();
        clock->time += 50 * Millisecond;
    }
    watch.stop();
    EXPECT_EQ(watch.averageMicroseconds(), 6000);
}
