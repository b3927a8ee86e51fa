#pragma once

#include "worldmap/worldmapcoordinate.h"

namespace velmo::animation {

/// Progress from 0 to 1 between two moments of the session's clock, in milliseconds.
class TDurationTween {
public:
    TDurationTween(qint64 startTime, qint64 endTime);
    virtual ~TDurationTween() = default;

    /// True when this very call finished it. An earlier time than before sets it back.
    virtual bool update(qint64 now);
    virtual bool isFinished() const { return finished; }
    virtual double getProgress() const { return progress; }
    virtual qint64 getStartTime() const { return startTime; }
    virtual qint64 getEndTime() const { return endTime; }

private:
    qint64 startTime;
    qint64 endTime;
    double progress = 0;
    bool finished;
};

/// Moves a point in a straight line on one floor, as missiles fly.
class TWorldMapLinearMovementTween : public TDurationTween {
public:
    TWorldMapLinearMovementTween(qint64 startTime, qint64 endTime, const worldmap::TWorldMapSubfieldCoordinate& start,
                                 const worldmap::TWorldMapSubfieldExtent& distance);

    bool update(qint64 now) override;
    virtual worldmap::TWorldMapSubfieldCoordinate getCurrentPosition() const { return current; }

private:
    worldmap::TWorldMapSubfieldCoordinate start;
    worldmap::TWorldMapSubfieldCoordinate current;
    worldmap::TWorldMapSubfieldExtent distance;
};

}
