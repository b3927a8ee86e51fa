#include "creatures/creaturemovementspeedcalculator.h"

#include "creatures/creature.h"

#include <cmath>

namespace velmo::creatures {

using worldmap::TWorldMapExtent;

namespace {
constexpr int DiagonalPenalty = 3;
}

quint16 TCreatureMovementSpeedCalculator::calculateSpeed(quint16 speed) const
{
    const double effective = formula.a * std::log(speed + formula.b) + formula.c + 0.5;
    const bool isNumber = std::abs(effective) < std::numeric_limits<qint32>::max();
    return isNumber ? quint16(qint32(effective)) : 0;
}

qint64 TCreatureMovementSpeedCalculator::calculateStepDuration(const TCreature& creature, const TWorldMapExtent& step,
                                                               quint16 groundWaypoints) const
{
    return calculateDuration(creature, step, groundWaypoints);
}

qint64 TCreatureMovementSpeedCalculator::calculateStepDurationWithDiagonalPenalty(const TCreature& creature,
                                                                                  const TWorldMapExtent& step,
                                                                                  quint16 groundWaypoints) const
{
    return calculateDuration(creature, step, groundWaypoints * (step.isDiagonal() ? DiagonalPenalty : 1));
}

qint64 TCreatureMovementSpeedCalculator::calculateDuration(const TCreature& creature, const TWorldMapExtent& step,
                                                           qint64 waypoints) const
{
    step.toDirection(); // Refuses what is no step.
    const quint16 speed = calculateSpeed(creature.getSpeed());
    if (speed == 0)
        return 0;
    const qint64 duration = waypoints * 1000 / speed;
    const qint64 beat = std::max<qint64>(serverBeat, 1);
    return (duration + beat - 1) / beat * beat;
}

}
