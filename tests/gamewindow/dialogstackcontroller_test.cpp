#include "dialogwindow.h"
#include "eventually.h"
#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/messagedialogcontroller.h"

#include <QSignalSpy>

using namespace velmo::gamewindow;

namespace {

class DialogStack : public DialogWindow {
protected:
    void showQuestion(TMessageDialogController& dialog, const QString& caption)
    {
        dialog.showMessage(caption, "?", createYesNoMessageDialogButtons());
    }

    QString visibleCaption() const
    {
        const QQuickItem* content = visibleContent();
        return content ? content->property("caption").toString() : QString();
    }

    TMessageDialogController first{view.engine(), window.root()};
    TMessageDialogController second{view.engine(), window.root()};
};

/// Counts how often it became the top dialog.
class THookedDialog : public TMessageDialogController {
public:
    using TMessageDialogController::TMessageDialogController;
    void onBecameTopDialog() override
    {
        ++count;
        if (act)
            act();
    }

    int count = 0;
    std::function<void()> act;
};

}

TEST_F(DialogStack, StepsAsideAndComesBackAsItWasBeneathWhatHasOpenedMeanwhile)
{
    TMessageDialogController late(view.engine(), window.root());
    showQuestion(first, "first");
    showQuestion(second, "second");
    stack().stepAside();
    EXPECT_TRUE(visibleShields().empty());
    EXPECT_TRUE(hasFieldBelowKeyboard());
    EXPECT_FALSE(stack().hasOpenDialogs());
    EXPECT_TRUE(first.isShown());

    stack().comeBack();
    EXPECT_EQ(visibleCaption(), "second");
    EXPECT_EQ(focusedText(), "Yes");

    stack().stepAside();
    showQuestion(late, "late");
    stack().comeBack();
    EXPECT_EQ(visibleCaption(), "late");
    late.close();
    EXPECT_EQ(visibleCaption(), "second");

    stack().stepAside();
    second.close();
    stack().comeBack();
    EXPECT_EQ(visibleCaption(), "first");
    first.close();
    EXPECT_TRUE(hasFieldBelowKeyboard());
}

TEST_F(DialogStack, ShowsOnlyTheTopDialog)
{
    QSignalSpy visible(&stack(), &TDialogStackController::dialogVisible);
    showQuestion(first, "first");
    showQuestion(second, "second");
    EXPECT_EQ(visibleCaption(), "second");
    EXPECT_TRUE(first.isShown());

    showQuestion(first, "first");
    EXPECT_EQ(visibleCaption(), "first");
    first.hide();
    EXPECT_EQ(visibleCaption(), "second");
    EXPECT_FALSE(first.isShown());
    EXPECT_TRUE(filters->isDialogOpen());
    EXPECT_TRUE(visible.last().first().toBool());

    second.close();
    EXPECT_TRUE(visibleShields().empty());
    EXPECT_FALSE(filters->isDialogOpen());
    EXPECT_FALSE(visible.last().first().toBool());
}

TEST_F(DialogStack, TakesTheKeyboardAndGivesItBack)
{
    QSignalSpy taken(filters.get(), &velmo::keyboard::TEventFilterManager::requestDialogFocus);
    QSignalSpy released(filters.get(), &velmo::keyboard::TEventFilterManager::releaseDialogFocus);
    showQuestion(first, "first");
    EXPECT_EQ(focusedText(), "Yes");
    window.press(Qt::Key_Tab);
    EXPECT_EQ(focusedText(), "No");

    showQuestion(second, "second");
    EXPECT_EQ(focusedText(), "Yes");
    second.close();
    EXPECT_EQ(focusedText(), "No") << "where the first dialog was left";
    EXPECT_TRUE(released.isEmpty());

    first.hide();
    EXPECT_TRUE(hasFieldBelowKeyboard());
    window.type("!");
    EXPECT_EQ(window.value("below", "text"), "below!");
    EXPECT_FALSE(taken.isEmpty());
    EXPECT_EQ(released.count(), 1);
}

TEST_F(DialogStack, ForgetsADestroyedDialog)
{
    auto dialog = std::make_unique<TMessageDialogController>(view.engine(), window.root());
    showQuestion(first, "first");
    showQuestion(*dialog, "destroyed");
    QSignalSpy closed(dialog.get(), &TDialogControllerBase::dialogClosed);
    dialog.reset();
    EXPECT_EQ(visibleCaption(), "first");
    EXPECT_TRUE(closed.isEmpty());

    // Without items it is in the stack all the same.
    dialog = std::make_unique<TMessageDialogController>(view.engine(), window.root());
    first.close();
    dialog->show();
    EXPECT_TRUE(stack().hasOpenDialogs());
    dialog.reset();
    EXPECT_FALSE(stack().hasOpenDialogs());
}

TEST_F(DialogStack, CallsTheHookOfTheTopDialog)
{
    THookedDialog dialog(view.engine(), window.root());
    showQuestion(dialog, "hooked");
    showQuestion(dialog, "hooked");
    EXPECT_EQ(dialog.count, 2);
    showQuestion(first, "first");
    EXPECT_EQ(dialog.count, 2);
    first.close();
    EXPECT_EQ(dialog.count, 3);

    dialog.act = [&] {
        if (!first.isShown())
            showQuestion(first, "from the hook");
    };
    showQuestion(second, "second");
    second.close();
    EXPECT_EQ(visibleCaption(), "from the hook");
    EXPECT_EQ(focusedText(), "Yes");
}

TEST_F(DialogStack, DarkensWhatADialogCovers)
{
    showQuestion(first, "first");
    const auto isDark = [&] { return visibleShields().at(0)->property("mouseShieldVisible").toBool(); };
    EXPECT_TRUE(isDark());
    first.setMouseShieldVisible(false);
    EXPECT_FALSE(isDark());
    first.close();
    showQuestion(first, "first");
    EXPECT_FALSE(isDark());
}

TEST_F(DialogStack, ClosesTheContextMenuFirst)
{
    menu().clearEntries();
    menu().addEntry("entry");
    menu().showAtCursor();
    EXPECT_TRUE(eventually([&] { return !visibleShields().empty(); }));
    showQuestion(first, "first");
    EXPECT_EQ(visibleCaption(), "first");
}

TEST_F(DialogStack, IsNotNeeded)
{
    TDialogStackController::instance.reset();
    THookedDialog dialog(view.engine(), window.root());
    showQuestion(dialog, "alone");
    EXPECT_EQ(visibleCaption(), "alone");
    EXPECT_EQ(dialog.count, 1);
    EXPECT_FALSE(dialog.isShown());
    dialog.hide();
    EXPECT_TRUE(visibleShields().empty());
}
