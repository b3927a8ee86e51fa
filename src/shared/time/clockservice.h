#pragma once

#include <memory>
#include <QDateTime>
#include <QElapsedTimer>

namespace velmo::shared {

/// The time by which things are animated, paced and stamped. Take it from here, not from the system: a
/// replayed session runs on a clock of its own speed.
class IClockService {
public:
    virtual ~IClockService() = default;

    virtual qint64 nowMilliseconds();
    /// In nanoseconds.
    virtual qint64 now() = 0;
    virtual qint64 nowMicroseconds();
    /// Local time.
    virtual QDateTime currentDateTime() = 0;
};

/// Real time. now() never goes backwards. Its readings are safe from any thread.
class TClockService : public IClockService {
public:
    /// The offset is in milliseconds: what the clock shows at its start.
    explicit TClockService(qint64 offset = 0);

    qint64 now() override;
    /// The system's time, whatever the offset.
    QDateTime currentDateTime() override;

private:
    QElapsedTimer elapsedTimer;
    const qint64 offset;
};

/// Runs the time of another clock faster, slower, backwards or not at all. Reading it moves it on, so it
/// stays on one thread.
class TTimeLapseClockService : public IClockService {
public:
    explicit TTimeLapseClockService(std::shared_ptr<IClockService> source);

    qint64 now() override;
    QDateTime currentDateTime() override;

    virtual void pause();
    /// Goes on at the speed before the pause.
    virtual void resume();
    virtual void setTimeFactor(double factor);
    virtual void setStartDateTime(const QDateTime& start);
    /// Jumps to a time after the start, in nanoseconds.
    virtual void setLapsedTime(qint64 lapsed);

private:
    std::shared_ptr<IClockService> source;
    qint64 startTime;
    qint64 lastSourceTime;
    qint64 lapsedTime = 0;
    double timeFactor = 1.0;
    double pausedFactor = 0.0;
};

}
