#include "animation/animator.h"
#include "animation/durationtween.h"
#include "animation/spriteanimationinfo.h"

#include <gmock/gmock.h>

using namespace velmo::animation;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

std::shared_ptr<TSpriteAnimationInfo> animationOf(int phaseCount, EAnimationLoopType loopType, quint32 loopCount = 0)
{
    auto animation = std::make_shared<TSpriteAnimationInfo>();
    animation->loopType = loopType;
    animation->loopCount = loopCount;
    for (int i = 0; i < phaseCount; ++i)
        animation->appendFixedPhase(100);
    return animation;
}

/// The phases at the given times, one for each 100 ms.
std::vector<int> phasesOf(TAnimator& animator, int count, qint64 from = 0)
{
    std::vector<int> phases;
    for (int i = 0; i < count; ++i) {
        animator.update(from + i * 100);
        phases.push_back(animator.getPhase());
    }
    return phases;
}

}

TEST(DurationTween, RunsFromStartToEnd)
{
    TDurationTween tween(1000, 1200);
    EXPECT_FALSE(tween.update(1100));
    EXPECT_DOUBLE_EQ(tween.getProgress(), 0.5);
    EXPECT_TRUE(tween.update(1200));
    EXPECT_FALSE(tween.update(1300));
    EXPECT_DOUBLE_EQ(tween.getProgress(), 1);
    EXPECT_FALSE(tween.update(900));
    EXPECT_FALSE(tween.isFinished());
    EXPECT_DOUBLE_EQ(tween.getProgress(), 0);

    TDurationTween instant(500, 500);
    EXPECT_TRUE(instant.isFinished());
    instant.update(500);
    EXPECT_DOUBLE_EQ(instant.getProgress(), 0);
    instant.update(501);
    EXPECT_DOUBLE_EQ(instant.getProgress(), 1);
}

TEST(DurationTween, MovesAPointInALine)
{
    TWorldMapLinearMovementTween tween(0, 100, {64, 32, 7}, {-96, 0, 0});
    tween.update(50);
    EXPECT_EQ(tween.getCurrentPosition(), velmo::worldmap::TWorldMapSubfieldCoordinate(17, 32, 7));
    tween.update(100);
    EXPECT_EQ(tween.getCurrentPosition(), velmo::worldmap::TWorldMapSubfieldCoordinate(-31, 32, 7));
}

TEST(Animator, FollowsItsLoopType)
{
    const struct {
        const char* name;
        std::shared_ptr<TSpriteAnimationInfo> animation;
        std::vector<int> phases;
    } cases[] = {
        {"infinite", animationOf(3, EAnimationLoopType::Infinite), {0, 1, 2, 0, 1, 2, 0, 1}},
        {"ping-pong", animationOf(4, EAnimationLoopType::PingPong), {0, 1, 2, 3, 2, 1, 0, 1}},
        {"counted", animationOf(3, EAnimationLoopType::Counted, 2), {0, 1, 2, 0, 1, 2, 2, 2}},
        {"ping-pong of one", animationOf(1, EAnimationLoopType::PingPong), {0, 0, 0, 0}},
        {"no phases", animationOf(0, EAnimationLoopType::Infinite), {0, 0}},
    };
    for (const auto& c : cases) {
        TAnimator animator(c.animation, 0);
        EXPECT_THAT(phasesOf(animator, int(c.phases.size())), ElementsAreArray(c.phases)) << c.name;
        EXPECT_EQ(animator.isFinished(), c.animation->loopType == EAnimationLoopType::Counted) << c.name;
    }
}

TEST(Animator, LoopsForeverWhenAsked)
{
    TAnimator animator(animationOf(2, EAnimationLoopType::Counted, 1), 0);
    animator.loopForever = true;
    EXPECT_THAT(phasesOf(animator, 5), ElementsAre(0, 1, 0, 1, 0));
}

TEST(Animator, SkipsWholeRoundsWhenLate)
{
    TAnimator animator(animationOf(3, EAnimationLoopType::Infinite), 0);
    animator.update(100 + 10 * 300);
    EXPECT_EQ(animator.getPhase(), 1);
}

TEST(Animator, StartsWhereTheAnimationSays)
{
    const auto animation = animationOf(3, EAnimationLoopType::Infinite);
    animation->defaultStartPhase = 2;
    TAnimator late(animation, 1000);
    EXPECT_THAT(phasesOf(late, 3, 1000), ElementsAre(2, 0, 1));

    animation->synchronized = true;
    TAnimator synchronised(animation, 1050);
    EXPECT_THAT(phasesOf(synchronised, 3, 1200), ElementsAre(2, 0, 1));

    animation->defaultStartPhase = 7;
    EXPECT_EQ(TAnimator(animation, 0).getPhase(), 0);
}

TEST(MovingOutfitAnimator, TakesOneCycleForAStepWithinLimits)
{
    const struct {
        qint64 step;
        qint64 phase;
    } cases[] = {{400, 50}, {2000, 90}, {100, 35}};
    for (const auto& c : cases) {
        TMovingOutfitAnimator animator(8, false, 280, 720);
        animator.setMovementTiming(c.step, 0);
        EXPECT_EQ(animator.getPhaseDuration(), c.phase) << c.step;
    }

    TMovingOutfitAnimator pingPong(3, true, 280, 720);
    pingPong.setMovementTiming(400, 0);
    EXPECT_THAT(phasesOf(pingPong, 7), ElementsAre(0, 1, 2, 1, 0, 1, 2));

    TMovingOutfitAnimator tooManyPhases(1000, false, 280, 720);
    tooManyPhases.update(5000);
    EXPECT_EQ(tooManyPhases.getPhase(), 0);
}

TEST(MovingOutfitAnimator, KeepsThePhaseWhenTheSpeedChanges)
{
    TMovingOutfitAnimator animator(8, false, 280, 720);
    animator.setMovementTiming(400, 0);
    animator.update(175);
    ASSERT_EQ(animator.getPhase(), 3);
    ASSERT_DOUBLE_EQ(animator.getLastPhaseFraction(), 0.5);

    animator.setMovementTiming(640, 175);
    animator.update(175);
    EXPECT_EQ(animator.getPhase(), 3);
    animator.update(175 + 40);
    EXPECT_EQ(animator.getPhase(), 4);

    animator.setMovementTiming(640, 999);
    animator.update(175 + 40);
    EXPECT_EQ(animator.getPhase(), 4);
}
