#include "dialogwindow.h"
#include "gamewindow/smalldialogs/deathdialogcontroller.h"
#include "gamewindow/smalldialogs/linkcopywarningdialogcontroller.h"
#include "input/cuttextgameaction.h"

using namespace velmo;
using namespace velmo::gamewindow;
using namespace velmo::input;

namespace {

/// Notes what a dialog tells, in its order.
template <typename TDialog>
void note(TNames& log, const TDialog& dialog)
{
    QObject::connect(&dialog, &TDialog::buttonClicked,
                     [&log](int identifier) { log.push_back(std::to_string(identifier)); });
    QObject::connect(&dialog, &TDialog::acceptClicked, [&log] { log.push_back("accept"); });
    QObject::connect(&dialog, &TDialog::discardClicked, [&log] { log.push_back("discard"); });
    QObject::connect(&dialog, &TDialog::dialogClosed, [&log] { log.push_back("closed"); });
}

class MessageDialogs : public DialogWindow {
protected:
    TNames pressIn(const TMessageDialogButtons& buttons, Qt::Key key, Qt::KeyboardModifiers modifiers = {})
    {
        log.clear();
        dialog.showMessage("Warning", "Really?", buttons);
        window.press(key, modifiers);
        return log;
    }

    TNames log;
    TMessageDialogController dialog{view.engine(), window.root()};
};

}

TEST_F(MessageDialogs, PressButtonsByKey)
{
    note(log, dialog);
    EXPECT_EQ(pressIn(createYesNoMessageDialogButtons(), Qt::Key_Return), TNames({"2", "accept"}));
    EXPECT_TRUE(dialog.isShown());
    dialog.setCloseOnButtonClick(true);
    EXPECT_EQ(pressIn(createYesNoMessageDialogButtons(), Qt::Key_Escape), TNames({"3", "discard", "closed"}));
    EXPECT_FALSE(dialog.isShown());
    EXPECT_EQ(pressIn(createOkCancelMessageDialogButtons(), Qt::Key_Enter), TNames({"0", "accept", "closed"}));
    EXPECT_EQ(pressIn(createOkCancelMessageDialogButtons(), Qt::Key_Escape), TNames({"1", "discard", "closed"}));
    EXPECT_EQ(pressIn(createOkMessageDialogButtons(), Qt::Key_Escape), TNames({"0", "accept", "closed"}));
    EXPECT_EQ(pressIn(createCancelMessageDialogButtons(), Qt::Key_Return), TNames({"1", "discard", "closed"}));
    EXPECT_EQ(pressIn(createCancelMessageDialogButtons(), Qt::Key_Escape), TNames({"1", "discard", "closed"}));
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Escape})
        EXPECT_EQ(pressIn(createOkMessageDialogButtons(), key, Qt::ControlModifier), TNames()) << key;
    EXPECT_EQ(pressIn(createOkMessageDialogButtons(), Qt::Key_A), TNames());
}

TEST_F(MessageDialogs, AreReadBeforeTheyAreAnswered)
{
    std::optional<TLongDoubleClick> quickly(std::in_place);
    TMessageDialogController above(view.engine(), window.root());
    above.closeOnButtonClick = true;
    note(log, dialog);
    const auto pressAll = [&] {
        for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Enter, Qt::Key_Space})
            QTest::keyClick(&view, key);
        return std::exchange(log, {});
    };
    dialog.showMessage("Donation", "Really?", createYesNoMessageDialogButtons());
    EXPECT_EQ(pressAll(), TNames());
    above.showMessage("Balance", "Enough.", createOkMessageDialogButtons());
    QTest::keyClick(&view, Qt::Key_Escape);
    EXPECT_EQ(pressAll(), TNames()) << "it has come up again";

    quickly.reset();
    dialog.showMessage("Donation", "Really?", createYesNoMessageDialogButtons());
    window.press(Qt::Key_Return);
    EXPECT_EQ(log, TNames({"2", "accept"})) << "after a pause";
}

TEST_F(MessageDialogs, GiveTheKeyboardToTheButtonOfReturnWhateverItsKind)
{
    note(log, dialog);
    const TMessageDialogButtons buttons = {{ButtonOk, "Exit", QKeySequence(Qt::Key_E)},
                                           {ButtonCustom, "Log Out", TMessageDialogButton::ReturnKeys},
                                           {ButtonCancel, "Cancel", TMessageDialogButton::EscapeKey}};
    EXPECT_EQ(pressIn(buttons, Qt::Key_Return), TNames({"4"}));
    EXPECT_EQ(focusedText(), "Log Out");
}

TEST_F(MessageDialogs, ShowTheNextMessageInTheSameItem)
{
    dialog.setCloseOnButtonClick(true);
    dialog.showMessage("First", "1", createYesNoMessageDialogButtons());
    const QQuickItem* content = visibleContent();
    QObject::connect(&dialog, &TMessageDialogController::acceptClicked, [&] {
        if (content->property("caption") == "First")
            dialog.showMessage("Second", "2", createOkMessageDialogButtons());
    });
    window.press(Qt::Key_Return);
    ASSERT_EQ(visibleContent(), content);
    EXPECT_EQ(content->property("message"), "2");
    deleteReleasedItems();
    EXPECT_EQ(focusedText(), "Ok");
    window.press(Qt::Key_Return);
    EXPECT_FALSE(dialog.isShown());
}

TEST_F(MessageDialogs, ShowTheWarningSignOnlyForWarnings)
{
    dialog.showWarning("Careful!", createOkMessageDialogButtons());
    EXPECT_NE(visibleContent()->property("sign").toUrl(), QUrl());
    dialog.showMessage("News", "All is well.", createOkMessageDialogButtons());
    EXPECT_EQ(visibleContent()->property("sign").toUrl(), QUrl());
}

TEST_F(MessageDialogs, FitIntoTheWindow)
{
    dialog.showMessage("Long", QString("Line\n").repeated(200), createOkMessageDialogButtons());
    EXPECT_EQ(focusedText(), "Ok");
    const QQuickItem* button = view.activeFocusItem();
    EXPECT_LT(button->mapToScene({0, button->height()}).y(), view.height());
    window.press(Qt::Key_Backtab, Qt::ShiftModifier);
    EXPECT_NE(focusedText(), "Ok") << "the text can be scrolled by keys";
}

TEST_F(MessageDialogs, SurviveExceptionsOfTheirReceivers)
{
    int count = 0;
    QObject::connect(&dialog, &TMessageDialogController::acceptClicked, [&] {
        ++count;
        throw std::runtime_error("thrown by the test");
    });
    pressIn(createOkMessageDialogButtons(), Qt::Key_Return);
    window.press(Qt::Key_Return);
    EXPECT_EQ(count, 2);
}

TEST_F(MessageDialogs, WarnBeforeALinkIsCopied)
{
    TLinkCopyWarningDialogController warning(view.engine(), window.root());
    std::vector<std::shared_ptr<IGameAction>> actions;
    QObject::connect(&warning, &TLinkCopyWarningDialogController::publishGameAction,
                     [&](const auto& action) { actions.push_back(action); });
    int putBack = 0;
    const auto request =
        std::make_shared<TGameActionRequestConformationForCuttingText>("www.a.b", [&putBack] { ++putBack; });

    warning.handleGameAction(request);
    window.press(Qt::Key_Escape);
    EXPECT_TRUE(actions.empty());
    EXPECT_FALSE(stack().hasOpenDialogs());
    EXPECT_EQ(putBack, 1);

    warning.handleGameAction(request);
    window.press(Qt::Key_Return);
    ASSERT_EQ(actions.size(), 1u);
    EXPECT_EQ(std::dynamic_pointer_cast<TGameActionCopyTrustedTextToClipboard>(actions[0])->text, "www.a.b");
    EXPECT_EQ(putBack, 1);

    warning.handleGameAction(request);
    warning.setGameSession(nullptr);
    EXPECT_FALSE(stack().hasOpenDialogs());
    EXPECT_EQ(putBack, 1) << "the next game has another text there";

    warning.handleGameAction(std::make_shared<TGameActionCopyTextToClipboard>("www.a.b"));
    warning.handleGameAction(nullptr);
    EXPECT_FALSE(stack().hasOpenDialogs());
}

TEST_F(MessageDialogs, TellOfADeathSomeFramesLater)
{
    TDeathDialogController death(view.engine(), window.root());
    std::shared_ptr<IGameAction> published;
    QObject::connect(&death, &TDeathDialogController::publishGameAction,
                     [&](const auto& action) { published = action; });
    note(log, death);

    const auto framesUntilShown = [&] {
        int frames = 0;
        while (!death.isShown() && frames < 10) {
            death.advanceCountdown();
            ++frames;
        }
        return frames;
    };
    death.onRequestOpenDeathDialog(EDeathType::Regular, 0, false);
    death.advanceCountdown();
    death.onRequestOpenDeathDialog(EDeathType::Unfair, 60, false);
    {
        const TLongDoubleClick quickly;
        EXPECT_EQ(framesUntilShown(), 5);
        QTest::keyClick(&view, Qt::Key_Space);
        EXPECT_EQ(log, TNames()) << "the player may be typing";
    }
    const QString message = visibleContent()->property("message").toString();
    EXPECT_TRUE(message.contains("40%")) << message.toStdString();
    EXPECT_TRUE(message.contains("The store offers")) << message.toStdString();

    window.press(Qt::Key_Escape);
    EXPECT_EQ(log, TNames({"1", "discard", "closed"}));
    ASSERT_TRUE(published);
    EXPECT_TRUE(std::dynamic_pointer_cast<TGameActionQuitGame>(published)->returnToCharacterSelection);

    log.clear();
    death.showDeadMessage(EDeathType::NoPenalty, 0, true);
    window.press(Qt::Key_Backtab, Qt::ShiftModifier);
    EXPECT_EQ(focusedText(), "Store");
    window.press(Qt::Key_Return);
    EXPECT_EQ(log, TNames({"accept", "4", "closed"}));

    death.showDeadMessage(EDeathType(7), 0, false);
    EXPECT_FALSE(death.isShown());
}
