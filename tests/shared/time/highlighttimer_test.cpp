#include "shared/time/highlighttimer.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::shared;

TEST(HighlightTimer, StopsAPersistentHighlightOnlyByForce)
{
    THighlightTimer timer(600'000);
    QSignalSpy changed(&timer, &THighlightTimer::changed);
    timer.startHighlight(false);
    EXPECT_TRUE(timer.isHighlighted());
    timer.stopHighlight(false);
    EXPECT_FALSE(timer.isHighlighted());
    EXPECT_EQ(changed.count(), 2);

    timer.startHighlight(true);
    timer.startHighlight(false);
    timer.stopHighlight(false);
    EXPECT_TRUE(timer.isHighlighted());
    EXPECT_EQ(changed.count(), 4);
    timer.stopHighlight(true);
    EXPECT_FALSE(timer.isHighlighted());
}

TEST(HighlightTimer, TellsItsEndWithThePersistence)
{
    THighlightTimer timer(1);
    QSignalSpy timeout(&timer, &THighlightTimer::timeout);
    timer.startHighlight(true);
    ASSERT_TRUE(timeout.wait(60'000));
    EXPECT_FALSE(timer.isHighlighted());
    EXPECT_TRUE(timeout.first().first().toBool());
}
