#include "shared/sentvalues.h"

#include <gtest/gtest.h>

using velmo::shared::TSentValues;

TEST(SentValues, KnowTheEchoesOfAllButTheLastChange)
{
    TSentValues<int> values;
    const auto isOutdated = [&](int told) {
        values.receive(told);
        return values.areUnanswered();
    };
    EXPECT_FALSE(isOutdated(1)) << "the server's own word";

    for (const int value : {2, 3, 2, 4})
        values.add(value);
    EXPECT_TRUE(isOutdated(2));
    EXPECT_TRUE(isOutdated(3));
    EXPECT_FALSE(isOutdated(4)) << "also when one was left out";
    EXPECT_FALSE(isOutdated(2));

    values.add(5);
    values.add(6);
    EXPECT_FALSE(isOutdated(1)) << "the server has refused";
    EXPECT_FALSE(isOutdated(5));
}

TEST(SentValues, BelieveAServerThatRepeatsNothing)
{
    TSentValues<int> values(std::chrono::milliseconds(0));
    values.add(2);
    values.add(3);
    values.receive(2);
    EXPECT_FALSE(values.areUnanswered());
}
