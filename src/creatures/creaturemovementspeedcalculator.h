#pragma once

#include "worldmap/worldmapcoordinate.h"

namespace velmo::creatures {

class TCreature;

/// How long a step takes, by the formula and the beat that the server tells at the login. Until then it takes no time,
/// and for a creature that is too slow for the formula at most one beat.
class TCreatureMovementSpeedCalculator {
public:
    /// The effective speed is a * ln(speed + b) + c.
    void setSpeedFormula(double a, double b, double c) { formula = {a, b, c}; }
    double getSpeedFormulaA() const { return formula.a; }
    double getSpeedFormulaB() const { return formula.b; }
    double getSpeedFormulaC() const { return formula.c; }
    /// In milliseconds. Steps last whole beats.
    void setServerBeat(quint16 beat) { serverBeat = beat; }
    quint16 getServerBeat() const { return serverBeat; }

    quint16 calculateSpeed(quint16 speed) const;
    /// How long the step is shown, in milliseconds. Both throw std::invalid_argument for what is no single step.
    qint64 calculateStepDuration(const TCreature& creature, const worldmap::TWorldMapExtent& step,
                                 quint16 groundWaypoints) const;
    /// How long the server lets the creature wait for its next step.
    qint64 calculateStepDurationWithDiagonalPenalty(const TCreature& creature, const worldmap::TWorldMapExtent& step,
                                                    quint16 groundWaypoints) const;

private:
    qint64 calculateDuration(const TCreature& creature, const worldmap::TWorldMapExtent& step, qint64 waypoints) const;

    struct {
        double a = 0;
        double b = 0;
        double c = 0;
    } formula;
    quint16 serverBeat = 1;
};

}
