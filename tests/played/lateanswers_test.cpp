#include "assets/assetservices.h"
#include "container/containerprotocolmessagehandler.h"
#include "eventually.h"
#include "exivaoptions/exivaoptionsstorage.h"
#include "friends/friendsstorage.h"
#include "game/gameactionrouter.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/playerprotocolmessagehandler.h"
#include "gamewindow/depot/stashdialogcontroller.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/exivaoptions/exivaoptionsdialogcontroller.h"
#include "gamewindow/friends/friendsbadgespagecontroller.h"
#include "gamewindow/friends/friendsfriendlistpagecontroller.h"
#include "gamewindow/highscores/highscoresdialogcontroller.h"
#include "gamewindow/inspect/inspectdialogcontrollers.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/outfit/selectoutfitdialogcontroller.h"
#include "gamewindow/questlog/questlogcontroller.h"
#include "gamewindow/tournament/tournamentleaderboardpagecontroller.h"
#include "highscores/highscoresstorage.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "played/playedgame.h"
#include "questlog/questlogstorage.h"

using namespace velmo;
using namespace velmo::gamewindow;
using namespace velmo::input;

namespace {

/// One of the dialogs that open with what the server sends.
struct TAskingDialog {
    std::unique_ptr<TRefreshedDialog> dialog;
    /// The player wants something that the server answers.
    std::function<void()> ask;
    std::function<void()> answer;
};

struct LateAnswers : DialogWindow {
    LateAnswers() { game.enterWorld(); }

    void publish(const std::shared_ptr<IGameAction>& action)
    {
        game.session->getGameActionRouter()->handleGameAction(action);
    }
    std::function<void()> publisherOf(std::shared_ptr<IGameAction> action)
    {
        return [this, action] { publish(action); };
    }

    template <typename TDialog, typename... TArguments>
    std::unique_ptr<TDialog> make(TArguments&&... arguments)
    {
        auto dialog = std::make_unique<TDialog>(std::forward<TArguments>(arguments)...);
        dialog->setGameSession(game.session);
        return dialog;
    }

    TAskingDialog stash()
    {
        const auto& assets = TPlayedGame::assets();
        const auto handler = game.session->getContainerProtocolMessageHandler();
        return {make<TStashDialogController>(nullptr, assets.appearancesManager, assets.traderStorage, options,
                                             view.engine(), window.root()),
                publisherOf(makeGameAction<TGameActionStashRetrieve>(quint16(100), 1u, 0)),
                [=] { emit handler->requestShowOrRefreshStashDialog(); }};
    }

    TAskingDialog outfits()
    {
        const auto handler = game.session->getPlayerProtocolMessageHandler();
        return {make<TSelectOutfitDialogController>(TPlayedGame::assets().appearanceInstanceFactory, options,
                                                    view.engine(), window.root()),
                publisherOf(makeGameAction<TGameActionRequestOutfitsFromServer>()),
                [=] { emit handler->showSelectOutfitDialog(std::make_shared<game::TSelectOutfitDialogData>()); }};
    }

    TAskingDialog inspection()
    {
        const auto handler = game.session->getGameProtocolMessageHandler();
        return {make<TInspectPlayerDialogController>(view.engine(), window.root(), options),
                publisherOf(makeGameAction<TGameActionCreature>(EGameActionType::InspectPlayer, game.PlayerId)),
                [=] { emit handler->requestOpenInspectPlayerDialog({}); }};
    }

    TPlayedGame game{options};
};

}

TEST_F(LateAnswers, OpenNothingThatThePlayerHasClosed)
{
    const std::pair<const char*, TAskingDialog (LateAnswers::*)()> cases[] = {
        {"stash", &LateAnswers::stash},
        {"outfits", &LateAnswers::outfits},
        {"inspection", &LateAnswers::inspection},
    };
    const std::shared_ptr<IGameAction> otherWaysToOpen[] = {
        makeGameAction<TGameActionUse>(std::make_shared<TLocationInventoryGameActionContext>(quint8(3)),
                                       std::make_shared<TObjectApperanceTypeGameActionContext>(100)),
        makeGameAction<TGameActionSendChatMessageToNpc>("trade", "Aldric", 42)};
    for (const auto& [name, make] : cases) {
        SCOPED_TRACE(name);
        const auto& [dialog, ask, answer] = (this->*make)();
        answer();
        EXPECT_TRUE(dialog->isShown()) << "opened by the server";
        ask();
        dialog->close();
        answer();
        EXPECT_FALSE(dialog->isShown());
        answer();
        EXPECT_TRUE(dialog->isShown()) << "opened by the server once more";

        for (const auto& otherWay : otherWaysToOpen) {
            ask();
            dialog->close();
            publish(otherWay);
            answer();
            EXPECT_TRUE(dialog->isShown()) << "the first answer has never come, and something else has opened it";
        }
    }
}

TEST_F(LateAnswers, OpenNothingOnceThePlayerDoesSomethingElse)
{
    const auto looks = outfits(), inspected = inspection();
    const auto eat =
        publisherOf(makeGameAction<TGameActionUse>(std::make_shared<TLocationInventoryGameActionContext>(quint8(3)),
                                                   std::make_shared<TObjectApperanceTypeGameActionContext>(100)));
    TMessageDialogController other(view.engine(), window.root());
    const auto press = [this](Qt::Key key) { return [this, key] { QTest::keyClick(&view, key); }; };
    const auto openOther = [&](bool isUnasked) {
        other.showMessage("Other", "!", createOkMessageDialogButtons(), isUnasked);
        other.close();
    };
    const struct {
        const char* name;
        std::function<void()> act;
        bool opens;
    } cases[] = {
        {"waits", [] {}, true},
        {"walks", press(Qt::Key_Left), true},
        {"is told something", [&] { openOther(true); }, true},
        {"writes", press(Qt::Key_A), false},
        {"presses Escape", press(Qt::Key_Escape), false},
        {"opens another dialog", [&] { openOther(false); }, false},
    };
    for (const TAskingDialog* const asked : {&looks, &inspected}) {
        for (const auto& [name, act, opens] : cases) {
            asked->ask();
            act();
            eat();
            asked->answer();
            EXPECT_EQ(asked->dialog->isShown(), opens) << asked->dialog->metaObject()->className() << ' ' << name;
            asked->dialog->close();
        }
    }

    inspected.ask();
    looks.ask();
    inspected.answer();
    EXPECT_FALSE(inspected.dialog->isShown());
    looks.answer();
    EXPECT_TRUE(looks.dialog->isShown()) << "he waits for the last one";
}

TEST_F(LateAnswers, LeaveTheChosenLookAlone)
{
    const auto [dialog, ask, answer] = outfits();
    ask();
    ask();
    answer();
    const QQuickItem* const shown = visibleContent();
    answer();
    EXPECT_EQ(visibleContent(), shown);
}

TEST_F(LateAnswers, AreNotWaitedForWithoutEnd)
{
    const auto quests = make<TQuestLogController>(view.engine(), window.root());
    quests->showDialog();
    const auto highscores = make<THighscoresDialogController>(game.clock, view.engine(), window.root());
    highscores->handleGameAction(makeGameAction<TGameActionSimple>(EGameActionType::OpenHighscoresDialog));
    const auto friends = make<TFriendsFriendListPageController>(view.engine(), window.root());
    friends->showDialogTab();
    const auto leaderboard = make<TTournamentLeaderboardPageController>(view.engine(), window.root());
    leaderboard->showDialogTab();

    const auto textOf = [](const auto& page) { return page->property("loadingText").toString().toStdString(); };
    const QObject* const pages[] = {quests.get(), highscores.get(), friends.get(), leaderboard.get()};
    for (const QObject* const page : pages)
        EXPECT_EQ(textOf(page), "data_loading_wait");
    for (const QObject* const page : pages) {
        EXPECT_TRUE(eventually([&] { return textOf(page) != "data_loading_wait"; }));
        EXPECT_EQ(textOf(page), "data_not_received");
    }
    game.session->getQuestLogStorage()->setQuestLines({});
    EXPECT_EQ(textOf(quests), "") << "there is nothing, and the list says so itself";
    quests->showDialog();
    EXPECT_EQ(textOf(quests), "data_loading_wait");
}

TEST_F(LateAnswers, AreNotAwaitedInTheNextDialog)
{
    const auto highscores = make<THighscoresDialogController>(game.clock, view.engine(), window.root());
    const auto badges = make<TFriendsBadgesPageController>();
    const auto openHighscores = [&] {
        highscores->handleGameAction(makeGameAction<TGameActionSimple>(EGameActionType::OpenHighscoresDialog));
    };
    const auto tellHighscores = [&] { game.session->getHighscoresStorage()->setPage({.page = 1}); };
    const struct {
        const char* name;
        const QObject* page;
        std::function<void()> open, leave, answer;
    } cases[] = {
        {"highscores", highscores.get(), openHighscores, [&] { highscores->close(); }, tellHighscores},
        {"highscores of another session", highscores.get(), openHighscores,
         [&] { highscores->setGameSession(game.session); }, tellHighscores},
        {"badges", badges.get(), [&] { badges->showDialogTab(); }, [&] { badges->hideDialogTab(); },
         [&] { game.session->getFriendsStorage()->setAccountBadges({}); }},
    };
    for (const auto& [name, page, open, leave, answer] : cases) {
        open();
        leave();
        for (const char* const visit :
             {"after a question without an answer", "with an answer that tells nothing new"}) {
            open();
            EXPECT_EQ(page->property("loadingText"), "data_loading_wait") << name;
            answer();
            EXPECT_EQ(page->property("loadingText"), "") << name << ' ' << visit;
            leave();
        }
    }
}

TEST_F(LateAnswers, LeaveTheNextDraftAlone)
{
    const auto storage = game.session->getExivaOptionsStorage();
    const auto dialog = make<TExivaOptionsDialogController>(view.engine(), window.root());
    dialog->ensureItemCreated();
    dialog->show();
    const auto textOf = [this](const char* name) { return window.find(name)->property("text").toString(); };

    window.find("characterWhitelist")->setProperty("text", "Tilda");
    dialog->setProperty("allowVIPs", true);
    QMetaObject::invokeMethod(visibleContent(), "apply");
    window.find("characterWhitelist")->setProperty("text", "Tilda\nOrla");
    dialog->setProperty("allowParty", false);

    storage->addToCharacterWhitelist({"Tilda"});
    storage->addToGuildWhitelist({"Watch"});
    storage->setAllowedGroups({.vips = true});
    EXPECT_EQ(textOf("characterWhitelist"), "Tilda\nOrla");
    EXPECT_EQ(textOf("guildWhitelist"), "Watch\n") << "untouched by the player";
    EXPECT_EQ(dialog->property("allowParty"), false);
    EXPECT_EQ(dialog->property("allowVIPs"), true);
}
