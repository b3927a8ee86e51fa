#pragma once

#include <memory>
#include <QtGlobal>

namespace velmo::animation {

class TSpriteAnimationInfo;

/// Says which phase of its animation a sprite shows. Advance it with the time of each frame.
class TAnimator {
public:
    /// The start time doesn't matter to a synchronised animation: its phases are counted from time 0.
    TAnimator(std::shared_ptr<const TSpriteAnimationInfo> animation, qint64 startTime);
    virtual ~TAnimator() = default;

    virtual int getPhase() const { return phase; }
    virtual void update(qint64 now);

    /// A counted animation has done all its rounds.
    bool isFinished() const { return finished; }

    /// Begins again after the last phase, whatever the animation's own loop type says.
    bool loopForever = false;

protected:
    TAnimator() = default;

    int phase = 0;

private:
    void enterNextPhase();

    std::shared_ptr<const TSpriteAnimationInfo> animation;
    qint64 nextChange = 0;
    quint32 loopsDone = 0;
    int direction = 1;
    bool finished = false;
};

/// Says which phase a walking outfit shows: its cycle follows the duration of the steps, within limits, so that legs
/// keep pace with the ground.
class TMovingOutfitAnimator : public TAnimator {
public:
    /// The cycle's limits are in milliseconds.
    TMovingOutfitAnimator(quint32 phaseCount, bool pingPong, qint64 shortestCycle, qint64 longestCycle);

    void update(qint64 now) override;

    /// Those that share the duration of a step: of a ping-pong animation only the way there.
    virtual void setNumberOfPhases(quint32 count);
    /// A change of the duration keeps the shown phase; the same duration again changes nothing.
    virtual void setMovementTiming(qint64 stepDuration, qint64 stepStart);
    virtual qint64 getPhaseDuration() const;
    virtual void resetPhase() { phase = 0; }
    /// How far a phase has run, from 0 to below 1, if phases are counted from time 0 and not from the step's start.
    virtual double getPhaseFraction(qint64 now) const;
    virtual double getLastPhaseFraction() const { return lastPhaseFraction; }

private:
    void recalculatePhaseDurations();

    qint64 lastStepDuration = 0;
    qint64 lastStepStart = 0;
    qint64 phaseOffset = 0;
    quint32 cycleLength;
    quint32 phaseCount;
    bool pingPong;
    qint64 shortestCycle;
    qint64 longestCycle;
    qint64 shortestPhase = 0;
    qint64 longestPhase = 0;
    double lastPhaseFraction = 0;
};

}
