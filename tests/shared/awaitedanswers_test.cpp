#include "shared/awaitedanswers.h"

#include <gtest/gtest.h>

using velmo::shared::TAwaitedAnswers;

TEST(AwaitedAnswers, AreUnwantedOnceTheirDialogWasClosed)
{
    TAwaitedAnswers answers;
    EXPECT_TRUE(answers.receive()) << "what the server opens by itself";

    answers.ask();
    answers.ask();
    EXPECT_TRUE(answers.receive());
    EXPECT_TRUE(answers.areOnTheWay());
    answers.giveUp();
    EXPECT_FALSE(answers.receive()) << "the second answer";
    EXPECT_TRUE(answers.receive()) << "what the server opens by itself";
}

TEST(AwaitedAnswers, AreWelcomeAgainAfterOneThatNeverCame)
{
    TAwaitedAnswers answers;
    answers.ask();
    answers.giveUp();
    answers.ask();
    EXPECT_TRUE(answers.receive());
}
