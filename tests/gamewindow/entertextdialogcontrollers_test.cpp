#include "dialogwindow.h"
#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/login/surveyinvitationdialogcontroller.h"
#include "input/gameactions.h"

using namespace velmo::gamewindow;

namespace {

class EnterTextDialogs : public DialogWindow {
protected:
    void note(const TGenericEnterTextDialogController& dialog)
    {
        using TDialog = TGenericEnterTextDialogController;
        QObject::connect(&dialog, &TDialog::dialogClosed, [this] { log.push_back("closed"); });
        QObject::connect(&dialog, &TDialog::abort, [this] { log.push_back("abort"); });
        QObject::connect(&dialog, &TDialog::textEntered,
                         [this](const QString& text) { log.push_back("\"" + text.toStdString() + "\""); });
    }

    TNames log;
};

}

TEST_F(EnterTextDialogs, CloseAndThenTellTheAnswer)
{
    TGenericEnterTextDialogController dialog("Rename", "Enter a name.", 5, view.engine(), window.root());
    note(dialog);
    const auto answer = [&](const char* typed, Qt::Key key) {
        log.clear();
        dialog.showDialog();
        window.type(typed);
        window.press(key);
        return log;
    };
    EXPECT_EQ(answer("Healers", Qt::Key_Return), TNames({"closed", "\"Heale\""}));
    EXPECT_EQ(answer("", Qt::Key_Return), TNames({"closed", "abort"}));
    EXPECT_EQ(answer("x", Qt::Key_Escape), TNames({"closed", "abort"}));
    dialog.acceptEmptyText = true;
    EXPECT_EQ(answer("", Qt::Key_Return), TNames({"closed", "\"\""}));
    dialog.intOnly = true;
    dialog.maxInputLength = 20;
    EXPECT_EQ(answer("1.5k,234567890", Qt::Key_Return), TNames({"closed", "\"152345678\""}));
    dialog.intOnly = false;

    log.clear();
    dialog.showDialog("7");
    EXPECT_EQ(focusedText(), "7");
    window.type("85");
    EXPECT_EQ(focusedText(), "85") << "typing replaces it";
    dialog.onControllerFinished();
    EXPECT_TRUE(log.empty());
    EXPECT_TRUE(hasFieldBelowKeyboard());
}

TEST_F(EnterTextDialogs, OfferANewEMailCode)
{
    TTwoFactorEMailCodeEnterTextDialogController dialog(view.engine(), window.root(), nullptr, "Login",
                                                        "Enter the code.", "Send New Code");
    note(dialog);
    QObject::connect(&dialog, &TTwoFactorEMailCodeEnterTextDialogController::buttonClicked, [&] {
        log.push_back("new code");
        dialog.setButtonVisible(false);
        dialog.setAdditionalInfo("It is on its way.");
        dialog.setAdditionalInfoTextVisible(true);
    });
    dialog.setButtonVisible(true);
    dialog.showDialog();
    window.type("246 810 12");
    EXPECT_EQ(focusedText(), "246810");
    window.press(Qt::Key_Tab);
    EXPECT_EQ(focusedText(), "Send New Code");
    window.press(Qt::Key_Space);
    EXPECT_TRUE(dialog.isShown());
    EXPECT_EQ(visibleContent()->property("additionalInfo"), "It is on its way.");
    EXPECT_TRUE(view.activeFocusItem()->isVisible());
    window.press(Qt::Key_Escape);
    EXPECT_EQ(log, TNames({"new code", "closed", "abort"}));
}

TEST_F(EnterTextDialogs, InviteToEachSurveyOnce)
{
    TSurveyInvitationDialogController dialog(options, view.engine(), window.root());
    std::shared_ptr<velmo::input::IGameAction> published;
    QObject::connect(&dialog, &TSurveyInvitationDialogController::publishGameAction,
                     [&](const auto& action) { published = action; });
    QObject::connect(&dialog, &TSurveyInvitationDialogController::dialogClosed,
                     [this] { log.push_back("closed " + std::to_string(options->surveyInvitationOptions().state)); });
    QObject::connect(&dialog, &TSurveyInvitationDialogController::abort, [this] { log.push_back("abort"); });
    const auto invite = [&](int survey) {
        return dialog.showSurveyInvitation(survey, "Tell us what you think.", "token", 1800000000);
    };

    EXPECT_TRUE(invite(5));
    EXPECT_EQ(dialog.getDateString(), "January 15, 2027");
    EXPECT_TRUE(dialog.getShowAskLater());
    window.press(Qt::Key_Escape);
    EXPECT_EQ(log, TNames({"closed 1", "closed 1"})) << "later";
    EXPECT_TRUE(invite(5));
    EXPECT_FALSE(dialog.getShowAskLater());
    log.clear();
    window.press(Qt::Key_Escape);
    EXPECT_EQ(log, TNames({"closed 1", "closed 2", "abort"})) << "no";
    EXPECT_FALSE(invite(5));

    log.clear();
    EXPECT_TRUE(invite(6));
    window.press(Qt::Key_Return);
    EXPECT_EQ(log, TNames({"closed 1", "closed 2"}));
    const auto open = std::dynamic_pointer_cast<velmo::input::TGameActionOpenSurveyUrl>(published);
    ASSERT_TRUE(open);
    EXPECT_EQ(open->surveyId, 6);
    EXPECT_EQ(open->token, "token");
}

TEST_F(EnterTextDialogs, SurviveReceiversThatThrowAndCanBeClosedByTheirDocuments)
{
    const auto fail = [] { throw std::runtime_error("thrown by the test"); };
    TSurveyInvitationDialogController dialog(options, view.engine(), window.root());
    QObject::connect(&dialog, &TSurveyInvitationDialogController::abort, fail);
    dialog.showSurveyInvitation(5, "Tell us.", "token", 0);
    EXPECT_NO_THROW(dialog.onNoClicked());

    QObject::connect(&dialog, &TSurveyInvitationDialogController::dialogClosed, fail);
    dialog.showSurveyInvitation(6, "Tell us.", "token", 0);
    EXPECT_TRUE(QMetaObject::invokeMethod(&dialog, "close"));
    EXPECT_FALSE(dialog.isShown());

    TSurveyInvitationDialogController answered(options, view.engine(), window.root());
    QSignalSpy aborted(&answered, &TSurveyInvitationDialogController::abort);
    QObject::connect(&answered, &TSurveyInvitationDialogController::dialogClosed, fail);
    answered.showSurveyInvitation(7, "Tell us.", "token", 0);
    answered.onNoClicked();
    EXPECT_EQ(aborted.count(), 1);
}
