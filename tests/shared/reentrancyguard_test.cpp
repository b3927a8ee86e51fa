#include "shared/reentrancyguard.h"

#include <gtest/gtest.h>

using namespace velmo::shared;

TEST(ReentrancyGuard, LetsOnlyTheOuterCallRun)
{
    TReentrancyMarker marker("operation");
    const auto isFree = [&] { return TReentrancyGuard(marker).isAcquired(); };
    EXPECT_TRUE(isFree());
    try {
        const TReentrancyGuard outer(marker);
        EXPECT_TRUE(outer.isAcquired());
        EXPECT_FALSE(isFree());
        EXPECT_FALSE(isFree()) << "the inner call must not end the protection";
        throw 1;
    } catch (int) {
    }
    EXPECT_TRUE(isFree());
}
