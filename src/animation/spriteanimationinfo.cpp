#include "animation/spriteanimationinfo.h"

#include "shared/randomnumbergenerator.h"

namespace velmo::animation {

void TSpriteAnimationInfo::appendPhase(qint64 minimumDuration, qint64 maximumDuration)
{
    phases.push_back({minimumDuration, maximumDuration});
    totalMinimumDuration += minimumDuration;
    totalMaximumDuration += maximumDuration;
}

qint64 TSpriteAnimationInfo::getAnimationPhaseDuration(std::size_t phase, shared::TRandomNumberGenerator& random) const
{
    if (phase >= phases.size())
        return 0;
    const auto [minimum, maximum] = phases[phase];
    return minimum < maximum ? random.getInteger64(minimum, maximum) : minimum;
}

}
