#include "gamekeyboard.h"

using velmo::config::EClientOption;

class WalkingKeys : public GameKeyboard {
protected:
    /// As from one key of the keypad, whatever it is called at that moment.
    void sendFromKeypad(QEvent::Type type, Qt::Key key, Qt::KeyboardModifiers modifiers = {}, bool isRepeated = false)
    {
        QKeyEvent event(type, key, modifiers | Qt::KeypadModifier, 79, 0, 0, {}, isRepeated);
        QCoreApplication::sendEvent(&window, &event);
    }
};

TEST_F(WalkingKeys, WalkUntilTheyAreReleased)
{
    press(Qt::Key_Up);
    repeat(Qt::Key_Up);
    EXPECT_EQ(takeIntents(), QStringList("go 0"));
    press(Qt::Key_Left);
    release(Qt::Key_Up);
    EXPECT_EQ(takeIntents(), QStringList("go 6")) << "the newest key counts";
    release(Qt::Key_Left);
    EXPECT_EQ(takeIntents(), QStringList("stop"));
}

TEST_F(WalkingKeys, EndThoughTheirReleaseHasAnotherName)
{
    sendFromKeypad(QEvent::KeyPress, Qt::Key_Home);
    sendFromKeypad(QEvent::KeyRelease, Qt::Key_7, Qt::ShiftModifier);
    EXPECT_EQ(takeIntents(), QStringList({"go 7", "stop"}));
}

TEST_F(WalkingKeys, EndThoughADialogHadTheirFirstPress)
{
    bind("Num+7", "GoNorth");
    for (const auto& [held, released, intent] : {std::tuple(Qt::Key_Home, Qt::Key_Home, "go 7"),
                                                 {Qt::Key_Home, Qt::Key_7, "go 7"},
                                                 {Qt::Key_7, Qt::Key_Home, "go 0"}}) {
        filters.setDialogOpen(true);
        sendFromKeypad(QEvent::KeyPress, held);
        filters.setDialogOpen(false);
        sendFromKeypad(QEvent::KeyPress, held, {}, true);
        sendFromKeypad(QEvent::KeyRelease, released);
        EXPECT_EQ(takeIntents(), QStringList({intent, "stop"})) << held << ' ' << released;

        // A release that goes to a dialog leaves nothing behind for the next time.
        sendFromKeypad(QEvent::KeyPress, Qt::Key_Home);
        filters.setDialogOpen(true);
        filters.setDialogOpen(false);
        takeIntents();
    }
}

TEST_F(WalkingKeys, AreArrowsAndTheKeypadWithoutNumLock)
{
    const struct {
        Qt::Key key;
        Qt::KeyboardModifiers modifiers;
        QString intent;
    } cases[] = {
        {Qt::Key_Right, {}, "go 2"},
        {Qt::Key_Down, Qt::KeypadModifier, "go 4"},
        {Qt::Key_Home, Qt::KeypadModifier, "go 7"},
        {Qt::Key_PageUp, Qt::KeypadModifier, "go 1"},
        {Qt::Key_PageDown, Qt::KeypadModifier, "go 3"},
        {Qt::Key_End, Qt::KeypadModifier, "go 5"},
        {Qt::Key_Home, {}, {}},
        {Qt::Key_8, Qt::KeypadModifier, {}},
    };
    for (const auto& c : cases) {
        press(c.key, c.modifiers);
        release(c.key, c.modifiers);
        EXPECT_EQ(takeIntents(), c.intent.isEmpty() ? QStringList() : QStringList({c.intent, "stop"})) << c.key;
    }
}

TEST_F(WalkingKeys, TurnWithTheChosenModifiers)
{
    options->setBoolOption(EClientOption::RotateWithCtrl, true);
    options->setBoolOption(EClientOption::RotateWithShift, false);
    options->setBoolOption(EClientOption::RotateWithAlt, false);
    QTest::qWait(1);
    takeIntents();

    press(Qt::Key_Up, Qt::ControlModifier);
    press(Qt::Key_Right, Qt::ControlModifier);
    repeat(Qt::Key_Right, Qt::ControlModifier);
    EXPECT_EQ(takeIntents(), QStringList({"turn 0", "turn 1"}));
    press(Qt::Key_Right, Qt::ControlModifier | Qt::ShiftModifier);
    EXPECT_EQ(takeIntents(), QStringList("stop")) << "Shift turns nobody now";
    press(Qt::Key_Down, Qt::MetaModifier);
    EXPECT_EQ(takeIntents(), QStringList());
}

TEST_F(WalkingKeys, FollowTheHotkeysOfTheChatMode)
{
    using velmo::chat::EChatMode;
    press(Qt::Key_W);
    EXPECT_EQ(takeIntents(), QStringList("go 0"));
    chatMode->setChatMode(EChatMode::On);
    EXPECT_EQ(takeIntents(), QStringList("stop")) << "the key has a new meaning";
    press(Qt::Key_W);
    press(Qt::Key_I);
    EXPECT_EQ(takeIntents(), QStringList());

    bind("I", "GoNorth", true);
    press(Qt::Key_I);
    EXPECT_EQ(takeIntents(), QStringList("go 0"));
}

TEST_F(WalkingKeys, CanBeDigitsOfTheKeypad)
{
    bind("Num+8", "GoNorth");
    press(Qt::Key_8);
    EXPECT_EQ(takeIntents(), QStringList());
    press(Qt::Key_8, Qt::KeypadModifier);
    release(Qt::Key_8, Qt::KeypadModifier);
    EXPECT_EQ(takeIntents(), QStringList({"go 0", "stop"}));
}

TEST_F(WalkingKeys, RestWhileTheGameDoesntHaveTheKeyboard)
{
    using velmo::keyboard::TEventFilterManager;
    const auto expectRest = [this](const char* reason) {
        EXPECT_EQ(takeIntents(), QStringList("stop")) << reason;
        press(Qt::Key_Up);
        EXPECT_EQ(takeIntents(), QStringList()) << reason;
    };
    press(Qt::Key_Up);
    takeIntents();
    filters.setDialogOpen(true);
    expectRest("a dialog is open");
    filters.setDialogOpen(true, TEventFilterManager::DepotSearch);
    filters.setDialogOpen(false, TEventFilterManager::DepotSearch);
    EXPECT_TRUE(filters.isDialogOpen()) << "one owner doesn't speak for the other";
    filters.setDialogOpen(false);

    press(Qt::Key_Up);
    takeIntents();
    filters.setContextMenuOpen(true);
    expectRest("the context menu is open");
    filters.setContextMenuOpen(false);

    press(Qt::Key_Up);
    takeIntents();
    storage->onApplicationStateChanged(Qt::ApplicationInactive);
    expectRest("another application is active");
    storage->onApplicationStateChanged(Qt::ApplicationActive);

    press(Qt::Key_Home, Qt::KeypadModifier);
    takeIntents();
    press(Qt::Key_NumLock);
    EXPECT_EQ(takeIntents(), QStringList("stop")) << "the release will come as a digit";
}
