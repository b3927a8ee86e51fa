#include "quickloot/quicklootblackwhiteliststorage.h"

#include <gtest/gtest.h>
#include <QJsonArray>
#include <QSignalSpy>

using TLists = velmo::quickloot::TQuickLootBlackWhitelistStorage;

TEST(LootLists, OnlyTheActiveListChangesAndBothAreKept)
{
    TLists lists;
    QSignalSpy changed(&lists, &TLists::configurationChangedFromUserInput);
    EXPECT_TRUE(lists.addObjectType(7));
    EXPECT_FALSE(lists.addObjectType(7));
    lists.setListType(TLists::EListType::Whitelist);
    lists.removeObjectType(7);
    lists.addObjectType(9);
    EXPECT_EQ(changed.count(), 3);

    TLists loaded;
    loaded.fromJson(lists.toJson());
    EXPECT_EQ(loaded.getActiveList(), TLists::TObjectTypes{9});
    loaded.setListType(TLists::EListType::Blacklist);
    EXPECT_EQ(loaded.getActiveList(), TLists::TObjectTypes{7});
}

TEST(LootLists, AFileIsReadAsFarAsItMakesSense)
{
    QJsonArray types{"12", 65537, 1};
    for (int type = 1000; type < 1600; ++type)
        types.append(type);
    TLists lists;
    lists.fromJson({{"listType", "Whitelist"}, {"blacklistTypes", types}, {"whitelistTypes", 3}});

    EXPECT_EQ(lists.getListType(), TLists::EListType::Blacklist);
    EXPECT_EQ(lists.getActiveList().size(), 500u);
    EXPECT_TRUE(lists.containsObjectType(1));
    EXPECT_TRUE(lists.containsObjectType(1498));
    EXPECT_FALSE(lists.containsObjectType(12));
    EXPECT_FALSE(lists.addObjectType(12));
}
