#include "creatures/creaturemovementtween.h"

#include <gtest/gtest.h>

using namespace velmo::worldmap;
using velmo::creatures::TCreatureMovementTween;

namespace {

using enum ECreatureMoveDirection;
const TWorldMapCoordinate Home(100, 100, 7);

}

TEST(CreatureMovementTween, DrawsOnTheNearerField)
{
    const struct {
        qint64 now;
        TWorldMapExtent field;
        TWorldMapSubfieldExtent subfield;
        quint32 elevation;
    } cases[] = {
        {0, {-1, 0, 0}, {0, 0, 0}, 8},   {25, {-1, 0, 0}, {8, 0, 0}, 8},  {50, {0, 0, 0}, {-16, 0, 0}, 16},
        {75, {0, 0, 0}, {-8, 0, 0}, 16}, {100, {0, 0, 0}, {0, 0, 0}, 16},
    };
    TCreatureMovementTween step;
    step.startStep(0, 100, Home, East, 8, 16, true);
    for (const auto& c : cases) {
        EXPECT_EQ(step.update(c.now), c.now == 100);
        EXPECT_EQ(step.getFieldOffset(), c.field) << c.now;
        EXPECT_EQ(step.getSubfieldOffset(), c.subfield) << c.now;
        EXPECT_EQ(step.getElevation(), c.elevation) << c.now;
    }

    // The same step foreseen: the creature's own position is still the origin.
    step.startStep(0, 100, Home, East, 0, 0, false);
    step.update(25);
    EXPECT_EQ(step.getFieldOffset(), TWorldMapExtent(0, 0, 0));
    step.update(50);
    EXPECT_EQ(step.getFieldOffset(), TWorldMapExtent(1, 0, 0));
}

TEST(CreatureMovementTween, ContinuesAnUnfinishedStep)
{
    TCreatureMovementTween step;
    step.startStep(0, 100, Home, East, 0, 0, true);
    step.startStep(80, 180, Home.translatedBy({1, 0, 0}), North, 0, 0, true);
    EXPECT_EQ(step.getSubfieldOffsetFromDestination(), TWorldMapSubfieldExtent(-6, 32, 0));
    step.update(80 + 59);
    EXPECT_FALSE(step.isPastHalf());
    step.update(80 + 61);
    EXPECT_TRUE(step.isPastHalf());
    step.update(180);
    EXPECT_EQ(step.getSubfieldOffsetFromDestination(), TWorldMapSubfieldExtent());

    // Less than half done: only half a field is caught up.
    step.startStep(0, 100, Home, East, 0, 0, true);
    step.startStep(30, 130, Home.translatedBy({1, 0, 0}), North, 0, 0, true);
    EXPECT_DOUBLE_EQ(step.getOvershoot(), 0.5);

    // From elsewhere: a step of its own.
    step.startStep(0, 100, Home, East, 0, 0, true);
    step.startStep(30, 130, Home, North, 0, 0, true);
    EXPECT_DOUBLE_EQ(step.getOvershoot(), 0);
}

TEST(CreatureMovementTween, StopsWhereTheCreatureBelongs)
{
    for (const bool alreadyMoved : {true, false}) {
        TCreatureMovementTween step;
        step.startStep(0, 100, Home, East, 0, 0, alreadyMoved);
        step.update(40);
        step.stopMovement();
        EXPECT_EQ(step.isFinished(), alreadyMoved);
        EXPECT_EQ(step.getFieldOffset(), TWorldMapExtent());
        EXPECT_EQ(step.getSubfieldOffset(), TWorldMapSubfieldExtent());
    }
}
