#include "client/clientcontrollers.h"
#include "endtoend/play.h"
#include "exivaoptions/exivaoptionsstorage.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "gamewindow/about/aboutdialogcontroller.h"
#include "gamewindow/blessings/blessingsdialogcontroller.h"
#include "input/gameactions.h"
#include "store/storeopenparameters.h"
#include "world/marks.h"
#include "world/subjects/blessings.h"

using namespace velmo;

/// What stands between a character and other players or death: skulls, blessings, and who may search for it.
using Protection = Play;
using About = Play;

TEST_F(Protection, UnjustifiedKillsFillTheBarsUpToASkull)
{
    enterWorld();
    client->click(client->find("controlButton7"));
    client->findText("3 kills to a skull", client->find("killsOfDay"));
    EXPECT_FALSE(client->shows("currentSkull"));
    const QVariant firstSkull = client->find("nextSkull")->property("source");

    aldric().unjustifiedKills = localworld::KillsForRedSkull - 1;
    client->findText("1 kill to a skull", client->find("killsOfDay"));
    aldric().unjustifiedKills = localworld::KillsForRedSkull;
    client->findText("0 kills to a skull", client->find("killsOfDay"));
    client->findText("7 days");
    EXPECT_EQ(client->find("killsOfDay")->property("progress"), 1.0);
    EXPECT_EQ(client->find("currentSkull")->property("source"), firstSkull);
    EXPECT_NE(client->find("nextSkull")->property("source"), firstSkull);
    client->picture("unjustified-points");

    restartClient();
    enterWorld();
    client->find("currentSkull");
}

TEST_F(Protection, BlessingsShowTheirHistoryAndLeadToTheStore)
{
    enterWorld();
    client->click(client->find("blessings"));
    client->findText("Nothing has happened yet.");
    client->findText("Missing");
    client->press(Qt::Key_Escape);
    const quint16 blessings = std::exchange(aldric().blessings, localworld::BeginnersBlessing);
    client->click(client->find("blessings"));
    client->findText("Not needed yet");
    EXPECT_FALSE(client->showsText("Missing"));
    client->press(Qt::Key_Escape);
    aldric().blessings = blessings;

    ASSERT_TRUE(bless(world(), *world().character("Aldric")));
    client->click(client->find("blessings"));
    client->findText("Blessed in the temple", client->find("blessingHistory"));
    client->picture("blessings");

    int offerType = 0;
    QObject receiver;
    const auto dialog = client->controllers().blessingsDialog;
    QObject::connect(
        dialog.get(), &gamewindow::TBlessingsDialogController::publishGameAction, &receiver,
        [&](const auto& action) { offerType = dynamic_cast<const store::TStoreOpenParameters&>(*action).offerType; });
    client->click(client->find("buyBlessing2"));
    EXPECT_EQ(offerType, 12);
    EXPECT_FALSE(dialog->isShown());
    client->waitForFrames();
}

TEST_F(Protection, SearchOptionsAreEditedByKeyboardAndInTheVipList)
{
    enterWorld("Dagny");
    const auto options = client->session().getExivaOptionsStorage();
    client->click(client->find("searchOptionsButton"));
    const QVariant wasEveryoneAllowed = client->find("allowEveryone")->property("checked");
    client->press(Qt::Key_Space);
    EXPECT_NE(client->find("allowEveryone")->property("checked"), wasEveryoneAllowed);
    client->press(Qt::Key_Escape);

    client->click(client->find("searchOptionsButton"));
    EXPECT_EQ(client->find("allowEveryone")->property("checked"), wasEveryoneAllowed);
    if (wasEveryoneAllowed.toBool())
        client->press(Qt::Key_Space);
    for (const char* next : {"allowGuild", "allowParty", "allowVIPs", "allowCharacterWhitelist"}) {
        client->press(Qt::Key_Tab);
        ASSERT_TRUE(client->find(next)->hasActiveFocus()) << next;
    }
    client->press(Qt::Key_Space);
    client->press(Qt::Key_Tab);
    for (const char* name : {"Tilda", "", "Brokk", "Tilda"}) {
        client->type(name);
        client->press(Qt::Key_Return);
    }
    client->picture("search-options");
    client->press(Qt::Key_Tab);
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return options->getCharacterWhitelist() == exivaoptions::TNames{"Brokk", "Tilda"}; }));
    EXPECT_TRUE(options->getAllowedGroups().characterWhitelist);

    client->click(client->find("searchOptionsButton"));
    client->find("allowEveryone");
    for (int stop = 0; stop < 5; ++stop)
        client->press(Qt::Key_Tab);
    client->type("Pia");
    client->clickText("Ok");
    ASSERT_TRUE(waitFor([&] { return options->getCharacterWhitelist().size() == 3; })) << "on a line of her own";

    if (!client->showsText("VIP List"))
        client->click(client->find("controlButton3"));
    client->click(client->find("vip Tilda"), Qt::RightButton);
    client->clickText("Remove Tilda from the list of who can find you");
    ASSERT_TRUE(waitFor([&] { return !options->getCharacterWhitelist().contains("Tilda"); }));
    client->click(client->find("vip Tilda"), Qt::RightButton);
    client->clickText("Add Tilda to the list of who can find you");
    EXPECT_TRUE(waitFor([&] { return options->getCharacterWhitelist().contains("Tilda"); }));
}

TEST_F(Protection, ANameThatTheWorldDoesntTakeLeavesTheSearchOptions)
{
    using namespace localworld;
    constexpr int FlagCount = 6;
    TWorldServer& protectedWorld = local.server("Silverfen");
    protectedWorld.world.on(EFromClient::SearchOptions, [](TRequest& request) {
        request.player.send(message(EToClient::SearchOptions)
                                .raw(request.message.mid(1, FlagCount))
                                .u16(1)
                                .text("Newt")
                                .u16(0)
                                .u16(0)
                                .u16(0));
    });
    enterWorld("Dagny");
    click("searchOptionsButton");
    if (client->find("allowEveryone")->property("checked").toBool())
        click("allowEveryone");
    const QQuickItem* const names = client->find("characterWhitelist");
    const auto text = [names] { return names->property("text").toString(); };
    client->click(names);
    client->type("Newt");
    client->press(Qt::Key_Return);
    client->type("Nobody");
    EXPECT_FALSE(client->find("allowCharacterWhitelist")->property("checked").toBool()) << "a choice of its own";
    client->clickText("Apply");
    EXPECT_TRUE(waitFor([&] { return text() == "Newt\n"; }));
}

TEST_F(Protection, AWorldWithOpenPvpHasNoSearchOptions)
{
    enterWorld();
    EXPECT_FALSE(client->shows("searchOptionsButton"));
    client->session().getGameActionRouter()->handleGameAction(
        input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::ShowExivaOptions));
    client->findText("Only in worlds with optional PvP");
    EXPECT_FALSE(client->shows("allowEveryone"));
}

TEST_F(About, NamesTheVersionAndLeadsToTheLicences)
{
    client->controllers().aboutDialog->showDialog();
    client->findText("12.60.");
    client->picture("about");
    client->clickText("Licences");
    EXPECT_TRUE(waitFor([&] { return !client->showsText("Operating system"); }));
    client->press(Qt::Key_Escape);
    client->findText("Operating system");
}
