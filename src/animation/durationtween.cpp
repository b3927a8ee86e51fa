#include "animation/durationtween.h"

#include <algorithm>

namespace velmo::animation {

TDurationTween::TDurationTween(qint64 startTime, qint64 endTime)
    : startTime(startTime), endTime(endTime), finished(startTime >= endTime)
{
}

bool TDurationTween::update(qint64 now)
{
    const bool wasFinished = finished;
    finished = now >= endTime;
    if (now <= startTime)
        progress = 0;
    else if (finished)
        progress = 1;
    else
        progress = double(now - startTime) / double(endTime - startTime);
    return finished && !wasFinished;
}

TWorldMapLinearMovementTween::TWorldMapLinearMovementTween(qint64 startTime, qint64 endTime,
                                                           const worldmap::TWorldMapSubfieldCoordinate& start,
                                                           const worldmap::TWorldMapSubfieldExtent& distance)
    : TDurationTween(startTime, endTime), start(start), current(start), distance(distance)
{
}

bool TWorldMapLinearMovementTween::update(qint64 now)
{
    const bool justFinished = TDurationTween::update(now);
    current.x = start.x + int(distance.x * getProgress() + 0.5);
    current.y = start.y + int(distance.y * getProgress() + 0.5);
    return justFinished;
}

}
