#include "game/playerdata.h"
#include "gamewindow/store/storeandresourcebalancehelpercontroller.h"
#include "prey/preyhuntingtaskstorage.h"
#include "prey/preystorage.h"
#include "testsession.h"

#include <gtest/gtest.h>

using namespace velmo;

TEST(ResourceBalances, FollowEveryPurseOfTheSession)
{
    const auto session = std::make_shared<TTestSession>();
    session->playerData = std::make_shared<game::TPlayerData>();
    session->preyStorage = std::make_shared<prey::TPreyStorage>();
    session->preyHuntingTaskStorage = std::make_shared<prey::TPreyHuntingTaskStorage>();
    session->preyStorage->setPreyWildcardAmount(3);
    gamewindow::TStoreAndResourceBalanceHelperController balances(nullptr);
    balances.connectToGameSession(session);
    EXPECT_EQ(balances.property("preyWildcards"), 3);

    session->preyStorage->setPreyWildcardAmount(2);
    session->preyHuntingTaskStorage->setPreyHuntingTaskTokens(85);
    EXPECT_EQ(balances.property("preyWildcards"), 2);
    EXPECT_EQ(balances.property("preyHuntingTaskTokens"), 85);
    EXPECT_FALSE(balances.canAffordWithTotalGoldBalance(-1));

    balances.connectToGameSession(nullptr);
    EXPECT_EQ(balances.property("preyHuntingTaskTokens"), 85) << "the last amounts stay";
}
