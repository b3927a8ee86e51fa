#include "game/igamesession.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/prey/preyhuntingtaskspagecontroller.h"
#include "gamewindow/prey/preypreypagecontroller.h"
#include "played/playedgame.h"
#include "prey/preyhandlers.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/prey.pb.h"

#include <gmock/gmock.h>

using namespace velmo::gamewindow;
using namespace velmo::prey;
using velmo::protobuf::protocol::GameserverMessageShowMessageDialog;

namespace {

class Preys : public DialogWindow {
protected:
    Preys()
    {
        page.setGameSession(game.session);
        storage->setPreyWildcardAmount(50);
        offer();
        page.showDialogTab();
        QObject::connect(&page, &TPreyPreyPageController::publishGameAction, [this] { ++requests; });
    }

    void offer() { storage->setSelection(0, {{"Rat", nullptr}, {"Wolf", nullptr}}); }
    void chase() { storage->setActive(0, {EPreyBonusType::BonusXp, 10, 1}, {"Rat", nullptr}); }
    TPreyRenderInfo& card() { return *qobject_cast<TPreyRenderInfo*>(page.getPreyList().front()); }
    bool isResting() { return card().property("awaitsList").toBool(); }
    void askForList()
    {
        card().listRerollClicked();
        window.press(Qt::Key_Return);
    }

    TPlayedGame game{options};
    std::shared_ptr<TPreyStorage> storage = game.session->getPreyStorage();
    TPreyPreyPageController page{options, view.engine(), window.root()};
    int requests = 0;
};

}

TEST_F(Preys, RestUntilTheNewListIsThere)
{
    EXPECT_FALSE(isResting());
    askForList();
    EXPECT_EQ(requests, 1);
    EXPECT_TRUE(isResting());
    storage->setTimeLeft(0, 3);
    storage->setInactive(1);
    EXPECT_TRUE(isResting());
    offer();
    EXPECT_FALSE(isResting()) << "also with the same creatures";

    askForList();
    page.hideDialogTab();
    page.showDialogTab();
    EXPECT_FALSE(isResting()) << "the answer may never come";
}

TEST_F(Preys, AndTasksTakeAFreeListOnlyOnce)
{
    using enum EHuntingTaskSlotState;
    const auto tasks = game.session->getPreyHuntingTaskStorage();
    TPreyHuntingTasksPageController taskPage(view.engine(), window.root());
    taskPage.setGameSession(game.session);
    taskPage.showDialogTab();
    struct TKind {
        IDialogTabPage& page;
        const char* cards;
        const char* askForList;
        const char* isFree;
        std::function<void()> tellOtherNews, sendList;
    };
    const TKind kinds[] = {
        {page, "preyList", "listRerollClicked", "hasFreeListReroll", [this] { chase(); }, [this] { offer(); }},
        {taskPage, "slots", "rerollRaces", "freeListRerollAvailable",
         [&] {
             tasks->setTask(0, {.state = SelectionAll});
             tasks->markPreySelectedRaces({});
         },
         [&] { tasks->setTask(0, {.state = SelectionGrid}); }},
    };
    GameserverMessageShowMessageDialog refusal;
    refusal.set_message_type(21);

    for (const TKind& kind : kinds) {
        SCOPED_TRACE(kind.cards);
        kind.sendList();
        const auto card = [&] { return kind.page.property(kind.cards).value<QList<QObject*>>().front(); };
        const auto isResting = [&] { return card()->property("awaitsList").toBool(); };
        const auto answerQuestion = [&](Qt::Key answer) {
            QMetaObject::invokeMethod(card(), kind.askForList);
            const bool isFree = visibleContent()->property("message") == qtTrId("prey_confirm_list_reroll_free");
            EXPECT_EQ(card()->property(kind.isFree), isFree) << "the button says the same";
            window.press(answer);
            return isFree;
        };
        EXPECT_TRUE(answerQuestion(Qt::Key_Return));
        kind.tellOtherNews();
        EXPECT_TRUE(isResting());
        kind.sendList();
        EXPECT_FALSE(isResting());

        EXPECT_TRUE(answerQuestion(Qt::Key_Return)) << "the server says when it isn't";
        kind.page.hideDialogTab();
        kind.page.showDialogTab();
        EXPECT_FALSE(isResting()) << "the answer may never come";
        EXPECT_FALSE(answerQuestion(Qt::Key_Escape)) << "but it may also be under way";

        game.session->getPreyProtocolMessageHandler()->handleShowMessageDialogMessage(refusal);
        EXPECT_TRUE(answerQuestion(Qt::Key_Return));
        EXPECT_TRUE(isResting());
        game.session->getPreyProtocolMessageHandler()->handleShowMessageDialogMessage(refusal);
        EXPECT_FALSE(isResting());
    }
}

TEST_F(Preys, CostWhatThePlayerHasReadOrNothing)
{
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"price", [this] { storage->setBonusRerollPrice(storage->getBonusRerollPrice() + 1); }},
        {"state", [this] { storage->setInactive(0); }},
    };
    for (const auto& [name, change] : changes) {
        chase();
        card().rerollPreyBonusClicked();
        change();
        window.press(Qt::Key_Return);
        EXPECT_EQ(requests, 0) << name;
    }
    chase();
    card().rerollPreyBonusClicked();
    storage->setPreyWildcardAmount(49);
    window.press(Qt::Key_Return);
    EXPECT_EQ(requests, 1) << "what he has left is no part of the deal";
}

TEST_F(Preys, LeaveATaskThatHasChangedUnderTheQuestion)
{
    using enum EHuntingTaskSlotState;
    const auto tasks = game.session->getPreyHuntingTaskStorage();
    TPreyHuntingTasksPageController taskPage(view.engine(), window.root());
    taskPage.setGameSession(game.session);
    taskPage.showDialogTab();
    int sent = 0;
    QObject::connect(game.session->getPreyProtocolMessageHandler().get(),
                     &TPreyProtocolMessageHandler::sendPreyHuntingTaskAction, [&] { ++sent; });
    auto& task = *qobject_cast<TSinglePreyHuntingTaskController*>(taskPage.getTasks().front());
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"price", [&] { tasks->setPrices({.cancelHuntingTask = 300}); }},
        {"state", [&] { tasks->setTask(0, {.state = Finished}); }},
    };
    for (const auto& [name, change] : changes) {
        tasks->setTask(0, {.state = Running});
        task.cancelHuntingTask();
        change();
        window.press(Qt::Key_Return);
        EXPECT_EQ(sent, 0) << name;
    }
    tasks->setTask(0, {.state = Running});
    task.cancelHuntingTask();
    window.press(Qt::Key_Return);
    EXPECT_EQ(sent, 1);
}
