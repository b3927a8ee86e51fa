#include "input/gameaction.h"
#include "input/gameactiontype.h"
#include "tutorial/sessiondumphintcondition.h"
#include "tutorial/sessiondumphints.h"
#include "tutorial/tutorialplay.h"

#include <gtest/gtest.h>
#include <QJsonDocument>

/// The client reads what the local world writes.
TEST(TutorialPlay, WaitsForTheNewcomerFifteenTimesInAMinute)
{
    using namespace velmo::tutorial;
    namespace EGameActionType = velmo::input::EGameActionType;
    const localworld::TTutorial& tutorial = localworld::tutorial();
    const TSessiondumpHints hints(QJsonDocument::fromJson(tutorial.hints));
    qint64 last = 0;
    int conditions = 0;
    bool hasAskedForWord = false;
    for (const auto& hint : hints.getHints()) {
        EXPECT_GT(hint->getTimestamp(), last);
        const auto* condition = dynamic_cast<const TSessiondumpHintCondition*>(hint.get());
        const bool asksForWord =
            condition && condition->getExpectedGameAction().getType() == EGameActionType::SendChatMessageToNpc;
        if (asksForWord && hasAskedForWord)
            EXPECT_LT(hint->getTimestamp() - last, 200) << "who clicks the answer's word at once isn't held up";
        hasAskedForWord = asksForWord;
        last = hint->getTimestamp();
        conditions += condition != nullptr;
    }
    EXPECT_EQ(conditions, 15);
    EXPECT_LT(last, 60'000);
    EXPECT_TRUE(tutorial.recording.startsWith("dmp"));
}

TEST(TutorialPlay, TellsOnlyWhatIsSo)
{
    const QByteArray& recording = localworld::tutorial().recording;
    EXPECT_FALSE(recording.contains("Achievement")) << "the player's own character doesn't have it";
    EXPECT_FALSE(recording.contains("You regain")) << "food heals bit by bit";
}
