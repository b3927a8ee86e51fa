#include "shared/numbers.h"

#include <gtest/gtest.h>
#include <QStringList>

TEST(AbbreviatedNumbers, HaveOnlyTheUnitsThatTheyReach)
{
    const auto texts = [](qint64 number) {
        return velmo::shared::formatAbbreviatedNumberAlternatives(number).split(QChar(0x9c));
    };
    EXPECT_EQ(texts(999), QStringList{"999"});
    EXPECT_EQ(texts(-2'500'000), QStringList{"-2,500,000"});
    EXPECT_EQ(texts(1000), (QStringList{"1,000", "1 k", "1k"}));
    EXPECT_EQ(texts(2'500'000), (QStringList{"2,500,000", "2,500 k", "2,500k", "2 kk", "2kk"}));
}
