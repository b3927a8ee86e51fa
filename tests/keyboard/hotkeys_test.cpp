#include "config/hotkeytexts.h"
#include "gamekeyboard.h"
#include "input/gameactioncontext.h"
#include "keyboard/hotkeyactions.h"
#include "laterepetition.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QSignalSpy>

using namespace velmo::input;
using velmo::config::EHotkeyUseObjectType;
using velmo::config::THotkeyActionSetting;

using TTypes = std::vector<int>;

class Hotkeys : public GameKeyboard {};

TEST_F(Hotkeys, PublishTheirActionOncePerPress)
{
    press(Qt::Key_B, Qt::ControlModifier);
    repeat(Qt::Key_B, Qt::ControlModifier);
    sendLateRepetition(window, Qt::Key_B, Qt::ControlModifier);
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

TEST_F(Hotkeys, ActOnlyInTheGameAndAlsoWhileTheChatIsOnForOneLine)
{
    chatMode->setChatMode(velmo::chat::EChatMode::TemporarilyOn);
    press(Qt::Key_Escape);
    EXPECT_EQ(takeActionTypes(), TTypes({EGameActionType::StopPlayer}));
    filters.setKeyboardShortcutsEnabled(false);
    press(Qt::Key_Escape);
    press(Qt::Key_F, Qt::ControlModifier);
    EXPECT_EQ(takeActionTypes(), TTypes());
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
}

TEST_F(Hotkeys, OfAPresetNamedLikeTheCharacterComeWithHim)
{
    // By an older client, which made such presets and kept who had played with which.
    const QByteArray file = R"({"currentHotkeySetName": "No Vocation", "presetsOfCharacters": {"Newt": "No Vocation"},
        "hotkeySets": {"Anna": {}, "Knight": {}, "No Vocation": {}}})";
    velmo::config::THotkeyOptions hotkeys = options->getHotkeyOptions();
    hotkeys.readJson(QJsonDocument::fromJson(file).object());
    options->setHotkeyOptions(hotkeys);
    EXPECT_EQ(options->getHotkeyOptions().hotkeySetNames(), QStringList({"Anna", "Knight", "No Vocation"}));

    const auto presetAfterEntering = [this](const char* character) {
        // The server names the vocation first, at the login and after each death.
        shortcuts->switchToHotkeySet("Knight", true);
        shortcuts->switchToHotkeySet(character, false);
        return options->getHotkeyOptions().currentHotkeySetName;
    };
    for (const char* character : {"Anna", "Anna"})
        EXPECT_EQ(presetAfterEntering(character), "Anna");
    EXPECT_EQ(presetAfterEntering("Bert"), "Knight");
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
