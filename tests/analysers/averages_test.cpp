#include "analysers/averages.h"

#include <gtest/gtest.h>
#include <numeric>

using namespace velmo::cyclopedia;

TEST(Averages, TheNewestValueWeighsMost)
{
    const std::vector<double> weights = makeLinearWeights(15);
    EXPECT_DOUBLE_EQ(std::accumulate(weights.begin(), weights.end(), 0.0), 1);
    EXPECT_DOUBLE_EQ(weights.front(), 2.0 / 240);
    EXPECT_DOUBLE_EQ(weights.back(), 0.125);

    std::vector<int> counts(14, 8);
    EXPECT_EQ(weightedSum(weights, counts.begin(), counts.end()), 0) << "one too few";
    counts.push_back(16);
    EXPECT_DOUBLE_EQ(weightedSum(weights, counts.begin(), counts.end()), 9);
}

TEST(Averages, SecondsMoveToTheFrontAndFallOut)
{
    const struct {
        qint64 elapsed;
        std::vector<int> left;
    } cases[] = {{-3, {1, 2, 3}}, {0, {1, 2, 3}}, {1, {2, 3, 0}},
                 {2, {3, 0, 0}},  {3, {0, 0, 0}}, {1'000'000, {0, 0, 0}}};
    for (const auto& c : cases) {
        TSecondsHistory<int> seconds(3);
        for (const int value : {1, 2, 3}) {
            seconds.moveOn(1);
            seconds.current() = value;
        }
        seconds.moveOn(c.elapsed);
        EXPECT_EQ(std::vector<int>(seconds.begin(), seconds.end()), c.left) << c.elapsed;
    }
}

TEST(Averages, AGraphEndsWithTheCurrentSecond)
{
    TSecondsHistory<int> seconds(TGraphRange::HistorySeconds);
    seconds.current() = 800;
    const TGraphValues now = TGraphRange::of(false).valuesOf(seconds);
    EXPECT_DOUBLE_EQ(now[59], 100);
    EXPECT_EQ(now[58], 0);

    seconds.moveOn(4);
    EXPECT_DOUBLE_EQ(TGraphRange::of(false).valuesOf(seconds)[58], 100) << "a point each four seconds";
    seconds.moveOn(56);
    EXPECT_GT(TGraphRange::of(true).valuesOf(seconds)[58], 0) << "a point each minute";
}
