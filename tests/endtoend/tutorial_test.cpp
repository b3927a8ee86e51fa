#include "appearances/outfitappearanceinstance.h"
#include "client/clientcontrollers.h"
#include "client/gameclient.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "gamewindow/actionbars/actionbarcontroller.h"
#include "gamewindow/actionbars/actionbarmanager.h"
#include "sessiondump/sessiondumpasyncloader.h"
#include "tutorial/tutorialplay.h"
#include "whole/layouts.h"
#include "world/subjects/death.h"
#include "world/subjects/walking.h"

#include <QScopedValueRollback>

namespace {

auto& LongestSilence = velmo::sessiondump::TSessiondumpAsyncLoader::longestSilence;

class Tutorial : public Play {
protected:
    Tutorial()
    {
        local.web.recordings["tutorial.dmp"] = [] { return shortTutorial().recording; };
        local.web.recordings["tutorial-hints.json"] = [] { return shortTutorial().hints; };
    }

    static const localworld::TTutorial& shortTutorial()
    {
        constexpr double ShareOfPauses = 0.1;
        static const localworld::TTutorial Short = localworld::TTutorialPlay(ShareOfPauses).play();
        return Short;
    }

    /// From now on each recording gets stuck after so many bytes, and so does what is asked for after it.
    void holdRecordingsAfter(int bytes)
    {
        local.web.recordings["tutorial.dmp"] = [this, bytes] {
            constexpr int SizeOfHttpHeader = 70;
            local.web.http.holdAnswers(SizeOfHttpHeader + bytes);
            return shortTutorial().recording;
        };
    }

    /// The middle of the place beside which this hint stands.
    QPoint placeOf(const char* hint) const
    {
        const QQuickItem* item = client->findText(qtTrId(hint), client->find("tutorialOverlay"));
        while (!item->property("textAnchor").isValid())
            item = item->parentItem();
        return TRunningClient::middleOf(item);
    }
    void clickAt(const char* hint, Qt::MouseButton button = Qt::LeftButton, Qt::KeyboardModifiers modifiers = {}) const
    {
        client->click(placeOf(hint), button, modifiers);
    }
    int looksOfPlayer() const
    {
        return int(client->session().getPlayerCreature().lock()->getOutfitInstance()->getAppearanceType().id);
    }
    void dragFrom(const char* hint, const char* hintAtDestination) const
    {
        const QPoint from = placeOf(hint);
        client->picture(hint);
        client->drag(from, placeOf(hintAtDestination));
    }

private:
    /// However slow the computer is.
    const QScopedValueRollback<std::chrono::milliseconds> patience{LongestSilence, std::chrono::hours(1)};
};

}

TEST_F(Tutorial, LeadsThroughTheVillageIntoTheLiveGame)
{
    // He has another one than the tutorial, which teaches that with which clients begin.
    constexpr int SmartClick = 3;
    const auto controlScheme = [this] { return client->options->getIntOption(velmo::config::ControlSchemeIndex); };
    client->options->setIntOption(velmo::config::ControlSchemeIndex, SmartClick);
    client->options->setChatOptions({.channelsToReopen = {4}});
    client->signIn("new@velmo.example");
    clickAt("tutorial_greet");
    EXPECT_NE(controlScheme(), SmartClick);
    clickAt("tutorial_word");
    clickAt("tutorial_walk");
    placeOf("tutorial_attack_2");
    client->picture("tutorial_attack");
    clickAt("tutorial_attack", Qt::RightButton);
    clickAt("tutorial_open", Qt::RightButton, Qt::ShiftModifier);
    dragFrom("tutorial_drag", "tutorial_drag_2");
    clickAt("tutorial_eat", Qt::RightButton);
    clickAt("tutorial_trader");
    clickAt("tutorial_trade");
    clickAt("tutorial_yes");
    clickAt("tutorial_pip");
    placeOf("tutorial_rope");
    EXPECT_EQ(looksOfPlayer(), world().character("Wick")->outfit.look) << "on another floor, too";
    dragFrom("tutorial_rope", "tutorial_rope_2");
    clickAt("tutorial_climb", Qt::RightButton);
    const QPoint corner = world().scenery.map.area().topLeft();
    client->click(client->pointOf({corner.x() + 55, corner.y() + 58, 8}));
    EXPECT_FALSE(world().character("Wick")->isInWorld);
    world().isLively = true;
    clickAt("tutorial_goal");
    clickAt("tutorial_end");

    ASSERT_TRUE(waitFor([&] { return world().character("Wick")->isInWorld; }));
    client->findText(qtTrId("tutorialhintdialog_caption_welcome_to_zadoziva"));
    client->picture("tutorial-welcome");
    client->clickText("Ok");
    client->findText(qtTrId("premium_features_caption"));
    say("Here I am.");
    client->findText("Here I am.", client->find("chatOutput"));
    EXPECT_EQ(controlScheme(), SmartClick);
    client->findText("Bargains", client->find("chat"));
    client->logOut();
    client->findText("Wick", client->find("characters"));
    client->play("Wick");
    EXPECT_TRUE(world().character("Wick")->isInWorld) << "once is enough";
}

TEST_F(Tutorial, ComesWithTheActionBarOfNewcomersUntilTheyChooseAVocation)
{
    const auto preset = [this] { return client->options->getHotkeyOptions().currentHotkeySetName; };
    client.reset();
    QFile::remove(installation.path("conf/clientoptions.json"));
    localworld::writeLayouts(installation.folder.path(), local, {});
    restartClient();
    client->signIn("new@velmo.example");
    placeOf("tutorial_greet");
    EXPECT_EQ(preset(), localworld::NameInTutorial);

    local.web.login.accounts->ofCharacter("Wick").characters.front().isNewcomer = false;
    restartClient();
    client->signIn("new@velmo.example");
    client->play("Wick");
    EXPECT_EQ(preset(), "Wick");
    EXPECT_TRUE(client->controllers().actionBars->findActionBar(1)->findButton(1)->getTooltip().contains("apple"));

    localworld::TPlayer& wick = *world().character("Wick");
    wick.setLevel(8);
    teleport(world(), wick, world().creature("Father Aldous")->position);
    for (const char* words : {"hi", "knight", "yes"})
        say(words);
    client->clickText("Ok");
    EXPECT_EQ(preset(), "Knight");
    kill(world(), wick);
    client->findText("That Went Badly");
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return wick.isInWorld; }));
    say("Alive again");
    client->findText("Alive again", client->find("chatOutput"));
    EXPECT_EQ(preset(), "Knight");
}

TEST_F(Tutorial, FitsIntoTheSmallestFirstWindow)
{
    restartClient({960, 460});
    client->signIn("new@velmo.example");
    clickAt("tutorial_greet");
    clickAt("tutorial_word");
    clickAt("tutorial_walk");
    clickAt("tutorial_attack", Qt::RightButton);
    clickAt("tutorial_open", Qt::RightButton, Qt::ShiftModifier);
    dragFrom("tutorial_drag", "tutorial_drag_2");
    placeOf("tutorial_eat");
}

TEST_F(Tutorial, SurvivesTheImpatientAndEndsByTheWindowsCross)
{
    client->signIn("new@velmo.example");
    const QPoint tam = placeOf("tutorial_greet");
    for (const Qt::Key key : {Qt::Key_Escape, Qt::Key_Left, Qt::Key_A, Qt::Key_Return, Qt::Key_F1, Qt::Key_Tab})
        client->press(key);
    for (const char* item : {"mapWindow", "chat", "battleListMenu", "inventory"}) {
        for (const Qt::MouseButton button : {Qt::LeftButton, Qt::RightButton}) {
            if (client->shows(item))
                client->click(client->find(item)->mapToScene({3, 3}).toPoint(), button);
        }
    }
    client->resize({1500, 1000});
    ASSERT_TRUE(waitFor([&] { return placeOf("tutorial_greet") != tam; }));
    client->picture("tutorial-resized");

    client->client().onExitClientRequested();
    client->findText(qtTrId("quit_game_end_tutorial_warning"));
    client->clickText(qtTrId("cancel"));
    clickAt("tutorial_greet");
    placeOf("tutorial_word");
    client->window->resize(300, 200);
    ASSERT_TRUE(waitFor([&] { return !client->shows("chatOutput") || client->find("chatOutput")->height() <= 0; }));
    client->resize({1500, 1000});
    placeOf("tutorial_word");

    const QSignalSpy closing(&client->client(), &velmo::client::TGameClient::clientReadyToClose);
    client->client().onExitClientRequested();
    client->clickText(qtTrId("quit_game_exit_button"));
    EXPECT_TRUE(waitFor([&] { return closing.count() == 1; }));
    EXPECT_FALSE(client->options->areTutorialOptionsInForce());

    restartClient();
    client->signIn("new@velmo.example");
    placeOf("tutorial_greet");
}

TEST_F(Tutorial, AHintGoesWithItsGame)
{
    local.web.recordings.erase("tutorial.dmp");
    world().isLively = true;
    client->signIn("new@velmo.example");
    client->findText(qtTrId("tutorialhintdialog_caption_welcome_to_zadoziva"));
    local.server().goDown();
    client->findText(qtTrId("connection_lost_caption"));
    client->press(Qt::Key_Return);
    client->find("characters");
    local.server().comeBack();
    client->play("Wick");
    EXPECT_FALSE(client->showsText(qtTrId("tutorialhintdialog_caption_welcome_to_zadoziva")));
}

TEST_F(Tutorial, WaitsForASlowLine)
{
    holdRecordingsAfter(shortTutorial().recording.indexOf("West, along the planks."));
    client->signIn("new@velmo.example");
    clickAt("tutorial_greet");
    client->waitForFrames(100);
    EXPECT_FALSE(client->showsText(qtTrId("tutorial_word")));
    local.web.http.releaseAnswers();
    clickAt("tutorial_word");
    placeOf("tutorial_walk");
}

TEST_F(Tutorial, CanBeLeftAtOnceWhileItsHintsHang)
{
    bool areAskedFor = false;
    local.web.recordings["tutorial-hints.json"] = [&] {
        local.web.http.holdAnswers();
        areAskedFor = true;
        return shortTutorial().hints;
    };
    client->signIn("new@velmo.example");
    ASSERT_TRUE(waitFor([&] { return areAskedFor; }));
    client->press(Qt::Key_Escape);
    client->find("characters");
    local.web.http.releaseAnswers();
    client->waitForFrames(10);
    EXPECT_FALSE(client->isInGame()) << "what comes late starts nothing";

    local.web.recordings["tutorial-hints.json"] = [] { return shortTutorial().hints; };
    client->play("Wick");
    placeOf("tutorial_greet");
}

TEST_F(Tutorial, CanBeLeftAndTriedAgainWhileItsRecordingHangs)
{
    constexpr int RecordingsHead = 100;
    holdRecordingsAfter(RecordingsHead);
    client->signIn("new@velmo.example");
    client->findText(qtTrId("connecting_description"));
    client->clickText(qtTrId("cancel"));
    client->find("characters");
    local.web.http.releaseAnswers();

    LongestSilence = std::chrono::milliseconds(100);
    client->play("Wick");
    local.web.http.releaseAnswers();
    EXPECT_TRUE(world().character("Wick")->isInWorld) << "nobody waits for a recording that never comes";
}
