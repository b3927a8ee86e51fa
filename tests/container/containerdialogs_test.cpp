#include "container/containerprotocolmessagehandler.h"
#include "gamewindow/container/confirmmoveobjecttostashdialogcontroller.h"
#include "gamewindow/container/selectobjectamountdialogcontroller.h"
#include "gamewindow/dialogwindow.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/stackmoves.h"
#include "testsession.h"

using namespace velmo;
using namespace velmo::gamewindow;
using namespace velmo::input;

namespace {

std::shared_ptr<TGameActionMoveObject> moveOf(quint8 count, int toSlot = 2)
{
    return std::make_shared<TGameActionMoveObject>(std::make_shared<TLocationInventoryGameActionContext>(1),
                                                   std::make_shared<TObjectApperanceTypeGameActionContext>(0), count,
                                                   std::make_shared<TLocationInventoryGameActionContext>(toSlot));
}

class ContainerDialogs : public DialogWindow {
protected:
    ContainerDialogs()
    {
        const auto keep = [this](const std::shared_ptr<IGameAction>& action) { published.push_back(action); };
        QObject::connect(&amount, &TSelectObjectAmountDialogController::publishGameAction, keep);
        QObject::connect(&confirmation, &TConfirmMoveObjectToStashDialogController::publishGameAction, keep);
    }

    void askToRetrieve(quint32 count)
    {
        retrieve = std::make_shared<TGameActionStashRetrieve>(quint16(0), count);
        amount.handleGameAction(makeGameAction<TGameActionStashOpenRetrieveDialog>(retrieve));
    }

    std::vector<std::shared_ptr<IGameAction>> published;
    std::shared_ptr<TGameActionStashRetrieve> retrieve;
    TSelectObjectAmountDialogController amount{view.engine(), window.root()};
    TConfirmMoveObjectToStashDialogController confirmation{options, view.engine(), window.root()};
};

}

TEST(StackMoves, AskForTheAmountUnlessAKeyOrTheOptionTellsIt)
{
    constexpr int Asks = -1;
    struct {
        quint8 count;
        int toSlot;
        Qt::KeyboardModifier key;
        bool movesAll;
        int moved;
    } cases[] = {
        {25, 2, Qt::NoModifier, false, Asks},    {25, 2, Qt::NoModifier, true, 25},
        {25, 2, Qt::ControlModifier, false, 25}, {25, 2, Qt::ControlModifier, true, Asks},
        {25, 2, Qt::ShiftModifier, false, 1},    {1, 2, Qt::NoModifier, false, 1},
        {25, 1, Qt::NoModifier, false, 25},      {0, 2, Qt::NoModifier, false, 0},
    };
    for (const auto& c : cases) {
        const auto move = moveOf(c.count, c.toSlot);
        const bool isMove = chooseMoveOrSplitStackAction(move, c.key, c.movesAll) == move;
        EXPECT_EQ(isMove ? move->count : Asks, c.moved) << &c - cases;
    }
}

TEST_F(ContainerDialogs, ASecondQuestionForAnAmountReplacesTheFirst)
{
    amount.handleGameAction(makeGameAction<TGameActionShowSplitStackDialog>(moveOf(25)));
    askToRetrieve(70000);
    EXPECT_EQ(visibleContent()->property("caption"), qtTrId("selectamount_retrieve_caption"));
    window.type("300");
    window.press(Qt::Key_Up);
    window.press(Qt::Key_Return);
    ASSERT_EQ(published.size(), 1u);
    EXPECT_EQ(published[0], retrieve);
    EXPECT_EQ(retrieve->count, 301u);
    EXPECT_FALSE(amount.isShown());
}

TEST_F(ContainerDialogs, NoAmountIsAskedForNoneOrOneAndCancelSendsNothing)
{
    askToRetrieve(0);
    askToRetrieve(1);
    EXPECT_FALSE(amount.isShown());
    askToRetrieve(2);
    window.press(Qt::Key_Escape);
    amount.okButtonClicked();
    EXPECT_EQ(published.size(), 1u);
}

TEST_F(ContainerDialogs, LeavingTheStashEndsOnlyItsOwnQuestions)
{
    const auto session = std::make_shared<TTestSession>();
    session->containerProtocolMessageHandler = std::make_shared<container::TContainerProtocolMessageHandler>(
        nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, nullptr);
    amount.setGameSession(session);

    amount.handleGameAction(makeGameAction<TGameActionShowSplitStackDialog>(moveOf(25)));
    emit session->containerProtocolMessageHandler->requestCloseStashDialog();
    EXPECT_TRUE(amount.isShown());
    askToRetrieve(5);
    emit session->containerProtocolMessageHandler->requestCloseStashDialog();
    EXPECT_FALSE(amount.isShown());
}

TEST_F(ContainerDialogs, StowingIsAskedAboutUntilTheBoxIsTicked)
{
    const auto asksAgain = [this] { return options->getBoolOption(config::StashAskBeforeStowContainerContent); };
    const auto move = moveOf(1);
    const auto question = makeGameAction<TGameActionShowConfirmMoveObjectToStashDialog>(move);
    confirmation.handleGameAction(question);
    window.press(Qt::Key_Escape);
    EXPECT_FALSE(move->confirmed);

    confirmation.handleGameAction(question);
    window.press(Qt::Key_Return);
    EXPECT_TRUE(move->confirmed);
    EXPECT_TRUE(asksAgain());

    deleteReleasedItems();
    confirmation.handleGameAction(question);
    window.find("neverAgain")->setProperty("checked", true);
    window.press(Qt::Key_Return);
    EXPECT_FALSE(asksAgain());
    EXPECT_EQ(published.size(), 2u);
}
