#include "gamewindow/friends/friendsconfigurationpagecontroller.h"

#include <gtest/gtest.h>

using namespace velmo;
using namespace velmo::gamewindow;

TEST(FriendSettings, WhatEverybodySeesCantBeKeptFromFriends)
{
    using friends::EFriendGroup;
    TVisibilitySettingsModel settings;
    settings.setEntries({{EFriendGroup::Friend, true, false, false}, {EFriendGroup::NoFriend, false, false, true}});
    using T = TVisibilitySettingsModel;
    const auto read = [&](int row, int role) { return settings.index(row).data(role).toBool(); };
    EXPECT_TRUE(read(0, T::AllowInspect));
    EXPECT_FALSE(read(0, T::EnableAllowInspect));
    EXPECT_TRUE(read(0, T::EnableShowCharacterInfo));
    EXPECT_TRUE(read(1, T::EnableAllowInspect));
    EXPECT_FALSE(read(1, T::ShowCharacterInfo));
}
