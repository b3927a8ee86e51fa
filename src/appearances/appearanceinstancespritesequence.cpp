#include "appearances/appearanceinstancespritesequence.h"

#include "animation/animator.h"

namespace velmo::appearances {

namespace {

constexpr qint64 ShortestWalkingCycle = 280;
constexpr qint64 LongestWalkingCycle = 720;

const std::shared_ptr<const TSpriteInfos>& noSpriteInfos()
{
    static const auto none = std::make_shared<const TSpriteInfos>();
    return none;
}

}

TAppearanceInstanceSpriteSequence::TAppearanceInstanceSpriteSequence(
    std::shared_ptr<const TAppearanceTypeSpritesInfo> sprites, bool speedDriven)
    : sprites(std::move(sprites)), spriteInfos(noSpriteInfos()), speedDriven(speedDriven)
{
}

void TAppearanceInstanceSpriteSequence::rebuild(const TSpritePattern& pattern, qint64 startTime)
{
    spriteInfos = sprites->getSpriteInfos(pattern);
    createAnimator(startTime);
}

void TAppearanceInstanceSpriteSequence::createAnimator(qint64 startTime)
{
    if (!sprites->isAnimated)
        return;
    if (!speedDriven) {
        animator = std::make_shared<animation::TAnimator>(
            std::shared_ptr<const animation::TSpriteAnimationInfo>(sprites, &sprites->animation), startTime);
        return;
    }

    const auto phaseCount = quint32(sprites->animation.getPhases().size());
    if (auto* const walking = dynamic_cast<animation::TMovingOutfitAnimator*>(animator.get())) {
        // Of a ping-pong animation only the way there.
        walking->setNumberOfPhases(phaseCount);
    } else {
        const bool pingPong = sprites->animation.loopType == animation::EAnimationLoopType::PingPong;
        animator = std::make_shared<animation::TMovingOutfitAnimator>(phaseCount, pingPong, ShortestWalkingCycle,
                                                                      LongestWalkingCycle);
    }
}

TSpriteInfoPointer TAppearanceInstanceSpriteSequence::getCurrentSpriteInfo() const
{
    const std::size_t phase = animator ? std::size_t(animator->getPhase()) : 0;
    return phase < spriteInfos->size() ? (*spriteInfos)[phase] : nullptr;
}

TSpriteInfoPointer TAppearanceInstanceSpriteSequence::getFirstSpriteInfo() const
{
    return spriteInfos->empty() ? nullptr : spriteInfos->front();
}

bool TAppearanceInstanceSpriteSequence::advanceToTimestamp(qint64 now)
{
    if (!animator)
        return false;
    const int phase = animator->getPhase();
    animator->update(now);
    return animator->getPhase() != phase;
}

void TAppearanceInstanceSpriteSequence::setMovementTiming(qint64 millisecondsPerField, qint64 now)
{
    if (auto* const walking = dynamic_cast<animation::TMovingOutfitAnimator*>(animator.get()))
        walking->setMovementTiming(millisecondsPerField, now);
}

void TCustomizableOutfitAppearanceInstanceSpriteSequence::rebuild(const TSpritePattern& pattern, qint64 startTime)
{
    constexpr quint32 Body = 0;
    constexpr quint32 Mask = 1;

    // The body and the add-ons stand below each other.
    std::vector<quint32> rows = {pattern.y};
    if (configuration.firstAddOn && sprites->patternHeight > 1)
        rows.push_back(1);
    if (configuration.secondAddOn && sprites->patternHeight > 2)
        rows.push_back(2);

    const auto colors = makeOutfitColorSet(configuration);
    const QRect boundingRect = sprites->getBoundingRect(pattern.x);
    auto infos = std::make_shared<TSpriteInfos>();
    for (quint32 phase = 0; phase < sprites->getPhaseCount(); ++phase) {
        TSpriteInfos layers;
        for (const quint32 row : rows) {
            const TSpritePattern part{pattern.x, row, pattern.z};
            layers.push_back(std::make_shared<TMaskedAppearanceInstanceSpriteInfo>(
                sprites->getSprite(phase, part, Body), sprites->getSprite(phase, part, Mask), colors, boundingRect));
        }
        infos->push_back(layers.size() == 1
                             ? layers.front()
                             : std::make_shared<TLayeredAppearanceInstanceSpriteInfo>(std::move(layers), boundingRect));
    }
    spriteInfos = std::move(infos);
    createAnimator(startTime);
}

}
