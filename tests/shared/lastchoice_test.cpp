#include "eventually.h"
#include "shared/lastchoice.h"

#include <gtest/gtest.h>

using velmo::shared::TLastChoice;

TEST(LastChoice, HoldsUntilItsOwnEcho)
{
    int timesInVain = 0;
    TLastChoice<int> choice([&] { ++timesInVain; });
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
    EXPECT_EQ(timesInVain, 0);

    choice.set(5);
    choice.set(6);
    EXPECT_EQ(valueAfter(1), 1) << "the server has refused";
    EXPECT_EQ(timesInVain, 1);
    EXPECT_EQ(valueAfter(5), 5);
    EXPECT_EQ(timesInVain, 1);
}

TEST(LastChoice, ReturnsToWhatWasTold)
{
    int shown = 1;
    TLastChoice<int> choice([&] { shown = choice.valueOr(1); }, std::chrono::milliseconds(1));
    const auto choose = [&](int value) {
        choice.set(value);
        shown = choice.valueOr(1);
    };
    choose(2);
    EXPECT_EQ(shown, 2);
    EXPECT_TRUE(eventually([&] { return shown == 1; })) << "no echo has come";

    choose(3);
    choice.forget();
    EXPECT_EQ(shown, 1);
}
