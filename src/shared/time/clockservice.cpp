#include "shared/time/clockservice.h"

#include <utility>

namespace velmo::shared {

namespace {
constexpr qint64 NanosecondsPerMicrosecond = 1'000;
constexpr qint64 NanosecondsPerMillisecond = 1'000'000;
}

qint64 IClockService::nowMilliseconds()
{
    return now() / NanosecondsPerMillisecond;
}

qint64 IClockService::nowMicroseconds()
{
    return now() / NanosecondsPerMicrosecond;
}

TClockService::TClockService(qint64 offset) : offset(offset)
{
    elapsedTimer.start();
}

qint64 TClockService::now()
{
    return elapsedTimer.nsecsElapsed() + offset * NanosecondsPerMillisecond;
}

QDateTime TClockService::currentDateTime()
{
    return QDateTime::currentDateTime();
}

TTimeLapseClockService::TTimeLapseClockService(std::shared_ptr<IClockService> source)
    : source(std::move(source)), startTime(this->source->now()), lastSourceTime(startTime)
{
}

qint64 TTimeLapseClockService::now()
{
    const qint64 sourceTime = source->now();
    lapsedTime += qint64(double(sourceTime - lastSourceTime) * timeFactor);
    lastSourceTime = sourceTime;
    return startTime + lapsedTime;
}

QDateTime TTimeLapseClockService::currentDateTime()
{
    return QDateTime::fromMSecsSinceEpoch(nowMilliseconds());
}

void TTimeLapseClockService::pause()
{
    if (timeFactor <= 0.0)
        return;
    pausedFactor = timeFactor;
    setTimeFactor(0.0);
}

void TTimeLapseClockService::resume()
{
    setTimeFactor(pausedFactor);
}

void TTimeLapseClockService::setTimeFactor(double factor)
{
    if (factor == timeFactor)
        return;
    now(); // books the time until here at the old speed
    timeFactor = factor;
}

void TTimeLapseClockService::setStartDateTime(const QDateTime& start)
{
    startTime = start.toMSecsSinceEpoch() * NanosecondsPerMillisecond;
}

void TTimeLapseClockService::setLapsedTime(qint64 lapsed)
{
    lapsedTime = lapsed;
}

}
