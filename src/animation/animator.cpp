#include "animation/animator.h"

#include "animation/spriteanimationinfo.h"
#include "shared/randomnumbergenerator.h"

#include <algorithm>

namespace velmo::animation {

TAnimator::TAnimator(std::shared_ptr<const TSpriteAnimationInfo> info, qint64 startTime)
    : animation(std::move(info)), nextChange(animation->synchronized ? 0 : startTime)
{
    const auto phaseCount = quint32(animation->getPhases().size());
    if (phaseCount == 0)
        return;

    const auto random = shared::TRandomNumberGenerator::instance();
    if (animation->randomStartPhase)
        phase = int(random->getInteger(0, phaseCount - 1));
    else if (animation->defaultStartPhase < phaseCount)
        phase = int(animation->defaultStartPhase);
    nextChange += animation->getAnimationPhaseDuration(std::size_t(phase), *random);
}

void TAnimator::update(qint64 now)
{
    const qint64 wholeCycle = animation->getTotalMaximumDuration();
    if (finished || now < nextChange || wholeCycle <= 0)
        return;

    if (now - nextChange > wholeCycle)
        nextChange += (now - nextChange) / wholeCycle * wholeCycle;

    const auto random = shared::TRandomNumberGenerator::instance();
    while (now >= nextChange && !finished) {
        enterNextPhase();
        nextChange += animation->getAnimationPhaseDuration(std::size_t(phase), *random);
    }
}

void TAnimator::enterNextPhase()
{
    const int lastPhase = int(animation->getPhases().size()) - 1;
    if (phase < lastPhase) {
        if (phase == 0)
            direction = 1;
        phase += direction;
    } else if (loopForever || animation->loopType == EAnimationLoopType::Infinite) {
        phase = 0;
    } else if (animation->loopType == EAnimationLoopType::PingPong) {
        direction = -1;
        phase = std::max(lastPhase - 1, 0);
    } else if (++loopsDone < animation->loopCount) {
        phase = 0;
    } else {
        finished = true;
    }
}

TMovingOutfitAnimator::TMovingOutfitAnimator(quint32 phaseCount, bool pingPong, qint64 shortestCycle,
                                             qint64 longestCycle)
    : cycleLength(pingPong && phaseCount > 1 ? 2 * phaseCount - 2 : phaseCount)
    , phaseCount(phaseCount)
    , pingPong(pingPong)
    , shortestCycle(shortestCycle)
    , longestCycle(longestCycle)
{
    recalculatePhaseDurations();
}

void TMovingOutfitAnimator::setNumberOfPhases(quint32 count)
{
    cycleLength = count;
    recalculatePhaseDurations();
}

void TMovingOutfitAnimator::recalculatePhaseDurations()
{
    cycleLength = std::max(cycleLength, 1u);
    shortestPhase = shortestCycle / cycleLength;
    longestPhase = longestCycle / cycleLength;
}

void TMovingOutfitAnimator::setMovementTiming(qint64 stepDuration, qint64 stepStart)
{
    if (stepDuration == lastStepDuration)
        return;

    lastStepDuration = stepDuration;
    lastStepStart = stepStart;
    const qint64 phaseDuration = getPhaseDuration();
    phaseOffset = phase * phaseDuration + qint64(double(phaseDuration) * lastPhaseFraction);
}

qint64 TMovingOutfitAnimator::getPhaseDuration() const
{
    return std::min(std::max(lastStepDuration / cycleLength, shortestPhase), longestPhase);
}

double TMovingOutfitAnimator::getPhaseFraction(qint64 now) const
{
    const qint64 phaseDuration = getPhaseDuration();
    return phaseDuration > 0 ? double((now + phaseOffset) % phaseDuration) / double(phaseDuration) : 0;
}

void TMovingOutfitAnimator::update(qint64 now)
{
    lastPhaseFraction = getPhaseFraction(now);
    const qint64 phaseDuration = getPhaseDuration();
    if (phaseDuration <= 0) {
        phase = 0;
        return;
    }

    const qint64 step = (std::max<qint64>(now - lastStepStart, 0) + phaseOffset) / phaseDuration;
    if (!pingPong) {
        phase = int(step % cycleLength);
        return;
    }
    const qint64 lastPhase = std::max<qint64>(phaseCount, 1) - 1;
    const qint64 inCycle = step % std::max<qint64>(2 * lastPhase, 1);
    phase = int(inCycle <= lastPhase ? inCycle : 2 * lastPhase - inCycle);
}

}
