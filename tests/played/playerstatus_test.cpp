#include "dailyreward/dailyrewardstorage.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/dailyreward/rewardwalldialogcontroller.h"
#include "gamewindow/inventory/playerstatuscontroller.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"

#include <gmock/gmock.h>
#include <QQmlEngine>

using namespace velmo::gamewindow;

TEST(PlayerStatus, ShowsTheRestingAreaInTheServersWords)
{
    TPlayedGame game;
    game.enterWorld();
    TPlayerStatusController status;
    status.setGameSession(game.session);
    const int otherSigns = status.getPlayerStates().size();
    const auto serverReports = [&](bool isResting, const QString& words) {
        game.serverSends(message(localworld::EToClient::RestingAreaState).u8(isResting).u8(isResting).text(words));
    };

    serverReports(true, "Bed & \"breakfast\"");
    ASSERT_EQ(status.getPlayerStates().size(), otherSigns + 1);
    const auto sign = status.getPlayerStates().first().value<TStateQMLInfo>();
    EXPECT_EQ(sign.imageSource, "image://playerstate-flags/28");
    EXPECT_EQ(sign.tooltip, "Bed & \"breakfast\"");

    serverReports(false, {});
    EXPECT_EQ(status.getPlayerStates().size(), otherSigns);
}

TEST(PlayerStatus, ShowsBonusesOfRestingAreasWithTheServersMarkup)
{
    TPlayedGame game;
    game.enterWorld();
    QQmlEngine engine;
    const auto premium = std::make_shared<velmo::game::TPremiumTimeStorage>(game.clock);
    TRewardWallDialogController wall(game.clock, premium, &engine, nullptr);
    wall.setGameSession(game.session);
    game.session->getDailyRewardStorage()->setRestingAreaBonuses(
        {{2, "<b>Rest</b><img src=\"https://velmo.example/a.png\"> well"}}, 7);
    premium->resetPremiumTime();
    EXPECT_THAT(wall.restingBonusHoverText(0).toStdString(), testing::StartsWith("<b>Rest</b> well"));
}
