#include "eventually.h"
#include "shared/lastchoice.h"

#include <gtest/gtest.h>

using velmo::shared::TLastChoice;

TEST(LastChoice, HoldsUntilItsOwnEcho)
{
    TLastChoice<int> choice;
    const auto valueAfter = [&](int told) {
        choice.receive(told);
        return choice.valueOr(told);
    };
    EXPECT_EQ(valueAfter(1), 1) << "nothing was chosen";

    for (const int value : {2, 3, 2, 4})
        choice.set(value);
    EXPECT_EQ(choice.valueOr(1), 4) << "nothing was answered";
    EXPECT_EQ(valueAfter(2), 4);
    EXPECT_EQ(valueAfter(3), 4);
    EXPECT_EQ(valueAfter(4), 4) << "also when one was left out";
    EXPECT_EQ(valueAfter(2), 2) << "the server's own change";

    choice.set(5);
    choice.set(6);
    EXPECT_EQ(valueAfter(1), 1) << "the server has refused";
    EXPECT_EQ(valueAfter(5), 5);
}

TEST(LastChoice, GivesWayToAServerThatRepeatsNothing)
{
    TLastChoice<int> choice(std::chrono::milliseconds(0));
    choice.set(2);
    choice.set(3);
    EXPECT_EQ(choice.valueOr(1), 1);
    choice.receive(2);
    EXPECT_FALSE(choice.isUnanswered());
}

TEST(LastChoice, TellsWhenItWasInVain)
{
    int calls = 0;
    TLastChoice<int> choice(std::chrono::milliseconds(1), [&] { ++calls; });
    choice.set(2);
    choice.receive(2);
    EXPECT_FALSE(choice.isUnanswered());
    choice.set(3);
    EXPECT_TRUE(eventually([&] { return calls > 0; }));
    EXPECT_EQ(calls, 1) << "not for the one that was answered";
    EXPECT_EQ(choice.valueOr(1), 1);
}
