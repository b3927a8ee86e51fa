#include "quickloot/quicklootstorage.h"

#include <gtest/gtest.h>

TEST(QuickLootStorage, LetsTheMainBackpackServeAsThePlayerHasChosenLast)
{
    velmo::quickloot::TQuickLootStorage storage;
    for (const bool use : {false, true, false})
        storage.chooseMainBackpackAsFallback(use);
    storage.setUseMainBackpackAsFallback(false);
    storage.setUseMainBackpackAsFallback(true);
    EXPECT_FALSE(storage.useMainBackpackAsFallback()) << "two of three choices are answered";
    storage.setUseMainBackpackAsFallback(false);
    storage.setUseMainBackpackAsFallback(true);
    EXPECT_TRUE(storage.useMainBackpackAsFallback()) << "the server's own change";
}
