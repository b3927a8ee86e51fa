#include "config/clientoptions.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "shared/sidebartypes.h"
#include "world/subjects/channels.h"
#include "world/subjects/death.h"

#include <QQuickItem>

using namespace localworld;

namespace {

class Talking : public Play {
protected:
    Talking() { enterWorld(); }

    void openChannel(const QString& name)
    {
        client->click(client->find("openChannelButton"));
        client->clickText(name);
        client->press(Qt::Key_Return);
    }
};

}

TEST_F(Talking, FriendsReachWhoLiesDead)
{
    kill(world(), aldric());
    client->findText("That Went Badly");
    world().receive(*world().character("Tilda"), TByteWriter()
                                                     .u8(EFromClient::Talk)
                                                     .u8(ETextMode::PrivateMessageSent)
                                                     .text("Aldric")
                                                     .text("Next time with a rope."));
    client->waitForFrames();
    client->picture("talking-to-the-dead");
    client->press(Qt::Key_Return);
    client->findText("Next time with a rope.");
}

TEST_F(Talking, WordsStandOverTheMapAndInTheChatAndChannelsComeBack)
{
    client->findText("Tilda", client->find("worldmapCreatureHUDOverlay"));
    // A long line stays long enough for the slowest machine.
    say("#y " + QString("to the pier ").repeated(20));
    client->findText("TO THE PIER", client->find("speechBubbleOvelay"));
    client->findText("TO THE PIER", client->find("chatOutput"));

    say("*Tilda* hi");
    client->findText("Tilda [", client->find("chatOutput"));
    client->picture("talking");

    openChannel("Bargains");
    client->find("chatTab Bargains");
    restartClient();
    enterWorld();
    click("chatTab Bargains");
    say("Still here.");
    client->findText("Still here.", client->find("chatOutput"));
}

TEST_F(Talking, TheKeysThatWalkLeaveTheLineAlone)
{
    const auto line = [this] { return client->find("chatInput")->property("text").toString(); };
    say("first");
    say("second");
    client->type("hello");
    for (const Qt::Key key : {Qt::Key_Left, Qt::Key_Up, Qt::Key_Down, Qt::Key_Right})
        client->press(key);
    client->press(Qt::Key_Left, Qt::ControlModifier);
    client->type("!");
    EXPECT_EQ(line(), "hello!");

    client->press(Qt::Key_Up, Qt::ShiftModifier);
    client->press(Qt::Key_Up, Qt::ShiftModifier);
    EXPECT_EQ(line(), "first");
    client->options->setBoolOption(velmo::config::RotateWithShift, true);
    client->waitForFrames();
    client->press(Qt::Key_Down, Qt::ShiftModifier);
    EXPECT_EQ(line(), "first");
}

TEST_F(Talking, ReturnOpensTheChatForOneLineAlsoForOneThatCannotBeSent)
{
    const auto isOpen = [this] { return !client->find("chatInput")->property("readOnly").toBool(); };
    click("chatModeButton");
    ASSERT_FALSE(isOpen());
    for (const char* line : {"wa", "*unclosed"}) {
        client->press(Qt::Key_Return);
        ASSERT_TRUE(isOpen());
        client->type(line);
        client->press(Qt::Key_Return);
        EXPECT_FALSE(isOpen()) << line;
        EXPECT_EQ(client->find("chatInput")->property("text"), "");
    }
}

TEST_F(Talking, AVipIsRemovedAddedAndWrittenTo)
{
    using namespace velmo;
    if (!client->showsText("VIP List"))
        client->session().getGameActionRouter()->handleGameAction(
            input::makeGameAction<input::TGameActionToggleWidget>(velmo::shared::EWidgetType::Vip));
    client->click(client->find("vipMenuButton"));
    client->clickText("Hide offline");
    client->click(client->find("vip Tilda"), Qt::RightButton);
    client->clickText("Remove Tilda");
    EXPECT_TRUE(waitFor([&] { return !client->shows("vip Tilda"); }));

    client->click(client->find("vipMenuButton"));
    client->clickText("Add VIP ...");
    client->findText("when it is playing");
    say("Tilda");

    client->click(client->find("vip Tilda"), Qt::RightButton);
    client->clickText("Edit Tilda");
    client->findText("Symbol");
    client->picture("vip-edit");
    client->type("Knows the pier");
    client->press(Qt::Key_Return);
    const QQuickItem* const tooltip = client->find("about Tilda");
    EXPECT_TRUE(waitFor([&] { return tooltip->property("text").toString().endsWith("\nKnows the pier"); }));

    client->click(client->find("vip Tilda"), Qt::RightButton);
    client->clickText("Message to Tilda");
    client->click(client->find("chatTab Tilda"));
    say("hi");
    client->findText("Tilda [", client->find("chatOutput"));
    client->click(client->find("vipMenuButton"));
    client->clickText("Show offline");
    client->click(client->find("vipMenuButton"));
    client->clickText("Show groups");
    client->findText("No Group");
    client->picture("vip-list");
}

TEST_F(Talking, GuestsOfTheOwnChannelAreInvitedAndExcluded)
{
    const auto choose = [this](const QString& entry) {
        client->click(client->find("chatTab Aldric's Channel"), Qt::RightButton);
        client->clickText(entry);
        client->findText("Enter the character's name");
    };
    openChannel("Your Own Channel");
    choose("Invite ...");
    say(" Tilda ");
    client->click(client->find("chatTab Server Log"));
    client->findText("Tilda has been invited", client->find("chatOutput"));

    // The dialog belongs to the channel, wherever that is shown.
    client->click(client->find("chatTab Aldric's Channel"), Qt::RightButton);
    client->clickText("Show beside the other channels");
    client->click(client->find("chatTab Local Chat"));
    client->click(client->findText("Aldric's Channel", client->find("secondaryChatOutput")->parentItem()),
                  Qt::RightButton);
    client->clickText("Exclude ...");
    client->findText("Enter the character's name");
    client->picture("chat-exclude");
    say("Tilda");
    EXPECT_TRUE(waitFor([&] { return world().character("Aldric")->record<TChannels>().guests.empty(); }));

    choose("Invite ...");
    client->type("Tilda");
    client->press(Qt::Key_Escape);
    click("chatTab Aldric's Channel");
    say("nobody here");
    client->findText("nobody here", client->find("secondaryChatOutput"));
    EXPECT_TRUE(world().character("Aldric")->record<TChannels>().guests.empty());
}
