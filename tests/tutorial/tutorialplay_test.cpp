#include "tutorial/sessiondumphintcondition.h"
#include "tutorial/sessiondumphints.h"
#include "tutorial/tutorialplay.h"

#include <gtest/gtest.h>
#include <QJsonDocument>

/// The client reads what the local world writes.
TEST(TutorialPlay, WaitsForTheNewcomerFifteenTimesInAMinute)
{
    using namespace velmo::tutorial;
    const localworld::TTutorial& tutorial = localworld::tutorial();
    const TSessiondumpHints hints(QJsonDocument::fromJson(tutorial.hints));
    qint64 last = 0;
    int conditions = 0;
    for (const auto& hint : hints.getHints()) {
        EXPECT_GT(hint->getTimestamp(), last);
        last = hint->getTimestamp();
        conditions += hint->getHintType() == ESessiondumpHintType::Condition;
    }
    EXPECT_EQ(conditions, 15);
    EXPECT_LT(last, 60'000);
    EXPECT_TRUE(tutorial.recording.startsWith("dmp"));
}
