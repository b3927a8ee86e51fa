#pragma once

#include <QtGlobal>
#include <vector>

namespace velmo::shared {
class TRandomNumberGenerator;
}

namespace velmo::animation {

enum class EAnimationLoopType { Infinite = 0, PingPong = 1, Counted = 2 };

/// How the pictures of an animated thing follow each other. Shared by all instances of its type; TAnimator says
/// which picture one of them shows.
class TSpriteAnimationInfo {
public:
    struct TPhase {
        qint64 minimumDuration;
        qint64 maximumDuration;
    };

    EAnimationLoopType loopType = EAnimationLoopType::Infinite;
    /// Rounds of a counted animation.
    quint32 loopCount = 0;
    quint32 defaultStartPhase = 0;
    bool randomStartPhase = false;
    /// All instances show the same phase.
    bool synchronized = false;

    /// Milliseconds.
    void appendPhase(qint64 minimumDuration, qint64 maximumDuration);
    void appendFixedPhase(qint64 duration) { appendPhase(duration, duration); }

    const std::vector<TPhase>& getPhases() const { return phases; }
    qint64 getTotalMinimumDuration() const { return totalMinimumDuration; }
    qint64 getTotalMaximumDuration() const { return totalMaximumDuration; }

    /// Drawn anew each time when the phase's duration varies.
    qint64 getAnimationPhaseDuration(std::size_t phase, shared::TRandomNumberGenerator& random) const;

private:
    std::vector<TPhase> phases;
    qint64 totalMinimumDuration = 0;
    qint64 totalMaximumDuration = 0;
};

}
