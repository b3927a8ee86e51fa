#include "effects/numericaleffect.h"

#include "animation/displaydurations.h"

namespace velmo::effects {

TNumericalEffect::TNumericalEffect(const worldmap::TWorldMapCoordinate& coordinate, qint32 value, const QColor& color,
                                   qint64 startTime, qint64 endTime)
    : coordinate(coordinate), value(value), color(color), display(startTime, endTime)
{
}

bool TNumericalEffect::canMergeWith(const TNumericalEffect& later) const
{
    return later.color == color && later.coordinate == coordinate &&
           later.getStartTime() < getStartTime() + animation::displayDurations.numericalEffectMerge;
}

bool TNumericalEffect::mergeWith(const TNumericalEffect& later)
{
    if (!canMergeWith(later))
        return false;
    using TLimits = std::numeric_limits<qint32>;
    value = qint32(std::clamp<qint64>(qint64(value) + later.value, TLimits::min(), TLimits::max()));
    return true;
}

}
