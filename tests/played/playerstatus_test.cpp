#include "gamewindow/inventory/playerstatuscontroller.h"
#include "played/playedgame.h"

#include <gtest/gtest.h>

using namespace velmo::gamewindow;

TEST(PlayerStatus, ShowsTheRestingAreaInTheServersWords)
{
    TPlayedGame game;
    game.enterWorld();
    TPlayerStatusController status;
    status.setGameSession(game.session);
    const int otherSigns = status.getPlayerStates().size();
    const auto serverReports = [&](bool isResting, const QString& words) {
        game.serverSends(localworld::TByteWriter().u8(169).u8(isResting).u8(isResting).text(words));
    };

    serverReports(true, "Bed & \"breakfast\"");
    ASSERT_EQ(status.getPlayerStates().size(), otherSigns + 1);
    const auto sign = status.getPlayerStates().first().value<TStateQMLInfo>();
    EXPECT_EQ(sign.imageSource, "image://playerstate-flags/28");
    EXPECT_EQ(sign.tooltip, "Bed & \"breakfast\"");

    serverReports(false, {});
    EXPECT_EQ(status.getPlayerStates().size(), otherSigns);
}
