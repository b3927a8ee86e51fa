#pragma once

#include "animation/durationtween.h"

namespace velmo::creatures {

/// One step of a creature from its field to a neighbouring one: where it is drawn, and on which field's height.
/// A step that continues an unfinished one is stretched, so that the walk stays smooth.
class TCreatureMovementTween {
public:
    /// positionAlreadyMoved: the creature's own position is the destination already, as for every step that the
    /// server tells; a step that the client foresees still has it at the origin.
    void startStep(qint64 startTime, qint64 endTime, const worldmap::TWorldMapCoordinate& origin,
                   worldmap::ECreatureMoveDirection direction, quint32 originElevation, quint32 destinationElevation,
                   bool positionAlreadyMoved);
    /// The creature stands where its own position is; after a foreseen step only until the next update.
    void stopMovement();
    /// True when this very call finished the step.
    bool update(qint64 now) { return step.update(now); }

    bool isFinished() const { return step.isFinished(); }
    bool isConfirmedStepFinished() const { return isFinished() && positionAlreadyMoved; }
    bool isPastHalf() const { return step.getProgress() / stretch >= 0.5; }
    qint64 getStartTime() const { return step.getStartTime(); }
    qint64 getEndTime() const { return step.getEndTime(); }
    worldmap::TWorldMapCoordinate getOrigin() const { return origin; }
    worldmap::TWorldMapCoordinate getDestination() const { return origin.translatedBy(forward); }
    void setPositionAlreadyMoved(bool moved) { positionAlreadyMoved = moved; }
    bool isPositionAlreadyMoved() const { return positionAlreadyMoved; }

    /// From the creature's own position to the field on which it is drawn, the nearer one of the two.
    worldmap::TWorldMapExtent getFieldOffset() const;
    /// From that field to the drawn point.
    worldmap::TWorldMapSubfieldExtent getSubfieldOffset() const;
    worldmap::TWorldMapSubfieldExtent getSubfieldOffsetFromDestination() const;
    worldmap::TWorldMapSubfieldExtent getSubfieldOffsetFromOrigin() const;
    /// How many fields of the previous step are left to walk.
    double getOvershoot() const;
    quint32 getElevation() const { return isPastHalf() ? destinationElevation : originElevation; }

private:
    double fieldsToGo() const { return (1 - step.getProgress()) * stretch; }

    animation::TDurationTween step{0, 0};
    worldmap::TWorldMapCoordinate origin;
    quint32 originElevation = 0;
    quint32 destinationElevation = 0;
    worldmap::TWorldMapExtent forward;
    worldmap::TWorldMapExtent back;
    worldmap::TWorldMapExtent previousBack;
    /// 1 for a step of its own, up to 1.5 for one that also ends the step before it.
    double stretch = 1;
    bool positionAlreadyMoved = true;
};

}
