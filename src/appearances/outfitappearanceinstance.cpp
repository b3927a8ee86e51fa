#include "appearances/outfitappearanceinstance.h"

namespace velmo::appearances {

namespace {

TSpritePattern patternFor(ECreatureLookDirection direction, bool mounted)
{
    return {quint32(direction), 0, quint32(mounted)};
}

/// Standing, or walking when the group is a moving one: that follows the creature's steps unless all instances of
/// the type move alike.
template <class Sequence>
std::shared_ptr<Sequence> makeSequence(const TAppearanceType& type, EFrameGroup group)
{
    const auto& sprites = type.getFrameGroupSpritesInfo(group);
    const bool speedDriven = group == EFrameGroup::OutfitMoving && !sprites->animation.synchronized;
    return std::make_shared<Sequence>(sprites, speedDriven);
}

}

TOutfitAppearanceInstance::TOutfitAppearanceInstance(const TAppearanceType& type, ECreatureLookDirection direction,
                                                     qint64 animationStart)
    : TAppearanceInstance(type, animationStart)
{
    setSequences(makeSequence<TAppearanceInstanceSpriteSequence>(type, EFrameGroup::OutfitIdle),
                 makeSequence<TAppearanceInstanceSpriteSequence>(type, EFrameGroup::OutfitMoving));
    idleSequence->rebuild(patternFor(ECreatureLookDirection::South, false), 0);
    setPortrait(idleSequence->getFirstSpriteInfo());
    TOutfitAppearanceInstance::setLook(direction, direction, false, true);
}

TOutfitAppearanceInstance::TOutfitAppearanceInstance(const TAppearanceType& objectType, qint64 animationStart)
    : TAppearanceInstance(objectType, animationStart)
{
    setSequences(getSpriteSequence(), getSpriteSequence());
    setPortrait(getCurrentSpriteInfo());
}

void TOutfitAppearanceInstance::setSequences(std::shared_ptr<TAppearanceInstanceSpriteSequence> idle,
                                             std::shared_ptr<TAppearanceInstanceSpriteSequence> moving)
{
    idleSequence = std::move(idle);
    movingSequence = std::move(moving);
    setSpriteSequence(idleSequence);
}

void TOutfitAppearanceInstance::setLook(ECreatureLookDirection idle, ECreatureLookDirection moving, bool onMount,
                                        bool force)
{
    if (!force && idle == idleDirection && moving == movingDirection && onMount == mounted)
        return;

    idleDirection = idle;
    movingDirection = moving;
    mounted = onMount;
    idleSequence->rebuild(patternFor(idle, onMount), 0);
    movingSequence->rebuild(patternFor(moving, onMount), 0);
}

bool TOutfitAppearanceInstance::advanceAnimations(qint64 now, bool idle, bool moving)
{
    const bool idleChanged = idle && idleSequence->advanceToTimestamp(now);
    const bool movingChanged = moving && movingSequence->advanceToTimestamp(now);
    return idleChanged || movingChanged;
}

void TOutfitAppearanceInstance::setMovementTiming(qint64 millisecondsPerField, qint64 now)
{
    movingSequence->setMovementTiming(millisecondsPerField, now);
}

TCustomizableOutfitAppearanceInstance::TCustomizableOutfitAppearanceInstance(const TAppearanceType& type,
                                                                             ECreatureLookDirection direction,
                                                                             const TOutfitConfiguration& configuration,
                                                                             qint64 animationStart)
    : TOutfitAppearanceInstance(type, direction, animationStart), configuration(configuration)
{
    using TSequence = TCustomizableOutfitAppearanceInstanceSpriteSequence;

    const auto idle = makeSequence<TSequence>(type, EFrameGroup::OutfitIdle);
    const auto moving = makeSequence<TSequence>(type, EFrameGroup::OutfitMoving);
    idle->setOutfitConfiguration(configuration);
    moving->setOutfitConfiguration(configuration);
    idle->rebuild(patternFor(ECreatureLookDirection::South, false), 0);
    setPortrait(idle->getCurrentSpriteInfo());
    setSequences(idle, moving);
    setLook(direction, direction, false, true);
}

TObjectOutfitAppearanceInstance::TObjectOutfitAppearanceInstance(const TAppearanceType& objectType,
                                                                 qint64 animationStart)
    : TOutfitAppearanceInstance(objectType, animationStart)
{
}

}
