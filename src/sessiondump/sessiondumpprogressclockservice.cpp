#include "sessiondump/sessiondumpprogressclockservice.h"

namespace velmo::sessiondump {

void TSessiondumpProgressClockService::restart()
{
    start = nowMilliseconds();
    frozenAt = Running;
}

qint64 TSessiondumpProgressClockService::replayTime()
{
    return isRunning() ? nowMilliseconds() - start : frozenAt;
}

void TSessiondumpProgressClockService::freeze()
{
    if (isRunning())
        frozenAt = replayTime();
}

void TSessiondumpProgressClockService::unfreeze()
{
    if (!isRunning())
        setReplayTime(std::exchange(frozenAt, Running));
}

void TSessiondumpProgressClockService::setReplayTime(qint64 time)
{
    if (isRunning())
        start = nowMilliseconds() - time;
    else
        frozenAt = time;
}

void TSessiondumpProgressClockService::setTimeFactor(double factor)
{
    speed = factor;
    TTimeLapseClockService::setTimeFactor(factor);
}

}
