#pragma once

#include "animation/durationtween.h"

#include <QColor>

namespace velmo::effects {

/// A number that rises above a field for a moment, such as damage, healing or experience.
class TNumericalEffect {
public:
    /// Times are milliseconds of the session's clock.
    TNumericalEffect(const worldmap::TWorldMapCoordinate& coordinate, qint32 value, const QColor& color,
                     qint64 startTime, qint64 endTime);

    const worldmap::TWorldMapCoordinate& getCoordinate() const { return coordinate; }
    const QColor& getColor() const { return color; }
    qint32 getValue() const { return value; }
    qint64 getStartTime() const { return display.getStartTime(); }

    /// True when this very call finished it.
    bool advanceToTimestamp(qint64 now) { return display.update(now); }
    bool isFinished() const { return display.isFinished(); }
    /// From 0 to 1.
    double getProgress() const { return display.getProgress(); }

    /// The later one has the same colour and field, and starts soon after this one.
    bool canMergeWith(const TNumericalEffect& later) const;
    /// True when it took the other's value. It doesn't live longer for that.
    bool mergeWith(const TNumericalEffect& later);

private:
    worldmap::TWorldMapCoordinate coordinate;
    qint32 value;
    QColor color;
    animation::TDurationTween display;
};

}
