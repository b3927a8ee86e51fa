#include "client/gameclient.h"
#include "endtoend/play.h"
#include "gamewindow/dialogstackcontroller.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "input/gameactions.h"
#include "world/subjects/death.h"
#include "world/subjects/entering.h"

using velmo::gamewindow::TDialogStackController;

namespace {

/// Games that end while the player looks at something else.
class Endings : public Play {
public:
    static bool hasDialog() { return TDialogStackController::instance->hasOpenDialogs(); }

    void logOut()
    {
        constexpr bool ShowsCharacters = true;
        emit client->client().publishGameAction(
            velmo::input::makeGameAction<velmo::input::TGameActionQuitGame>(ShowsCharacters));
    }

    void loseTheConnection()
    {
        local.server().goDown();
        client->findText("The connection to the world was lost");
        EXPECT_TRUE(local.server().comeBack());
        client->press(Qt::Key_Return);
    }

    void logInSomewhereElse()
    {
        localworld::logOut(world(), aldric());
        aldric().outbox +=
            localworld::message(localworld::EToClient::LoginError).text("Aldric has been logged in elsewhere.");
        client->findText("logged in elsewhere");
        client->press(Qt::Key_Return);
    }

    void die()
    {
        kill(world(), aldric());
        client->findText("That Went Badly");
        client->press(Qt::Key_Escape);
    }
};

}

TEST_F(Endings, CloseWhatTheLastCharacterLookedAt)
{
    using TBar = velmo::gamewindow::TButtonBarController;
    const auto button = [](TBar::EButtons id) { return "controlButton" + QString::number(id); };
    const std::pair<QString, void (Endings::*)()> endings[] = {
        {"storeButton", &Endings::logOut},
        {button(TBar::CYCLOPEDIA_DIALOG), &Endings::loseTheConnection},
        {button(TBar::SOCIAL_DIALOG), &Endings::logInSomewhereElse},
        {button(TBar::PREY_DIALOG), &Endings::die},
    };
    client->signIn();
    for (const auto& [openedWith, end] : endings) {
        SCOPED_TRACE(qPrintable(openedWith));
        client->play("Aldric");
        click(openedWith);
        ASSERT_TRUE(waitFor(hasDialog));
        (this->*end)();
        client->find("characters");
    }
    client->play("Brenna");
    EXPECT_TRUE(waitFor([] { return !hasDialog(); }));
}

TEST_F(Endings, TheQuestionBeforeTheEndIsSeenAlsoWhenTheWindowWasMinimised)
{
    enterWorld();
    client->window->setWindowStates(Qt::WindowMaximized | Qt::WindowMinimized);
    client->client().onExitClientRequested();
    EXPECT_EQ(client->window->windowState(), Qt::WindowMaximized);
    client->click(client->findText("Cancel"));
}
