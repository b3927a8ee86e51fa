#include "appearances/effectinstance.h"

#include "animation/animator.h"
#include "animation/displaydurations.h"

#include <cmath>

namespace velmo::appearances {

using worldmap::SubfieldsPerField;
using worldmap::TWorldMapCoordinate;
using worldmap::TWorldMapSubfieldCoordinate;
using worldmap::TWorldMapSubfieldExtent;

namespace {

TWorldMapSubfieldCoordinate liftedPosition(const TWorldMapCoordinate& field, quint8 elevation)
{
    return {field.x * SubfieldsPerField - elevation, field.y * SubfieldsPerField - elevation, field.z};
}

TWorldMapCoordinate fieldOf(const TWorldMapSubfieldCoordinate& position)
{
    return {position.x / SubfieldsPerField, position.y / SubfieldsPerField, position.z};
}

/// In whole delays: one from 1 field on, two from 4, three from 9.
qint64 flyingTime(const TWorldMapCoordinate& source, const TWorldMapCoordinate& target)
{
    const double distance = std::hypot(target.x - source.x, target.y - source.y);
    return qint64(std::sqrt(distance)) * animation::displayDurations.missileFlyDelay;
}

TWorldMapSubfieldExtent distanceOf(const TWorldMapSubfieldCoordinate& from, const TWorldMapSubfieldCoordinate& to)
{
    return {to.x - from.x, to.y - from.y, 0};
}

/// The pictures lie in a grid of three by three, each where its missile flies to.
TSpritePattern flyingPattern(const TWorldMapSubfieldExtent& distance)
{
    constexpr struct {
        double from, to;
        quint32 picture;
    } Pictures[] = {
        {112.5, 157.5, 0}, {67.5, 112.5, 1},    {22.5, 67.5, 2},    {157.5, 180, 3},   {-180, -157.5, 3},
        {-22.5, 22.5, 5},  {-157.5, -112.5, 6}, {-112.5, -67.5, 7}, {-67.5, -22.5, 8},
    };
    constexpr double DegreesPerRadian = 180 / M_PI;

    const double angle = std::atan2(-distance.y, distance.x) * DegreesPerRadian;
    for (const auto& picture : Pictures) {
        if (angle >= picture.from && angle <= picture.to)
            return {picture.picture % 3, picture.picture / 3, 0};
    }
    return {1, 0, 0};
}

const TAppearanceType& waitingType()
{
    static const TAppearanceType type = [] {
        TAppearanceType empty;
        empty.setFrameGroup(EFrameGroup::ObjectInitial, std::make_shared<TAppearanceTypeSpritesInfo>());
        return empty;
    }();
    return type;
}

}

TFieldEffectInstance::TFieldEffectInstance(const TAppearanceType& type, const TWorldMapCoordinate& coordinate,
                                           quint8 elevation, qint64 animationStart)
    : TEffectInstance(type, coordinate, animationStart), position(liftedPosition(coordinate, elevation))
{
}

bool TFieldEffectInstance::isFinished() const
{
    const auto& animator = getSpriteSequence()->getAnimator();
    return !animator || animator->isFinished();
}

TTutorialFieldEffectInstance::TTutorialFieldEffectInstance(const TAppearanceType& type,
                                                           const TWorldMapCoordinate& coordinate, quint8 elevation,
                                                           qint64 animationStart)
    : TFieldEffectInstance(type, coordinate, elevation, animationStart)
{
    if (const auto& animator = getSpriteSequence()->getAnimator())
        animator->loopForever = true;
}

TMissileEffectInstance::TMissileEffectInstance(const TAppearanceType& type, const TWorldMapCoordinate& source,
                                               quint8 sourceElevation, const TWorldMapCoordinate& target,
                                               quint8 targetElevation, qint64 animationStart)
    : TEffectInstance(type, source, animationStart)
    , flight(animationStart, animationStart + flyingTime(source, target), liftedPosition(source, sourceElevation),
             distanceOf(liftedPosition(source, sourceElevation), liftedPosition(target, targetElevation)))
{
    setPattern(
        flyingPattern(distanceOf(liftedPosition(source, sourceElevation), liftedPosition(target, targetElevation))),
        animationStart);
}

bool TMissileEffectInstance::advanceToTimestamp(qint64 now)
{
    TEffectInstance::advanceToTimestamp(now);
    flight.update(now);
    return true;
}

TDelayedEffectInstance::TDelayedEffectInstance(std::shared_ptr<TEffectInstance> delayed, qint64 startTime, qint64 delay)
    : TEffectInstance(delayed->getAppearanceType(), fieldOf(delayed->getSubfieldPosition()), startTime)
    , effect(std::move(delayed))
    , startTime(startTime)
    , delay(delay)
    , now(startTime)
{
}

const TAppearanceType& TDelayedEffectInstance::getAppearanceType() const
{
    return hasStarted() ? effect->getAppearanceType() : waitingType();
}

TSpriteInfoPointer TDelayedEffectInstance::getCurrentSpriteInfo() const
{
    static const auto nothing = std::make_shared<const TDummyAppearanceInstanceSpriteInfo>();
    return hasStarted() ? effect->getCurrentSpriteInfo() : nothing;
}

bool TDelayedEffectInstance::advanceToTimestamp(qint64 time)
{
    now = time;
    return hasStarted() && effect->advanceToTimestamp(now - delay);
}

void TDelayedEffectInstance::appendDrawEntries(const TWorldMapCoordinate& coordinate,
                                               std::vector<TAppearanceInstanceSpriteDrawCommandInfo>& entries) const
{
    if (hasStarted())
        effect->appendDrawEntries(coordinate, entries);
}

}
