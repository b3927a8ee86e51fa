#include "shared/randomnumbergenerator.h"

#include <gtest/gtest.h>
#include <map>

using namespace velmo::shared;

TEST(RandomNumberGenerator, DrawsEveryValueOfTheRangeAboutEquallyOften)
{
    TRandomNumberGenerator random;
    random.seed(1);
    std::map<qint64, int> counts;
    for (int draw = 0; draw < 11'000; ++draw)
        ++counts[random.getInteger64(-5, 5)];
    EXPECT_EQ(counts.size(), 11u);
    EXPECT_EQ(counts.begin()->first, -5);
    for (const auto& [value, count] : counts)
        EXPECT_NEAR(count, 1000, 200) << value;
}

TEST(RandomNumberGenerator, TakesNoMoreFromTheEngineThanItNeeds)
{
    TRandomNumberGenerator random;
    random.seed(7);
    std::mt19937 engine(7);
    EXPECT_EQ(random.getInteger(0, 0xffffffff), engine());
    EXPECT_EQ(random.getInteger(3, 3), 3u);
    EXPECT_EQ(random.getInteger(9, 3), 9u) << "a range turned round";
    EXPECT_EQ(random.getNumber(0, 0xffffffff), engine());
}
