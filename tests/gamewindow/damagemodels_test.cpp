#include "gamewindow/analysers/damagemodels.h"

#include <gtest/gtest.h>

using velmo::gamewindow::wholePercentages;

TEST(DamageModels, WholePercentagesAddUp)
{
    const struct {
        std::vector<double> fractions;
        std::vector<int> percentages;
    } cases[] = {
        {{}, {}},
        {{0.505, 0.495}, {51, 49}},
        {{1 / 3.0, 1 / 3.0, 1 / 3.0}, {34, 33, 33}},
        {{0.457, 0.275, 0.268}, {46, 27, 27}},
        // Some of the damage is somebody else's.
        {{0.4, 0.206}, {40, 21}},
        {{4e9, 0.2}, {100, 20}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(wholePercentages(c.fractions), c.percentages);
}
