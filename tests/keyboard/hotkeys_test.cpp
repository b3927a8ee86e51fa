#include "config/hotkeytexts.h"
#include "gamekeyboard.h"
#include "input/gameactioncontext.h"
#include "keyboard/hotkeyactions.h"

#include <QSignalSpy>

using namespace velmo::input;
using velmo::config::EHotkeyUseObjectType;
using velmo::config::THotkeyActionSetting;
using velmo::config::THotkeyOptions;

using TTypes = std::vector<int>;

class Hotkeys : public GameKeyboard {
protected:
    /// The character's preset after that.
    QString enter(const char* character, const char* vocation)
    {
        filters.setKeyboardShortcutsEnabled(false);
        THotkeyOptions hotkeys = options->getHotkeyOptions();
        hotkeys.character = character;
        options->setHotkeyOptions(hotkeys);
        shortcuts->switchToHotkeySet(vocation, true);
        shortcuts->switchToHotkeySet(character, false);
        filters.setKeyboardShortcutsEnabled(true);
        return options->getHotkeyOptions().currentHotkeySetName;
    }
    void choose(const char* preset)
    {
        THotkeyOptions hotkeys = options->getHotkeyOptions();
        hotkeys.choosePreset(preset);
        options->setHotkeyOptions(hotkeys);
    }
};

TEST_F(Hotkeys, PublishTheirActionOncePerPress)
{
    press(Qt::Key_B, Qt::ControlModifier);
    repeat(Qt::Key_B, Qt::ControlModifier);
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::ToggleWidget}));
    press(Qt::Key_F3);
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::ActionButtonTriggered}));
    press(Qt::Key_B);
    bind("Alt+X", "OfTomorrow");
    press(Qt::Key_X, Qt::AltModifier);
    press(Qt::Key_W);
    EXPECT_EQ(takeActionTypes(), TTypes()) << "unbound, bound to an unknown name, bound to a direction";
}

TEST_F(Hotkeys, TellTheKeypadFromTheDigits)
{
    bind("Ctrl+1", "ShowPrey");
    bind("Ctrl+Num+1", "ShowCharms");
    bind("Ctrl+1", "Logout");
    press(Qt::Key_1, Qt::ControlModifier);
    press(Qt::Key_1, Qt::ControlModifier | Qt::KeypadModifier);
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::OpenPreyDialog, EGameActionType::OpenCyclopedia}))
        << "the first binding of a key counts";
}

TEST_F(Hotkeys, RepeatUsesAtTheirOwnPace)
{
    THotkeyActionSetting use;
    use.useObject = 3031;
    bind("U", use);
    press(Qt::Key_U);
    repeat(Qt::Key_U);
    EXPECT_EQ(takeActionTypes().size(), 2u) << "the first repetition isn't held back";
    clock->milliseconds += 99;
    repeat(Qt::Key_U);
    EXPECT_EQ(takeActionTypes().size(), 0u);
    clock->milliseconds += 1;
    repeat(Qt::Key_U);
    repeat(Qt::Key_U);
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::Use}));
}

TEST_F(Hotkeys, TakeOnlyScreenshotsWhileADialogIsOpen)
{
    bind("Ctrl+S", "TakeScreenshot");
    filters.setDialogOpen(true);
    press(Qt::Key_S, Qt::ControlModifier);
    press(Qt::Key_B, Qt::ControlModifier);
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::TakeManualScreenshot}));
}

TEST_F(Hotkeys, BetweenGamesOnlyResizeTheWindow)
{
    filters.setKeyboardShortcutsEnabled(false);
    press(Qt::Key_F, Qt::ControlModifier);
    press(Qt::Key_B, Qt::ControlModifier);
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::ToggleFullscreen}));
    bind("F", "ToggleFullscreen");
    press(Qt::Key_F);
    EXPECT_EQ(takeActionTypes(), TTypes()) << "somebody may be typing his name";
    filters.setDialogOpen(true);
    press(Qt::Key_F, Qt::ControlModifier);
    EXPECT_EQ(takeActionTypes(), TTypes()) << "the options search with it";
}

TEST_F(Hotkeys, WaitWhileAMenuIsOpenOrAKeyIsChosen)
{
    QSignalSpy escapes(&filters.discardAllFilter(),
                       &velmo::keyboard::TDiscardAllKeyboardInputAndSignalEscapePressedEventFilter::escapePressed);
    filters.setContextMenuOpen(true);
    press(Qt::Key_B, Qt::ControlModifier);
    press(Qt::Key_Escape);
    EXPECT_EQ(escapes.count(), 1);
    filters.setContextMenuOpen(false);

    QSignalSpy recorded(&filters, &velmo::keyboard::TEventFilterManager::keyboardShortcutRecorded);
    filters.setRecordingKeyboardShortcut(true);
    press(Qt::Key_A, Qt::ShiftModifier);
    repeat(Qt::Key_A, Qt::ShiftModifier);
    filters.setRecordingKeyboardShortcut(false);
    ASSERT_EQ(recorded.count(), 1);
    EXPECT_EQ(recorded[0][0].value<QKeySequence>(), QKeySequence("Shift+A"));
    EXPECT_EQ(takeActionTypes(), TTypes());

    press(Qt::Key_B, Qt::ControlModifier);
    EXPECT_EQ(takeActionTypes().size(), 1u);
}

TEST_F(Hotkeys, LeaveTheMinimapAloneWhileTheyTurnTheCharacter)
{
    press(Qt::Key_Left, Qt::AltModifier);
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::MinimapScrollWest}));
    options->setBoolOption(velmo::config::RotateWithAlt, true);
    press(Qt::Key_Left, Qt::AltModifier);
    press(Qt::Key_PageUp, Qt::AltModifier);
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::MinimapFloorUp}));
}

TEST_F(Hotkeys, SwitchPresets)
{
    const auto currentSet = [this] { return options->getHotkeyOptions().currentHotkeySetName; };
    const auto switchTo = [this](const QString& name) {
        shortcuts->handleGameAction(std::make_shared<TGameActionTryToSwitchHotkeySet>(name, false));
    };
    ASSERT_EQ(options->getHotkeyOptions().hotkeySetNames(), QStringList({"Druid", "Knight", "Paladin", "Sorcerer"}));
    switchTo("Sorcerer");
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::AddServerLogMessage}));
    switchTo("Sorcerer");
    switchTo("Monk");
    EXPECT_EQ(takeActionTypes(), TTypes());

    shortcuts->switchToNextHotkeyPreset();
    EXPECT_EQ(currentSet(), "Druid");
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::SetStatusLine, EGameActionType::AddServerLogMessage}));
    shortcuts->switchToPreviousHotkeyPreset();
    EXPECT_EQ(currentSet(), "Sorcerer");
    takeActionTypes();

    auto withoutSets = options->getHotkeyOptions();
    withoutSets.autoSwitchHotkeyPreset = false;
    options->setHotkeyOptions(withoutSets);
    switchTo("Druid");
    EXPECT_EQ(currentSet(), "Sorcerer");
    withoutSets.hotkeySets.clear();
    options->setHotkeyOptions(withoutSets);
    shortcuts->switchToNextHotkeyPreset();
    EXPECT_EQ(takeActionTypes(), TTypes());

    withoutSets.autoSwitchHotkeyPreset = true;
    options->setHotkeyOptions(withoutSets);
    for (const char* vocation : {"Druid", "Knight"}) {
        switchTo(vocation);
        EXPECT_EQ(currentSet(), vocation) << "made anew";
        EXPECT_FALSE(options->getCurrentHotkeySet().actionBars.empty());
    }
}

TEST_F(Hotkeys, LeaveWhatAnotherCharacterHasArranged)
{
    const auto barOf = [this](const char* character) {
        enter(character, "Druid");
        return options->getCurrentHotkeySet().actionBarMapping(1, 1).chatText;
    };
    const auto arrange = [this](const char* text) {
        velmo::config::THotkeySet preset = options->getCurrentHotkeySet();
        preset.actionBarMapping(1, 1).chatText = text;
        options->storeCurrentHotkeySet(preset);
    };
    const auto& standard = THotkeyOptions::defaults().hotkeySets.at("Druid");

    EXPECT_EQ(enter("Dagny", "Druid"), "Druid");
    arrange("Dagny's");
    EXPECT_EQ(enter("Bess", "Druid"), "Bess");
    EXPECT_EQ(options->getCurrentHotkeySet(), standard);
    arrange("Bess's");
    EXPECT_EQ(barOf("Dagny"), "Dagny's");
    EXPECT_EQ(barOf("Bess"), "Bess's");

    choose("Druid");
    arrange("shared");
    EXPECT_EQ(barOf("Dagny"), "shared") << "chosen for both";

    THotkeyOptions hotkeys = options->getHotkeyOptions();
    hotkeys.presetsOfCharacters.clear();
    hotkeys.hotkeySets.erase("Bess");
    options->setHotkeyOptions(hotkeys);
    EXPECT_EQ(barOf("Bess"), "shared") << "from a file that doesn't say whose it is";
    arrange("Bess's");
    EXPECT_EQ(barOf("Dagny"), "shared");

    hotkeys = options->getHotkeyOptions();
    hotkeys.deletePreset("Dagny", "Dagny");
    options->setHotkeyOptions(hotkeys);
    EXPECT_NE(hotkeys.currentHotkeySetName, "Bess") << "that one is kept";
}

TEST_F(Hotkeys, AddTheSpellsOfANewVocation)
{
    EXPECT_EQ(enter("Newt", THotkeyOptions::PresetWithoutVocation), "No Vocation");
    EXPECT_EQ(enter("Wick", THotkeyOptions::PresetWithoutVocation), "Wick");
    EXPECT_TRUE(options->getCurrentHotkeySet().actionBars.empty());
    shortcuts->switchToHotkeySet("Druid", true);
    EXPECT_EQ(options->getHotkeyOptions().currentHotkeySetName, "Wick");
    EXPECT_EQ(options->getCurrentHotkeySet().actionBars, THotkeyOptions::defaults().hotkeySets.at("Druid").actionBars);
}

TEST_F(Hotkeys, AddNoSpellsToWhoComesBackFromTheDead)
{
    const auto barsAfterDeath = [this](const char* character) {
        velmo::config::THotkeySet cleared = options->getCurrentHotkeySet();
        cleared.actionBars.clear();
        options->storeCurrentHotkeySet(cleared);
        // The game goes on, and the server names the vocation again.
        shortcuts->switchToHotkeySet("Sorcerer", true);
        shortcuts->switchToHotkeySet(character, false);
        return options->getCurrentHotkeySet().actionBars.size();
    };
    enter("Corvin", "Sorcerer");
    EXPECT_EQ(enter("Merle", "Sorcerer"), "Merle");
    EXPECT_EQ(barsAfterDeath("Merle"), 0u);

    enter("Wick", THotkeyOptions::PresetWithoutVocation);
    shortcuts->switchToHotkeySet("Sorcerer", true);
    EXPECT_FALSE(options->getCurrentHotkeySet().actionBars.empty());
    EXPECT_EQ(barsAfterDeath("Wick"), 0u) << "has had his spells";
}

TEST_F(Hotkeys, FollowWhatWasChosenForTheCharacter)
{
    EXPECT_EQ(enter("Anna", "Knight"), "Knight");
    shortcuts->switchToPreviousHotkeyPreset();
    EXPECT_EQ(enter("Bert", "Paladin"), "Paladin");
    EXPECT_EQ(enter("Anna", "Knight"), "Druid");

    EXPECT_EQ(enter("Newt", THotkeyOptions::PresetWithoutVocation), "No Vocation");
    THotkeyActionSetting apple;
    apple.useObject = 3031;
    velmo::config::THotkeySet own = options->getCurrentHotkeySet();
    own.actionBarMapping(1, 2) = apple;
    options->storeCurrentHotkeySet(own);
    EXPECT_EQ(enter("Carl", "Sorcerer"), "Sorcerer") << "has had his vocation for long";
    enter("Newt", THotkeyOptions::PresetWithoutVocation);
    shortcuts->switchToHotkeySet("Sorcerer", true);
    EXPECT_EQ(options->getHotkeyOptions().currentHotkeySetName, "Newt");
    const velmo::config::THotkeySet& standard = THotkeyOptions::defaults().hotkeySets.at("Sorcerer");
    const velmo::config::THotkeySet& now = options->getCurrentHotkeySet();
    EXPECT_EQ(now.actionBarMapping(1, 2), apple);
    EXPECT_EQ(now.actionBarMapping(1, 1), standard.actionBarMapping(1, 1));
    EXPECT_EQ(now.actionBarMapping(1, 3), standard.actionBarMapping(1, 2));
    EXPECT_EQ(enter("Newt", "Sorcerer"), "Newt");
}

TEST(HotkeyActions, KnowEveryName)
{
    using velmo::keyboard::hotkeyActions;
    for (const auto& group : velmo::config::hotkeyActionGroups()) {
        for (const QString& action : group.actions)
            EXPECT_EQ(hotkeyActions().count(action), 1u) << qPrintable(action);
    }
    EXPECT_EQ(hotkeyActions().count("TriggerActionButton_2.50"), 1u);
    EXPECT_EQ(hotkeyActions().at("GoNorth"), nullptr);
    for (const auto& [name, set] : velmo::config::THotkeyOptions::defaults().hotkeySets) {
        for (const auto& binding : set.chatOff) {
            const QString& action = binding.setting.action;
            EXPECT_EQ(hotkeyActions().count(action), 1u) << qPrintable(action);
        }
    }
}

TEST(HotkeyActions, UseObjectsAsTheSettingSays)
{
    const std::pair<EHotkeyUseObjectType, int> cases[] = {
        {EHotkeyUseObjectType::Use, 3},         {EHotkeyUseObjectType::UseOnYourself, 7},
        {EHotkeyUseObjectType::UseOnTarget, 6}, {EHotkeyUseObjectType::SelectUseTarget, 4},
        {EHotkeyUseObjectType::Equip, 8},
    };
    THotkeyActionSetting setting;
    EXPECT_EQ(velmo::keyboard::createGameActionForHotkeyActionSetting(setting), nullptr);
    setting.useObject = 2874;
    setting.liquidType = 5;
    for (const auto& [useType, type] : cases) {
        setting.useType = useType;
        const auto action = velmo::keyboard::createGameActionForHotkeyActionSetting(setting);
        ASSERT_TRUE(action);
        EXPECT_EQ(action->getType(), type);
        if (const auto object = std::dynamic_pointer_cast<payload::TObject>(action)) {
            EXPECT_TRUE(object->objectContext->equals(TLiquidObjectApperanceTypeGameActionContext(2874, 5)));
        }
    }
}
