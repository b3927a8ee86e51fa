#include "dialogwindow.h"
#include "gamewindow/edittextcontroller.h"
#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/login/surveyinvitationdialogcontroller.h"
#include "gamewindow/smalldialogs/deathdialogcontroller.h"

#include <QElapsedTimer>
#include <random>

using namespace velmo::gamewindow;

namespace {

constexpr unsigned Seed = 20261226;
constexpr int DefaultSeconds = 5;
/// However slow the computer is.
constexpr int LeastSteps = 100;
/// How deep what happens inside a dialog's signals may lead to more of it.
constexpr int MaximumDepth = 3;

QStringList& warnings()
{
    static QStringList texts;
    return texts;
}

/// Opens, closes, hides and destroys dialogs as chance will have it, also from inside their own signals, and presses
/// keys and clicks.
class RandomDialogs : public DialogWindow {
protected:
    RandomDialogs()
    {
        qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString& text) { warnings() << text; });
        for (std::size_t i = 0; i < dialogs.size(); ++i)
            create(i);
    }
    ~RandomDialogs() override
    {
        isReacting = false;
        dialogs = {};
        qInstallMessageHandler(nullptr);
    }

    int chance(int count) { return std::uniform_int_distribution(0, count - 1)(random); }

    template <typename TDialog, typename... TArguments>
    void create(std::size_t index, TArguments&&... arguments)
    {
        auto dialog = std::make_unique<TDialog>(std::forward<TArguments>(arguments)...);
        listenTo(*dialog, &TDialogControllerBase::abort, &TDialogControllerBase::dialogClosed);
        if constexpr (std::is_base_of_v<TMessageDialogController, TDialog>) {
            listenTo(*dialog, &TDialog::buttonClicked, &TDialog::acceptClicked, &TDialog::discardClicked);
            dialog->setCloseOnButtonClick(chance(2) == 0);
        }
        if constexpr (std::is_base_of_v<TGenericEnterTextDialogController, TDialog>)
            listenTo(*dialog, &TDialog::textEntered);
        if constexpr (std::is_same_v<TSurveyInvitationDialogController, TDialog>)
            listenTo(*dialog, &TDialog::publishGameAction);
        dialogs[index] = std::move(dialog);
    }

    template <typename TDialog, typename... TSignals>
    void listenTo(TDialog& dialog, TSignals... dialogSignals)
    {
        (QObject::connect(&dialog, dialogSignals, [this] { react(); }), ...);
    }

    void create(std::size_t index)
    {
        QQmlEngine* engine = view.engine();
        QQuickItem* root = window.root();
        switch (index) {
        case 0:
            return create<TGenericEnterTextDialogController>(index, "Name", "Enter a name.", 10, engine, root);
        case 1:
            return create<TTwoFactorEMailCodeEnterTextDialogController>(index, engine, root, nullptr, "Code",
                                                                        "Enter the code.", "Send new");
        case 2:
            return create<TEditTextController>(index, engine, root);
        case 3:
            return create<TSurveyInvitationDialogController>(index, options, engine, root);
        case 4:
            return create<TDeathDialogController>(index, engine, root);
        default:
            return create<TMessageDialogController>(index, engine, root);
        }
    }

    void show(std::size_t index)
    {
        TDialogControllerBase* dialog = dialogs[index].get();
        if (auto* enter = dynamic_cast<TGenericEnterTextDialogController*>(dialog))
            enter->showDialog("begin");
        else if (auto* edit = dynamic_cast<TEditTextController*>(dialog))
            chance(2) ? edit->showReadOnlyText("Read", "text") : edit->showEditGuildMessageDialog("message");
        else if (auto* survey = dynamic_cast<TSurveyInvitationDialogController*>(dialog))
            survey->showSurveyInvitation(chance(1000000), "Please answer.", "link", 0);
        else if (auto* death = dynamic_cast<TDeathDialogController*>(dialog))
            death->showDeadMessage(EDeathType(chance(4)), 60, chance(2));
        else if (auto* message = dynamic_cast<TMessageDialogController*>(dialog))
            message->showMessage("Question", QString("Really?\n").repeated(chance(60)),
                                 chance(2) ? createYesNoMessageDialogButtons() : createOkMessageDialogButtons());
    }

    void act()
    {
        constexpr Qt::Key Keys[] = {Qt::Key_Tab,   Qt::Key_Tab,   Qt::Key_Backtab, Qt::Key_Return,
                                    Qt::Key_Enter, Qt::Key_Space, Qt::Key_Escape,  Qt::Key_A};
        const std::size_t index = chance(dialogs.size());
        if (!dialogs[index])
            create(index);
        // Keys and clicks run the event loop, so they don't come inside a signal.
        switch (chance(depth == 0 ? 14 : 8)) {
        case 0:
        case 1:
        case 2:
        case 3:
            return show(index);
        case 4:
            return dialogs[index]->close();
        case 5:
            return dialogs[index]->hide();
        case 6:
            // Taken out first: its end may lead back here.
            std::exchange(dialogs[index], nullptr).reset();
            return;
        case 7:
            return menu().showContextMenuForTextInputQmlItem(window.find("below"));
        case 8:
        case 9:
            return clickSomewhere();
        default:
            return window.press(Keys[chance(std::size(Keys))]);
        }
    }

    /// Mostly on the buttons of a dialog, which stand at its lower right.
    void clickSomewhere()
    {
        const QQuickItem* content = visibleContent();
        QPoint place(chance(800), chance(600));
        if (content && chance(4) != 0)
            place = content->mapToScene({content->width() - 30 - chance(200), content->height() - 25}).toPoint();
        QTest::mouseClick(&view, Qt::LeftButton, {}, place);
    }

    void react()
    {
        if (!isReacting || depth == MaximumDepth || chance(2) != 0)
            return;
        ++depth;
        ++reactionCount;
        act();
        --depth;
    }

    void check(int step)
    {
        int shieldCount = 0;
        for (const QQuickItem* shield : visibleShields())
            shieldCount += shield->z() == 0;
        const bool isOpen = stack().hasOpenDialogs();
        ASSERT_EQ(shieldCount, isOpen) << "step " << step;
        ASSERT_EQ(filters->isDialogOpen(), isOpen) << "step " << step;

        const QQuickItem* withKeyboard = view.activeFocusItem();
        ASSERT_TRUE(withKeyboard) << "step " << step;
        const bool isBelow = hasFieldBelowKeyboard();
        ASSERT_NE(isBelow, isOpen) << "step " << step << ", the keyboard is at "
                                   << withKeyboard->metaObject()->className();
        ASSERT_TRUE(withKeyboard->isVisible()) << "step " << step;
        ASSERT_TRUE(warnings().isEmpty()) << "step " << step << ": " << warnings().join('\n').toStdString();
    }

    std::mt19937 random{Seed};
    std::array<std::unique_ptr<TDialogControllerBase>, 8> dialogs;
    bool isReacting = true;
    int depth = 0;
    int reactionCount = 0;
};

}

/// RANDOM_DIALOGS_SECONDS makes it run longer.
TEST_F(RandomDialogs, KeepTheirOrderAndTheKeyboard)
{
    const int wanted = qEnvironmentVariableIntValue("RANDOM_DIALOGS_SECONDS");
    const int seconds = wanted > 0 ? wanted : DefaultSeconds;
    std::cout << "seed " << Seed << ", " << seconds << " s\n";

    QElapsedTimer timer;
    timer.start();
    int step = 0;
    for (; (timer.elapsed() < seconds * 1000 || step < LeastSteps) && !HasFatalFailure(); ++step) {
        act();
        if (chance(3) == 0)
            QCoreApplication::processEvents();
        if (chance(3) == 0)
            deleteReleasedItems();
        check(step);
    }
    std::cout << step << " steps, " << reactionCount << " of them inside signals\n";
    EXPECT_GT(reactionCount, 0);
}
