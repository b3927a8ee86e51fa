#include "chat/chatchannelstorage.h"
#include "config/clientoptions.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "shared/sidebartypes.h"
#include "world/subjects/death.h"
#include "world/subjects/talk.h"
#include "world/subjects/walking.h"

#include <QQuickItem>
#include <QTest>

using namespace localworld;

namespace {

class Talking : public Play {
protected:
    Talking()
    {
        world().heard.push_back([this](const THeard& words) {
            if (&words.speaker == &aldric())
                heard.insert({words.mode, words.text});
        });
        enterWorld();
    }

    bool isHeard(ETextMode mode, const QString& text) const
    {
        return waitFor([&] { return heard.contains({mode, text}); });
    }
    void askForConversation(const QString& name) const
    {
        click("openChannelButton");
        client->findText("Open Channel");
        client->clickText("Bargains");
        say(name);
    }
    void openChannel(const QString& name)
    {
        client->click(client->find("openChannelButton"));
        client->clickText(name);
        client->press(Qt::Key_Return);
    }

    /// What Aldric has said, and how.
    std::set<std::pair<ETextMode, QString>> heard;
};

}

TEST_F(Talking, FriendsReachWhoLiesDead)
{
    kill(world(), aldric());
    client->findText("That Went Badly");
    world().receive(
        *world().character("Tilda"),
        TByteWriter().u8(EFromClient::Talk).u8(ETextMode::PrivateTo).text("Aldric").text("Next time with a rope."));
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

TEST_F(Talking, ABlueWordOverAVillagersHeadAsksHim)
{
    teleport(world(), aldric(), world().creature("Hadrik")->position);
    say("hi");
    const auto findWord = [this]() -> std::optional<QPoint> {
        QQuickItem* const speech = client->findText("trade", client->find("speechBubbleOvelay"));
        for (int y = 2; y < speech->height(); y += 4) {
            for (int x = 2; x < speech->width(); x += 4) {
                QString word;
                QMetaObject::invokeMethod(speech, "linkAt", Q_RETURN_ARG(QString, word), Q_ARG(qreal, x),
                                          Q_ARG(qreal, y));
                if (word == "trade")
                    return speech->mapToScene(QPointF(x + 4, y + 4)).toPoint();
            }
        }
        return {};
    };
    std::optional<QPoint> word;
    ASSERT_TRUE(waitFor([&] { return (word = findWord()).has_value(); }));
    client->picture("speech-with-question");
    const TPosition place = aldric().position;
    client->click(*word);
    EXPECT_TRUE(isHeard(ETextMode::ToPerson, "trade"));
    client->findText("Battle Axe");
    EXPECT_EQ(aldric().position, place) << "it means no walk";
}

TEST_F(Talking, TheNumberBehindANameSaysWhatItIs)
{
    say("That [5]: is no level.");
    QQuickItem* const line = client->findText("Aldric [42]", client->find("chatOutput"));
    QString text;
    QMetaObject::invokeMethod(line, "getText", Q_RETURN_ARG(QString, text), Q_ARG(int, 0), Q_ARG(int, 100));
    const auto pointAt = [&](const char* number) {
        QRectF place;
        QMetaObject::invokeMethod(line, "positionToRectangle", Q_RETURN_ARG(QRectF, place),
                                  Q_ARG(int, text.indexOf(number) + 1));
        QTest::mouseMove(client->window.get(), line->mapToScene(place.center()).toPoint());
    };
    pointAt("Aldric");
    pointAt("[42]");
    client->findText("The speaker's level");
    pointAt("[5]");
    EXPECT_TRUE(waitFor([&] { return !client->showsText("The speaker's level"); }));
}

TEST_F(Talking, AHalfWrittenLineGoesToWhomThePlayerTurnsHoweverLateTheAnswerIs)
{
    local.server().delayAnswers(1000);

    client->type("This is ");
    client->click(client->pointOf(world().character("Tilda")->position), Qt::RightButton, Qt::ControlModifier);
    client->clickText("Message to Tilda");
    client->type("a secret");
    client->press(Qt::Key_Return);
    EXPECT_TRUE(isHeard(ETextMode::PrivateTo, "This is a secret"));
    client->find("chatTab Tilda");
    say("And another");
    EXPECT_TRUE(isHeard(ETextMode::PrivateTo, "And another"));
    // Who leaves before her last answer has come is asked whether he speaks to her.
    const auto conversation = client->session().getChatChannelStorage()->findChannel(
        std::make_shared<velmo::chat::TMessageToChatChannelIdentifier>("Tilda"));
    ASSERT_TRUE(waitFor([&] { return conversation->entryCount() == 4; }));

    // Without highlights, the client doesn't know who is under the mouse.
    client->options->setBoolOption(velmo::config::MouseHighlightTarget, false);
    client->press(Qt::Key_D, Qt::AltModifier);
    client->waitForFrames();
    client->type("Well ");
    client->click(client->pointOf(world().creature("Anselm")->position));
    client->type("met");
    client->find("chatTab NPCs");
    client->press(Qt::Key_Return);
    EXPECT_TRUE(isHeard(ETextMode::Say, "Well met"));
    client->click(client->find("chatTab NPCs"));
    client->findText("Anselm:", client->find("chatOutput"));
    client->picture("talking-late");
}

TEST_F(Talking, WhatIsWrittenForNobodyStaysInTheLine)
{
    // He writes before he reads that.
    world().refuseNext(EFromClient::PrivateChannel, "");
    askForConversation("Tlida");
    client->type("A secret");
    aldric().tell(ETextMode::Refusal, "Nobody is called Tlida.");
    client->findText("Nobody is called Tlida");
    client->press(Qt::Key_Return);
    client->findText("You wrote this for Tlida");
    client->picture("talking-to-nobody");
    EXPECT_EQ(client->find("chatInput")->property("text"), "A secret");

    askForConversation("Tlida");
    client->findText("Nobody is called Tlida");
    client->find("chatInput")->setProperty("text", "");
    say("Hello, everybody");
    EXPECT_TRUE(isHeard(ETextMode::Say, "Hello, everybody"));
    EXPECT_EQ(heard.size(), 1u);
}

TEST_F(Talking, AConversationSaysThatNobodyIsThere)
{
    askForConversation("Brenna");
    client->find("chatTab Brenna");
    say("Are you there?");
    client->findText("doesn't get your message", client->find("chatOutput"));
    client->picture("talking-to-the-gone");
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
    client->press(Qt::Key_Down, Qt::AltModifier);
    EXPECT_EQ(line(), "second") << "although the key scrolls the minimap otherwise";
}

TEST_F(Talking, EscapeLeavesTheLineThatReturnHasOpened)
{
    const auto isOpen = [this] { return !client->find("chatInput")->property("readOnly").toBool(); };
    click("chatModeButton");
    ASSERT_FALSE(isOpen());
    client->press(Qt::Key_Return);
    ASSERT_TRUE(isOpen());
    client->type("wa");
    client->press(Qt::Key_Escape);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(client->find("chatInput")->property("text"), "");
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
    client->findText("whom you want to follow");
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
    EXPECT_TRUE(waitFor([&] { return world().character("Aldric")->guests.empty(); }));

    choose("Invite ...");
    client->type("Tilda");
    client->press(Qt::Key_Escape);
    click("chatTab Aldric's Channel");
    say("nobody here");
    client->findText("nobody here", client->find("secondaryChatOutput"));
    EXPECT_TRUE(world().character("Aldric")->guests.empty());
}
