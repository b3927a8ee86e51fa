#include "friends/friendsprotocolmessagehandler.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/friends/friendsaccountsearchpagecontroller.h"
#include "gamewindow/friends/friendsfriendlistpagecontroller.h"
#include "gamewindow/highscores/highscoresdialogcontroller.h"
#include "highscores/highscoresstorage.h"
#include "input/gameactions.h"
#include "played/playedgame.h"

using namespace velmo;
using namespace velmo::gamewindow;

namespace {

struct People : DialogWindow {
    People() { game.enterWorld(); }

    TPlayedGame game{options};
};

}

TEST_F(People, AreLoadedUntilTheServerAnswers)
{
    TFriendsFriendListPageController page(view.engine(), window.root());
    page.setGameSession(game.session);
    const auto isLoading = [&] { return page.property("isLoading").toBool(); };
    EXPECT_FALSE(isLoading());
    for (const bool isRefused : {false, true}) {
        page.showDialogTab();
        EXPECT_TRUE(isLoading());
        if (isRefused)
            emit game.session->getFriendsProtocolMessageHandler()->errorReceived();
        else
            game.session->getFriendsStorage()->friendList->setFriends({});
        EXPECT_FALSE(isLoading());
        page.hideDialogTab();
    }
}

TEST_F(People, AreInvitedOnceUntilTheServerAnswers)
{
    TFriendsAccountSearchPageController page(options, view.engine(), window.root());
    page.setGameSession(game.session);
    const auto search = game.session->getFriendsStorage()->accountSearch;
    const auto is = [&](const char* flag) { return page.property(flag).toBool(); };
    page.onClickedSearchForCharacter("Edda");
    EXPECT_TRUE(is("showLoadingComponent"));
    search->setResult({.accountID = 5});
    EXPECT_FALSE(is("showLoadingComponent") || is("showEmptyTab") || is("disableButtonsAfterClick"));
    page.onClickedInviteAsFriend();
    EXPECT_TRUE(is("disableButtonsAfterClick"));
    emit game.session->getFriendsProtocolMessageHandler()->errorReceived();
    EXPECT_FALSE(is("disableButtonsAfterClick"));
}

TEST_F(People, AreRankedOnceTheServerHasData)
{
    THighscoresDialogController dialog(game.clock, view.engine(), window.root());
    dialog.setGameSession(game.session);
    dialog.handleGameAction(
        input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::OpenHighscoresDialog));
    const auto storage = game.session->getHighscoresStorage();
    const auto is = [&](const char* flag) { return dialog.property(flag).toBool(); };
    EXPECT_TRUE(is("showLoadingComponent"));
    storage->setError(2);
    EXPECT_TRUE(is("showLoadingComponent") && is("dataAvailable"));
    storage->setError(highscores::THighscoresStorage::NoData);
    EXPECT_FALSE(is("showLoadingComponent") || is("dataAvailable"));
    storage->setPage({.page = 1, .totalPages = 3});
    EXPECT_TRUE(is("dataAvailable"));
    dialog.showPage(2);
    EXPECT_TRUE(is("showLoadingComponent"));
    EXPECT_EQ(dialog.selectedPage(), 1) << "until the page has come";
}
