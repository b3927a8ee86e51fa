#include "creatures/creaturemovementtween.h"

#include <algorithm>
#include <cmath>

namespace velmo::creatures {

using worldmap::SubfieldsPerField;
using worldmap::TWorldMapExtent;
using worldmap::TWorldMapSubfieldExtent;

void TCreatureMovementTween::startStep(qint64 startTime, qint64 endTime, const worldmap::TWorldMapCoordinate& from,
                                       worldmap::ECreatureMoveDirection direction, quint32 fromElevation,
                                       quint32 toElevation, bool moved)
{
    const bool continuesStep = !step.isFinished() && positionAlreadyMoved && from == getDestination();
    stretch = 1;
    if (continuesStep) {
        previousBack = back;
        step.update(startTime);
        stretch += std::min(1 - step.getProgress(), 0.5);
    }

    step = animation::TDurationTween(startTime, endTime);
    origin = from;
    originElevation = fromElevation;
    destinationElevation = toElevation;
    forward = worldmap::extentFromDirection(direction);
    back = {-forward.x, -forward.y, 0};
    positionAlreadyMoved = moved;
}

void TCreatureMovementTween::stopMovement()
{
    const qint64 duration = getEndTime() - getStartTime();
    const qint64 now = getStartTime() + qint64(std::floor(double(duration) * step.getProgress()));
    step = animation::TDurationTween(now - 1, now);
    step.update(positionAlreadyMoved ? now : now - 1);
}

TWorldMapExtent TCreatureMovementTween::getFieldOffset() const
{
    if (isPastHalf() == positionAlreadyMoved)
        return {};
    return positionAlreadyMoved ? back : forward;
}

TWorldMapSubfieldExtent TCreatureMovementTween::getSubfieldOffset() const
{
    return isPastHalf() ? getSubfieldOffsetFromDestination() : getSubfieldOffsetFromOrigin();
}

TWorldMapSubfieldExtent TCreatureMovementTween::getSubfieldOffsetFromDestination() const
{
    const int previous = int(SubfieldsPerField * getOvershoot());
    const int current = int(SubfieldsPerField * std::min(fieldsToGo(), 1.0));
    return {previousBack.x * previous + back.x * current, previousBack.y * previous + back.y * current, 0};
}

TWorldMapSubfieldExtent TCreatureMovementTween::getSubfieldOffsetFromOrigin() const
{
    const auto offset = getSubfieldOffsetFromDestination();
    return {offset.x + forward.x * SubfieldsPerField, offset.y + forward.y * SubfieldsPerField, 0};
}

double TCreatureMovementTween::getOvershoot() const
{
    return std::max(fieldsToGo() - 1, 0.0);
}

}
