#include "gamewindow/dialogwindow.h"
#include "gamewindow/reporting/bugreportdialogcontroller.h"
#include "gamewindow/reporting/reportviolationcontroller.h"
#include "input/gameactions.h"
#include "played/chatmessages.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"

using namespace velmo::input;
using localworld::EFromClient;
using localworld::TByteWriter;
using testing::ElementsAre;
using testing::IsEmpty;
using velmo::chat::EChatmessageMode;

namespace {

class Reports : public DialogWindow {
protected:
    Reports() { game.enterWorld(); }

    template <typename TController>
    void listenTo(TController& controller)
    {
        QObject::connect(&controller, &TController::publishGameAction, &controller,
                         [this](const auto& action) { published.push_back(action->getType()); });
    }

    TPlayedGame game{options};
    std::vector<int> published;
};

class ViolationReport : public Reports {
protected:
    ViolationReport()
    {
        dialog.setGameSession(game.session);
        listenTo(dialog);
    }

    static auto nameReport()
    {
        return makeGameAction<TGameActionReportCharacter>(EGameActionType::ReportName, "Quill");
    }
    static auto statementReport()
    {
        return makeGameAction<TGameActionReportStatement>("Quill", 77, "Give me your password");
    }

    void reportName()
    {
        dialog.handleGameAction(nameReport());
        dialog.selectReportReason(0);
        dialog.submitReport("", "");
    }

    bool opens()
    {
        dialog.handleGameAction(statementReport());
        return dialog.isShown();
    }

    void confirm() { game.serverSends(chatmessages::message(EChatmessageMode::ReportConfirmation, "Thank you.")); }

    velmo::gamewindow::TReportViolationController dialog{game.clock, view.engine(), window.root()};
};

class BugReport : public Reports {
protected:
    BugReport()
    {
        dialog.setGameSession(game.session);
        dialog.onCanReportBugsSettingReceived(true);
        listenTo(dialog);
    }

    static auto anyBug() { return makeGameAction<TGameActionSimple>(EGameActionType::ReportBug); }

    velmo::gamewindow::TBugReportDialogController dialog{view.engine(), window.root()};
};

}

TEST_F(ViolationReport, EachKindSendsWhatBelongsToIt)
{
    const auto report = [](int kind, int reason, const QByteArray& name) {
        return TByteWriter().u8(EFromClient::RuleViolationReport).u8(kind).u8(reason).string(name).string("comment");
    };
    const struct {
        std::shared_ptr<IGameAction> action;
        const char* type;
        int reasons, chosen;
        QByteArray sent;
    } cases[] = {
        {statementReport(), "statement", 27, 22, report(1, 18, "Quill").string("english").u32(77)},
        {makeGameAction<TGameActionReportHireling>("Bert", 5u), "hireling", 11, 9,
         report(3, 3, "Bert").string("english").u32(5)},
        {nameReport(), "name", 11, 10, report(0, 4, "Quill").string("english")},
        {makeGameAction<TGameActionReportCharacter>(EGameActionType::ReportBot, "Quill"), "bot", 1, 0,
         report(2, 13, "Quill")},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.type);
        dialog.handleGameAction(c.action);
        EXPECT_EQ(dialog.getDialogType(), c.type);
        EXPECT_EQ(dialog.getRuleViolationReasons().size(), c.reasons);
        for (const int index : {c.chosen, -1, c.reasons})
            dialog.selectReportReason(index);
        dialog.submitReport("comment", "english");
        EXPECT_FALSE(dialog.isShown());
        EXPECT_THAT(game.takeSent(), ElementsAre(c.sent));
        confirm();
    }
}

TEST_F(ViolationReport, NeedsAReasonOfItsOwn)
{
    dialog.handleGameAction(nullptr);
    ASSERT_TRUE(opens());
    dialog.selectReportReason(3);
    dialog.handleGameAction(nameReport());
    window.press(Qt::Key_Return);
    EXPECT_EQ(visibleContent()->property("step"), 1);

    dialog.submitReport("", "");
    EXPECT_TRUE(dialog.isShown());
    EXPECT_THAT(game.takeSent(), IsEmpty());
}

TEST_F(ViolationReport, TheNextWaitsForTheConfirmationOrTenMinutes)
{
    reportName();
    game.serverSends(chatmessages::message(EChatmessageMode::Event, "Something else."));
    EXPECT_FALSE(opens());
    EXPECT_THAT(published, ElementsAre(EGameActionType::AddServerLogMessage, EGameActionType::AddBeneathMiddleMessage));
    confirm();
    EXPECT_TRUE(opens());

    reportName();
    dialog.setGameSession(nullptr);
    game.clock->milliseconds += 599'000;
    EXPECT_FALSE(opens());
    game.clock->milliseconds += 1'000;
    EXPECT_TRUE(opens());
}

TEST_F(ViolationReport, IsMadeByKeyboardAndKeepsItsTextsOnTheWayBack)
{
    ASSERT_TRUE(opens());
    window.press(Qt::Key_End);
    window.press(Qt::Key_Return);
    window.type(QByteArray(305, 'a'));
    window.press(Qt::Key_Tab);
    window.type("twice");
    window.press(Qt::Key_Tab);
    window.press(Qt::Key_Space);
    ASSERT_EQ(visibleContent()->property("step"), 1);
    window.press(Qt::Key_Return);
    for (int i = 0; i < 3; ++i)
        window.press(Qt::Key_Tab);
    window.press(Qt::Key_Return);
    EXPECT_THAT(game.takeSent(), IsEmpty());
    window.press(Qt::Key_Return);
    auto report = TByteWriter().u8(EFromClient::RuleViolationReport).u8(1).u8(20);
    report.string("Quill").string("twice").string(QByteArray(300, 'a')).u32(77);
    EXPECT_THAT(game.takeSent(), ElementsAre(report));
}

TEST_F(BugReport, CarriesWhatItsClassificationNeeds)
{
    const auto report = [](int category) {
        return TByteWriter().u8(EFromClient::BugReport).u8(category).string("broken");
    };
    const auto place = makeGameAction<TGameActionReportMapBug>(velmo::worldmap::TWorldMapCoordinate(32003, 31999, 6));
    const auto typo = makeGameAction<TGameActionReportTypo>("Hilde", "Helo");
    const struct {
        std::shared_ptr<IGameAction> action;
        int preselected, chosen;
        QByteArray sent;
    } cases[] = {
        {place, 0, 0, report(0).position(32003, 31999, 6)},
        {anyBug(), 3, 0, report(0).position(32000, 32000, 7)},
        {typo, 1, 1, report(1).string("Hilde").string("Helo")},
        {anyBug(), 3, 1, report(1).string("").string("")},
        {place, 0, 2, report(2)},
        {typo, 1, 7, report(3)},
    };
    for (const auto& c : cases) {
        dialog.handleGameAction(c.action);
        EXPECT_EQ(dialog.getPreselectedClassificationIndex(), c.preselected);
        dialog.requestSendBugReport(c.chosen, "broken");
        EXPECT_FALSE(dialog.isShown());
        EXPECT_THAT(game.takeSent(), ElementsAre(c.sent));
    }
}

TEST_F(BugReport, IsMadeByKeyboardAndNeedsAText)
{
    dialog.handleGameAction(nullptr);
    dialog.handleGameAction(anyBug());
    window.press(Qt::Key_Backtab);
    window.press(Qt::Key_Up);
    window.press(Qt::Key_Return);
    ASSERT_TRUE(dialog.isShown());

    window.press(Qt::Key_Tab);
    window.type("slow");
    window.press(Qt::Key_Tab);
    window.press(Qt::Key_Return);
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::BugReport).u8(2).string("slow")));
}

TEST_F(BugReport, IsRefusedInANewSessionUntilTheServerAllowsIt)
{
    dialog.handleGameAction(anyBug());
    dialog.setGameSession(game.session);
    dialog.handleGameAction(anyBug());
    EXPECT_FALSE(dialog.isShown());
    EXPECT_THAT(published, ElementsAre(EGameActionType::SetStatusLine));
}
