#include "endtoend/play.h"
#include "game/igamesession.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "input/gameactions.h"
#include "tournament/tournamentprotocolmessagehandler.h"
#include "world/subjects/purchases.h"
#include "world/world.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {

class Tournament : public Play {
protected:
    void open()
    {
        enterWorld();
        // Right after its beginning, since the registration lasts no more than four minutes.
        constexpr qint64 Registration = (5 * 60 + 16) * 1000;
        world().advance(std::max<qint64>(0, Registration - world().now()));
        click("controlButton17");
        client->find("rules");
    }
};

}

TEST_F(Tournament, TellsItsRulesAndSellsTickets)
{
    open();
    client->findText("The Brass Bucket");
    client->findText("3.00x");
    client->picture("tournament-information");
    click("scores");
    client->findText("Find a viewpoint");
    click("rewards");
    client->findText("4 - 10");
    client->picture("tournament-rewards");

    click("regularTicket");
    ASSERT_TRUE(client->find("region")->hasActiveFocus());
    client->picture("tournament-ticket");
    client->press(Qt::Key_Return);
    client->findText("you have nothing to do");
    client->picture("tournament-part");
    client->press(Qt::Key_Return);
    client->findText("You have a ticket.");
    EXPECT_EQ(client->session().getTournamentInformationStorage()->getTicketVoucherBalance(), 0u) << "it was redeemed";
}

TEST_F(Tournament, SellsATicketForThePriceThatWasRead)
{
    open();
    auto& storage = *client->session().getTournamentInformationStorage();
    storage.setTicketVoucherBalance(0);
    auto prices = *storage.getPurchaseData();
    int orders = 0;
    const QObject listener;
    QObject::connect(client->session().getTournamentProtocolMessageHandler().get(),
                     &velmo::tournament::TTournamentProtocolMessageHandler::sendTournamentTicketAction, &listener,
                     [&] { ++orders; });
    click("regularTicket");
    client->find("region");
    prices.regularTicketGoldPrice += 700;
    storage.setPurchaseData(prices);
    click("acceptTicket");
    EXPECT_FALSE(client->shows("region"));
    EXPECT_EQ(orders, 0);

    click("regularTicket");
    click("acceptTicket");
    EXPECT_EQ(orders, 1);
    client->findText("you have nothing to do");
    client->press(Qt::Key_Return);
    client->findText("You have a ticket.");
}

TEST_F(Tournament, LeadsToItsLeaderboardOnceWhenItBegins)
{
    open();
    client->clickText("My Characters");
    world().advance(4 * 60 * 1000);
    client->find("ranks");
    client->clickText("My Characters");
    auto& storage = *client->session().getTournamentInformationStorage();
    storage.setPhaseData(*storage.getPhaseData());
    EXPECT_FALSE(client->shows("ranks"));

    client->press(Qt::Key_Escape);
    click("controlButton17");
    client->find("ranks");
}

TEST_F(Tournament, KnowsTheCharactersBeforeItMissesOne)
{
    enterWorld();
    world().on(localworld::EFromClient::TournamentInformation, [](localworld::TRequest&) {});
    click("controlButton17");
    client->clickText("My Characters");
    client->findText("Loading");
    EXPECT_FALSE(client->shows("createRegular"));
    client->session().getTournamentInformationStorage()->setConfigurationData({});
    client->find("createRegular");
}

TEST_F(Tournament, ShowsTheLeaderboardPageByPage)
{
    open();
    client->clickText("Leaderboard");
    client->findText("Tova Ashdown");
    client->picture("tournament-leaderboard");
    EXPECT_TRUE(client->find("characterName")->hasActiveFocus()) << "a name can be typed at once";
    client->hover({TRunningClient::middleOf(client->findText("Reward")).x(),
                   TRunningClient::middleOf(client->findText("Tova Ashdown")).y()});
    client->findText("Golden Chalice");
    click("nextPage");
    client->findText("Page 2 of 3");
    click("characterName");
    client->type("aldric the late");
    client->press(Qt::Key_Return);
    client->findText("Page 1 of 3");
    EXPECT_GE(client->find("ranks")->property("currentIndex").toInt(), 0);
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("nobody");
    client->press(Qt::Key_Return);
    client->findText("Nobody on this leaderboard has that name.");
}

TEST_F(Tournament, ShowsThePlayersRankInItsWorld)
{
    constexpr int UntilItRuns = 9 * 60 * 1000;
    localworld::TWorld& silverfen = local.server("Silverfen").world;
    silverfen.character("Dagny")->account->record<localworld::TPurchases>().pieces[localworld::RestrictedTicket] = 1;
    silverfen.advance(UntilItRuns);
    enterWorld("Dagny");
    client->findText("h left in all");
    click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::TOURNAMENT_LEADERBOARD_WIDGET));
    client->findText("Aldric the Late", client->find("widgetRanks"));

    click("openChannelButton");
    client->clickText("Character Tracking");
    client->press(Qt::Key_Return);
    // Right after the login, new tabs stay in the background.
    click("chatTab Character Tracking");
    client->findText("Aldric the Late has ", client->find("chatOutput"));

    click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::SKILLS_WIDGET));
    client->findText("Time Left in All");
    client->findText("Time Left Today");
}

TEST_F(Tournament, ItsButtonCallsInTheFirstGameAfterAStart)
{
    const auto& files = *installation.files;
    ASSERT_TRUE(waitFor([&] { return !files.readEventSchedule().isNull(); }));
    const qint64 now = QDateTime::currentSecsSinceEpoch(), day = 24 * 60 * 60;
    files.writeEventSchedule(QJsonDocument(QJsonObject{{"lastupdatetimestamp", now + day},
                                                       {"eventlist", QJsonArray{QJsonObject{{"startdate", now - day},
                                                                                            {"enddate", now + 3 * day},
                                                                                            {"name", "Cup"},
                                                                                            {"description", ""},
                                                                                            {"colorlight", "red"},
                                                                                            {"colordark", "red"},
                                                                                            {"displaypriority", 1},
                                                                                            {"isseasonal", false},
                                                                                            {"specialevent", 1}}}}}));
    restartClient();
    enterWorld();
    const QQuickItem* const button = client->find("controlButton17");
    EXPECT_TRUE(button->property("calls").toBool());
    click("controlButton17");
    EXPECT_TRUE(waitFor([&] { return !button->property("calls").toBool(); }));
}

TEST_F(Tournament, HandsOutWhatWasWon)
{
    open();
    client->clickText("My Characters");
    client->findText("Aldric the Late");
    client->picture("tournament-characters");
    click("showRegular");
    client->findText("Statistics");
    client->picture("tournament-character");
    click("back");
    click("claimRegular");
    client->findText("The things go to the store inbox of Aldric");
    client->press(Qt::Key_Return);
    const auto inbox = aldric().worn(localworld::ESlot::StoreInbox);
    ASSERT_TRUE(waitFor([&] { return inbox->content.size() == 2; }));
    EXPECT_TRUE(waitFor([&] { return !client->find("claimRegular")->isEnabled(); }));
}
