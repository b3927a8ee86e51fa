#include "config/installation.h"
#include "config/renderer.h"
#include "eventually.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/options/optionsbackup.h"
#include "gamewindow/options/optionsmenudialogcontroller.h"
#include "input/gameactions.h"
#include "minimap/minimapservices.h"
#include "systemsurvey/slidingfpscounter.h"

#include <gmock/gmock.h>
#include <QQmlIncubationController>

using namespace velmo;
using namespace velmo::config;
using namespace velmo::gamewindow;
using testing::ElementsAre;

TEST(OptionPages, HaveAPlaceForEveryOption)
{
    std::multiset<int> placed(std::begin(OptionsSetElsewhere), std::end(OptionsSetElsewhere));
    for (const TOptionPage& page : optionPages())
        for (const TOptionGroup& group : page.groups)
            for (const TOptionRow& row : group.rows)
                placed.insert(row.option);

    const QJsonObject all = QJsonDocument::fromJson(TClientOptions().toJson())["options"].toObject();
    EXPECT_EQ(placed.size(), std::size_t(all.size()));
    EXPECT_EQ(std::set(placed.begin(), placed.end()).size(), placed.size()) << "each stands once";
}

namespace {

class OptionsMenu : public DialogWindow {
protected:
    OptionsMenu()
    {
        window.root()->setSize({1000, 700});
        view.resize(1000, 700);
    }

    void open(input::EOptionsPage page = input::EOptionsPage::Controls)
    {
        dialog.handleGameAction(input::makeGameAction<input::TGameActionOpenOptionsMenuDialog>(page));
        view.grabWindow();
    }
    /// Where the text begins.
    void click(const char* text)
    {
        view.grabWindow();
        QQuickItem* item = window.findText(text, visibleContent());
        ASSERT_TRUE(item) << text;
        QTest::mouseClick(&view, Qt::LeftButton, {}, item->mapToScene({5, item->height() / 2}).toPoint());
        view.grabWindow();
    }
    bool shows(const char* text) { return window.findText(text, visibleContent()); }
    /// For a command that asks for the name of a preset.
    void name(void (THotkeysPage::*command)(), const char* text)
    {
        (static_cast<THotkeysPage*>(dialog.getHotkeys())->*command)();
        window.press(Qt::Key_A, Qt::ControlModifier);
        window.type(text);
        window.press(Qt::Key_Return);
    }
    void search(const char* text)
    {
        window.press(Qt::Key_F, Qt::ControlModifier);
        window.type(text);
        window.press(Qt::Key_Return);
        // What is found is made bit by bit, and can already be seen while it still lacks its place.
        EXPECT_TRUE(eventually([this] { return view.engine()->incubationController()->incubatingObjectCount() == 0; }));
        view.grabWindow();
    }

    TInstallation installation;
    std::shared_ptr<systemsurvey::TSlidingFPSCounter> frameRate =
        std::make_shared<systemsurvey::TSlidingFPSCounter>(std::make_shared<TManualClock>());
    std::shared_ptr<chat::TChatModeManager> chatMode = std::make_shared<chat::TChatModeManager>();
    std::shared_ptr<minimap::TMinimapServices> map = std::make_shared<minimap::TMinimapServices>(installation.files);
    TOptionsMenuDialogController dialog{options,  frameRate, installation.files, filters,
                                        chatMode, map,       view.engine(),      window.root()};
};

}

TEST_F(OptionsMenu, ChangesActAtOnceAndCancelTakesThemBack)
{
    open();
    click("Keep chasing after a step of my own");
    EXPECT_TRUE(options->getBoolOption(AutoChaseEnabled));
    window.press(Qt::Key_Escape);
    EXPECT_FALSE(dialog.isShown());
    EXPECT_FALSE(options->getBoolOption(AutoChaseEnabled));

    open();
    click("Keep chasing after a step of my own");
    click("Apply");
    click("Dragging moves the whole stack");
    click("Cancel");
    EXPECT_TRUE(options->getBoolOption(AutoChaseEnabled)) << "was kept";
    EXPECT_FALSE(options->getBoolOption(DragAndDropDefaultActionIsMoveAll));

    open();
    click("Dragging moves the whole stack");
    dialog.setGameSession(nullptr);
    EXPECT_FALSE(dialog.isShown());
    EXPECT_FALSE(options->getBoolOption(DragAndDropDefaultActionIsMoveAll)) << "the connection has broken";
}

TEST_F(OptionsMenu, OptionsThatOthersDependOnDisableThem)
{
    open();
    click("Messages");
    click("Show messages");
    click("Loot");
    EXPECT_TRUE(options->getBoolOption(GameWindowShowLootMessages)) << "rests";
    click("Names and Bars");
    click("Arcs instead of bars");
    EXPECT_FALSE(options->getBoolOption(PlayerHudBarStyle));
}

TEST_F(OptionsMenu, TheSearchShowsTheOptionsThemselvesFromAllPages)
{
    open();
    search("loot");
    EXPECT_TRUE(shows("Loot all corpses on the field"));
    EXPECT_TRUE(shows("Tracked loot"));
    EXPECT_FALSE(shows("Keep chasing after a step of my own"));
    click("Tracked loot");
    EXPECT_TRUE(options->getBoolOption(ScreenshotsTrackedLootEnabled)) << "rests without its master";

    window.press(Qt::Key_F, Qt::ControlModifier);
    window.press(Qt::Key_Escape);
    view.grabWindow();
    EXPECT_TRUE(shows("Keep chasing after a step of my own")) << "the page is back";
    EXPECT_TRUE(dialog.isShown());
    search("ctrl+l");
    EXPECT_TRUE(shows("Hotkeys"));
    EXPECT_FALSE(dialog.getFindings().at(TOptionsMenuDialogController::HotkeysPage).toInt() == 0);
    search("space");
    click("on");
    EXPECT_EQ(window.value("hotkeyTable", "count"), 0);
    EXPECT_GT(window.value("hotkeyTable", "height").toInt(), 2) << "still looks like a list";
}

TEST_F(OptionsMenu, TypingSearchesAtOnce)
{
    open();
    window.type("loot");
    window.press(Qt::Key_Return);
    EXPECT_EQ(dialog.property("searchText").toString().toStdString(), "loot");
}

TEST_F(OptionsMenu, TheSearchFindsEveryPageAndWhatIsNoOption)
{
    using T = TOptionsMenuDialogController;
    open();
    const auto pages = dialog.getPages();
    for (int page = 0; page < pages.size(); ++page) {
        dialog.search(pages[page].toMap()["caption"].toString());
        EXPECT_GT(dialog.getFindings().at(page).toInt(), 0) << page;
    }

    struct {
        const char* words;
        T::EPage page;
        const char* shown;
    } const cases[] = {
        {"hp", T::NamesPage, "My Character: Health"},
        {"life", T::InterfacePage, "Status bar"},
        {"size", T::ControlsPage, "Large pointers"},
        {"preset", T::HotkeysPage, "Choose it by vocation"},
        {"chat is off", T::HotkeysPage, "Keys while chat is"},
        {"new spell hotkey", T::HotkeysPage, "New hotkey for"},
        {"clear action bar", T::ActionBarsPage, "Clear action bar 1"},
        {"highscores", T::InterfacePage, "Open the highscores"},
        {"open folder", T::ScreenshotsPage, "Open Folder"},
        {"backup save", T::BackupPage, "Save ..."},
        {"map file", T::BackupPage, "Map File ..."},
        {"fps", T::GraphicsPage, "Limit the frame rate"},
        {"resolution", T::GraphicsPage, "Enlarge the map in whole steps only"},
        {"colors", T::InterfacePage, "Value of Loot"},
        {"wasd", T::HotkeysPage, "Go north"},
        {"keybinds", T::HotkeysPage, "New hotkey for"},
        {"fullscreen", T::HotkeysPage, "Full screen on and off"},
        {"ping", T::SafetyPage, "Use a second connection to stay steady"},
        {"mount", T::HotkeysPage, "Mount or dismount"},
    };
    for (const auto& c : cases) {
        search(c.words);
        EXPECT_GT(dialog.getFindings().at(c.page).toInt(), 0) << c.words;
        EXPECT_TRUE(eventually([&] {
            view.grabWindow();
            return shows(c.shown);
        })) << c.words;
    }
    EXPECT_EQ(dialog.getFindings().at(T::ActionBarsPage), 0) << "no amount is found by its end";
}

TEST_F(OptionsMenu, AnOptionMayNeedOneOfAnyType)
{
    const TOptionRow row{
        .option = LightAmbientLevel, .control = TOptionRow::Slider, .needs = TOptionRow::TNeed{AntialiasingMode, 2}};
    TOptionEntry entry(row, options, nullptr);
    for (const int mode : {0, 2}) {
        options->setIntOption(AntialiasingMode, mode);
        EXPECT_EQ(entry.isActive(), mode == 2);
    }
    entry.setValue(0.5);
    EXPECT_EQ(options->getFloatOption(LightAmbientLevel), 0.5f);
}

TEST_F(OptionsMenu, StandardValuesAreForTheShownPageAlone)
{
    options->setBoolOption(AutoChaseEnabled, true);
    options->setBoolOption(LinkCopyWarningEnabled, false);
    open();
    click("Standard Values");
    window.press(Qt::Key_Return);
    EXPECT_FALSE(options->getBoolOption(AutoChaseEnabled));
    EXPECT_FALSE(options->getBoolOption(LinkCopyWarningEnabled));

    const auto bars = options->getCurrentHotkeySet().actionBars;
    const auto chooseStandardValues = [this] {
        click("Standard Values");
        window.press(Qt::Key_Return);
    };
    click("Action Bars");
    click("Clear action bar 1");
    chooseStandardValues();
    click("Hotkeys");
    click("Choose it by vocation");
    chooseStandardValues();
    EXPECT_TRUE(options->getHotkeyOptions().autoSwitchHotkeyPreset);
    click("Ok");
    EXPECT_EQ(options->getCurrentHotkeySet().actionBars, bars);
}

TEST_F(OptionsMenu, OffersOnlyTheRenderersOfThisComputerAndAsksWhetherANewOneShallStay)
{
    setRendererSupport(0);
    open();
    click("Graphics");
    const TOptionRow row{.option = RendererIndex, .control = TOptionRow::Choice};
    TOptionEntry renderer(row, options, nullptr);
    EXPECT_EQ(renderer.getChoices().size(), 2);
    for (const int stored : {int(EQtRenderer::OpenGL), int(EQtRenderer::AngleCurrent), 77}) {
        options->setRendererOption(stored);
        EXPECT_EQ(renderer.getValue(), 1) << stored << " isn't here, so the software draws";
    }
    options->setRendererOption(0);
    EXPECT_EQ(renderer.getValue(), 0);
    renderer.setValue(1);
    EXPECT_EQ(options->rendererOption(), int(EQtRenderer::Software));
    EXPECT_TRUE(options->isRendererChangeConfirmationRequired());
    window.press(Qt::Key_Escape);
    EXPECT_EQ(options->rendererOption(), 0);
    EXPECT_FALSE(options->isRendererChangeConfirmationRequired());
}

TEST_F(OptionsMenu, TheButtonBarKeepsThePlayersOrder)
{
    options->setButtonBarOptions({3, 1});
    open();
    const auto shown = [this] { return options->buttonBarOptions(); };
    dialog.getButtonBar()->move(1, 0);
    EXPECT_THAT(shown(), ElementsAre(1, 3));
    dialog.getButtonBar()->show(2, true);
    EXPECT_THAT(shown(), ElementsAre(1, 3, 0));
    dialog.getButtonBar()->show(1, false);
    dialog.getButtonBar()->show(1, true);
    EXPECT_THAT(shown(), ElementsAre(1, 3, 0)) << "a hidden one keeps its place";
    window.press(Qt::Key_Escape);
    EXPECT_THAT(shown(), ElementsAre(3, 1));
}

TEST_F(OptionsMenu, TheSearchChoosesTheButtonThatItMeans)
{
    open();
    dialog.setCurrentPage(TOptionsMenuDialogController::InterfacePage);
    const struct {
        const char *words, *button;
    } cases[] = {
        {"quest tracker", "Open the quest tracker"}, {"buttons prey", "Open the prey dialog"}, {"buttons", ""}};
    for (const auto& [words, button] : cases) {
        dialog.search(words);
        const int row = window.value("barButtons", "currentIndex").toInt();
        EXPECT_EQ(dialog.getButtonBar()->getButtons().value(row).toMap()["open"].toString(), button) << words;
    }
}

TEST_F(OptionsMenu, HotkeysAreFoundByWhatLiesOnTheirButtons)
{
    THotkeySet preset = options->getCurrentHotkeySet();
    preset.actionBars.clear();
    THotkeyActionSetting& spell = preset.actionBarMapping(1, 5);
    spell.chatText = "exura";
    spell.sendAutomatically = true;
    preset.actionBarMapping(1, 6).chatText = "Hello";
    preset.actionBarMapping(2, 7).useObject = 100;
    options->storeCurrentHotkeySet(preset);
    open(input::EOptionsPage::Hotkeys);

    auto& page = *static_cast<THotkeysPage*>(dialog.getHotkeys());
    const struct {
        const char *sought, *found;
    } cases[] = {{"F5", "Button 1.05: Cast Mend Wounds"},    {"wounds", "Button 1.05: Cast Mend Wounds"},
                 {"exura", "Button 1.05: Cast Mend Wounds"}, {"hello", "Button 1.06: Say \"Hello\""},
                 {"2.07", "Button 2.07: Use this object"},   {"2.08", "Button 2.08"}};
    for (const auto& [sought, found] : cases) {
        page.filter(sought);
        ASSERT_EQ(page.countRows(), 1) << sought;
        EXPECT_EQ(static_cast<THotkeyRowModel*>(page.getRows())->index(0).data(THotkeyRowModel::Text), found);
    }

    page.filter("num+pgup");
    ASSERT_EQ(page.countRows(), 1);
    EXPECT_EQ(static_cast<THotkeyRowModel*>(page.getRows())->index(0).data(THotkeyRowModel::Text), "Go north-east");

    preset.removeActionBarMapping(1, 5);
    options->storeCurrentHotkeySet(preset);
    page.filter("F5");
    EXPECT_EQ(static_cast<THotkeyRowModel*>(page.getRows())->index(0).data(THotkeyRowModel::Text), "Button 1.05");
}

TEST_F(OptionsMenu, AKeyIsTakenFromWhateverHadIt)
{
    open(input::EOptionsPage::Hotkeys);
    auto& page = *static_cast<THotkeysPage*>(dialog.getHotkeys());
    auto& rows = *static_cast<THotkeyRowModel*>(page.getRows());
    const auto rowOf = [&](const QString& text) {
        int row = 0;
        while (row < rows.rowCount() && rows.index(row).data(THotkeyRowModel::Text) != text)
            ++row;
        return row;
    };
    const auto keysOf = [&](const char* text) {
        const QModelIndex row = rows.index(rowOf(text));
        return row.data(THotkeyRowModel::FirstKey).toString() + ", " + row.data(THotkeyRowModel::SecondKey).toString();
    };
    const auto record = [&](const char* text, int column, Qt::Key key, Qt::KeyboardModifiers modifiers = {}) {
        page.editKey(rowOf(text), column);
        QCoreApplication::processEvents();
        window.press(key, modifiers);
        click("Ok");
    };
    ASSERT_EQ(keysOf("Go north"), "W, ");
    EXPECT_EQ(keysOf("Previous channel"), "Shift+Tab, ");
    record("Go north", 1, Qt::Key_Q, Qt::ShiftModifier);
    EXPECT_EQ(keysOf("Go north"), "W, Q") << "without Shift, with which nobody walks";
    EXPECT_EQ(keysOf("Go north-west"), ", ");
    record("Go north", 0, Qt::Key_I);
    EXPECT_EQ(keysOf("Go north"), "I, Q");

    click("Go south");
    page.addText();
    window.type("Follow me!");
    window.press(Qt::Key_Return);
    QCoreApplication::processEvents();
    window.press(Qt::Key_1, Qt::ControlModifier);
    click("Ok");
    EXPECT_EQ(keysOf("Say \"Follow me!\""), "Ctrl+1, ");
    EXPECT_EQ(window.value("hotkeyTable", "currentIndex"), rowOf("Go south")) << "though a row has come above it";
    record("Copy text", 0, Qt::Key_1, Qt::ControlModifier);
    EXPECT_EQ(keysOf("Say \"Follow me!\""), ", ") << "it waits for another key";
    const auto& whileChatIsOn = options->getCurrentHotkeySet().bindings(true);
    const auto kept = std::ranges::find(whileChatIsOn, QKeySequence("Ctrl+1"), &config::THotkeyBinding::keySequence);
    EXPECT_EQ(kept, whileChatIsOn.end()) << "each mode has its own keys";
    record("Say \"Follow me!\"", 1, Qt::Key_2);
    page.removeKey(rowOf("Say \"Follow me!\""), 0);
    EXPECT_EQ(keysOf("Say \"Follow me!\""), ", ");
    page.removeKey(rowOf("Say \"Follow me!\""), 0);
    EXPECT_EQ(rowOf("Say \"Follow me!\""), rows.rowCount());

    click("Go north");
    window.press(Qt::Key_Return);
    EXPECT_TRUE(shows("Assign Hotkey"));
    for (int i = 0; i < 2; ++i)
        window.press(Qt::Key_Escape);
    EXPECT_FALSE(shows("Assign Hotkey"));
    EXPECT_EQ(keysOf("Go north"), "I, Q") << "whoever presses Esc twice wants to leave";
    window.press(Qt::Key_Return);
    window.press(Qt::Key_F9);
    window.press(Qt::Key_Return);
    EXPECT_EQ(keysOf("Go north"), "F9, Q");
    window.press(Qt::Key_Return);
    EXPECT_FALSE(dialog.isShown()) << "accepted";
    open(input::EOptionsPage::Hotkeys);

    page.filter("Go north");
    EXPECT_LT(rows.rowCount(), 5);
    click("Controls");
    click("Hotkeys");
    EXPECT_GT(rows.rowCount(), 5) << "as the empty field says";
}

TEST_F(OptionsMenu, AKeyIsSetForTheModeThatTheChatIsIn)
{
    const auto& page = *static_cast<THotkeysPage*>(dialog.getHotkeys());
    for (const bool isOn : {true, false, true}) {
        chatMode->toggleChatMode();
        open(input::EOptionsPage::Hotkeys);
        EXPECT_EQ(page.property("isForChatOn"), isOn);
        click(isOn ? "off" : "on");
        EXPECT_NE(page.property("isForChatOn"), isOn);
        search("go north");
        EXPECT_TRUE(shows("Keys while chat is"));
        click(isOn ? "on" : "off");
        EXPECT_EQ(page.property("isForChatOn"), isOn);
        click("Ok");
    }
}

TEST_F(OptionsMenu, PresetsAreMadeCopiedRenamedAndDeletedButForTheLast)
{
    open(input::EOptionsPage::Hotkeys);
    auto& page = *static_cast<THotkeysPage*>(dialog.getHotkeys());
    name(&THotkeysPage::copyPreset, "Anna");
    name(&THotkeysPage::renamePreset, "Knight");
    EXPECT_EQ(page.getPresets(), QStringList({"Anna", "Druid", "Knight", "Paladin", "Sorcerer"})) << "taken";
    EXPECT_TRUE(shows("There already is a preset \"Knight\"."));
    window.press(Qt::Key_Return);
    EXPECT_TRUE(shows("Knight")) << "asks again";
    window.press(Qt::Key_Escape);
    name(&THotkeysPage::renamePreset, "Anna");
    EXPECT_EQ(visibleShields().size(), 1u) << "it may keep its name";
    name(&THotkeysPage::renamePreset, "Bert");
    EXPECT_EQ(page.getPresets().at(page.getCurrentPreset()), "Bert");
    page.deletePreset();
    page.setCurrentPreset(2);
    window.press(Qt::Key_Return);
    EXPECT_EQ(page.getPresets(), QStringList({"Druid", "Knight", "Paladin", "Sorcerer"})) << "the one that was named";
    for (int i = 0; i < 6; ++i)
        window.press(Qt::Key_Tab);
    while (page.getPresets().size() > 1) {
        window.press(Qt::Key_Space);
        window.press(Qt::Key_Return);
    }
    EXPECT_EQ(window.focus(), "hotkeyPreset") << "the last one stays, and the button rests";
    page.deletePreset();
    EXPECT_EQ(visibleShields().size(), 1u) << "no question";
}

TEST_F(OptionsMenu, WhoeverArrangesPresetsKeepsHisActionBars)
{
    const auto bars = options->getCurrentHotkeySet().actionBars;
    open(input::EOptionsPage::Hotkeys);
    auto& page = *static_cast<THotkeysPage*>(dialog.getHotkeys());
    name(&THotkeysPage::addPreset, "Hunt");
    EXPECT_EQ(options->getCurrentHotkeySet().actionBars, bars);

    page.setCurrentPreset(0);
    page.deletePreset();
    window.press(Qt::Key_Return);
    EXPECT_EQ(options->getHotkeyOptions().currentHotkeySetName, "Knight") << "not the first one";

    name(&THotkeysPage::renamePreset, "Brave");
    EXPECT_EQ(page.getPresets(), QStringList({"Brave", "Hunt", "Paladin", "Sorcerer"}));
}

TEST_F(OptionsMenu, ALoadedBackupIsInForceAtOnce)
{
    // Options that are kept in a file.
    const auto stored = std::make_shared<TClientOptions>(installation.files);
    TOptionsMenuDialogController menu(stored, frameRate, installation.files, filters, chatMode,
                                      std::make_shared<minimap::TMinimapServices>(installation.files), view.engine(),
                                      window.root());
    const QTemporaryDir elsewhere;
    menu.getBackup()->askForFile = [&](auto...) { return elsewhere.filePath("backup.zip"); };
    stored->setBoolOption(QuickLogin, true);
    const TChatOptions chat{.channelsToReopen = {3}, .isChatModeOn = false};
    stored->setChatOptions(chat);
    menu.open(TOptionsMenuDialogController::BackupPage);
    menu.getBackup()->onSaveClicked();
    ASSERT_TRUE(eventually([&] { return !menu.getBackup()->getIsBusy(); }));
    stored->setBoolOption(QuickLogin, false);
    stored->setChatOptions({});
    stored->setStringOption(LoginEmailAddress, "changed@velmo.example");
    menu.getBackup()->onLoadClicked();
    QCoreApplication::processEvents();
    EXPECT_TRUE(stored->getBoolOption(QuickLogin));
    EXPECT_EQ(stored->chatOptions(), chat);
    menu.onCancelClicked();
    stored->save();
    const TClientOptions loaded(installation.files);
    EXPECT_TRUE(loaded.getBoolOption(QuickLogin));
    EXPECT_EQ(loaded.getStringOption(LoginEmailAddress), "") << "closing doesn't undo what was loaded";
}

TEST_F(OptionsMenu, TheFolderOfScreenshotsIsThereWhenItOpens)
{
    struct TFiles : shared::TVelmoFileSystemHelper {
        using TVelmoFileSystemHelper::TVelmoFileSystemHelper;
        void openFolderInFileBrowser(const QDir& folder) const override { EXPECT_TRUE(folder.exists()); }
    };
    const auto files =
        std::make_shared<TFiles>(installation.folder.path(), std::make_shared<shared::TFileSystemHelper>());
    TOptionsMenuDialogController menu(options, frameRate, files, filters, chatMode,
                                      std::make_shared<minimap::TMinimapServices>(files), view.engine(), window.root());
    menu.openScreenshotFolder();
    EXPECT_TRUE(QDir(installation.path("screenshots")).exists());
}

TEST_F(OptionsMenu, ADamagedBackupIsRefusedAndChangesNothing)
{
    const QTemporaryDir elsewhere;
    QFile damaged(elsewhere.filePath("backup.zip"));
    ASSERT_TRUE(damaged.open(QIODevice::WriteOnly));
    damaged.write("no backup");
    damaged.close();
    dialog.getBackup()->askForFile = [&](auto...) { return damaged.fileName(); };
    options->setBoolOption(QuickLogin, true);
    dialog.open(TOptionsMenuDialogController::BackupPage);
    click("Load ...");
    QCoreApplication::processEvents();
    EXPECT_FALSE(shows("From an Older Client")) << "a message stands before it";
    window.press(Qt::Key_Return);
    EXPECT_TRUE(shows("From an Older Client"));
    EXPECT_TRUE(options->getBoolOption(QuickLogin));
}

TEST_F(OptionsMenu, ABackupGetsItsSuffixAndReplacesNothingUnasked)
{
    const QTemporaryDir folder;
    const QString typed = folder.filePath("from 27.12"), full = typed + ".zip";
    QStringList proposals;
    dialog.getBackup()->askForFile = [&](auto, const QString& proposal) {
        proposals += proposal;
        return proposals.size() == 3 ? QString() : typed;
    };
    const auto save = [this] {
        dialog.getBackup()->onSaveClicked();
        dialog.getBackup()->onSaveClicked();
        ASSERT_TRUE(eventually([this] { return !dialog.getBackup()->getIsBusy(); }));
    };
    save();
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("from 27.12.zip"));
    EXPECT_EQ(proposals.size(), 1) << "a double click asks once";

    const QDateTime before = QFileInfo(full).lastModified();
    save();
    EXPECT_EQ(proposals.size(), 3);
    EXPECT_EQ(proposals.back(), full) << "the dialog of the system then asks whether to replace it";
    EXPECT_EQ(QFileInfo(full).lastModified(), before);
}

TEST_F(OptionsMenu, MayCloseWhileTheSystemAsksForAFile)
{
    dialog.getBackup()->askForFile = [this](auto...) {
        // As when the session ends meanwhile.
        dialog.close();
        deleteReleasedItems();
        return QString();
    };
    dialog.open(TOptionsMenuDialogController::BackupPage);
    click("Save ...");
    QCoreApplication::processEvents();
    EXPECT_FALSE(dialog.isShown());
}

TEST_F(OptionsMenu, ABackupIsWholeThoughTheClientEndsMeanwhile)
{
    const QTemporaryDir elsewhere;
    const QString file = elsewhere.filePath("backup.zip");
    installation.write("minimap/explored.png", QByteArray(20'000'000, 'm'));
    {
        TOptionsMenuDialogController menu(options, frameRate, installation.files, filters, chatMode,
                                          std::make_shared<minimap::TMinimapServices>(installation.files),
                                          view.engine(), window.root());
        menu.getBackup()->askForFile = [&](auto...) { return file; };
        menu.getBackup()->onSaveClicked();
        QCoreApplication::processEvents();
    }
    const TInstallation other(QDir::tempPath() + "/other");
    loadBackup(file, other.folder.path());
    EXPECT_EQ(other.read("minimap/explored.png").size(), 20'000'000);
}

TEST_F(OptionsMenu, EveryOptionIsChangedByKeyboardAlone)
{
    for (const TOptionPage& page : optionPages())
        for (const TOptionGroup& group : page.groups)
            for (const TOptionRow& row : group.rows)
                if (row.needs && row.needs->option != ControlSchemeIndex)
                    options->setBoolOption(row.needs->option, row.needs->value);

    std::set<int> changed;
    QObject::connect(options.get(), &TClientOptions::optionChanged, &dialog,
                     [&](int option) { changed.insert(option); });
    for (int page = 0; page < std::ssize(optionPages()); ++page) {
        SCOPED_TRACE(optionPages()[page].sign);
        std::set<int> expected;
        for (const TOptionGroup& group : optionPages()[page].groups)
            for (const TOptionRow& row : group.rows)
                expected.insert(row.option);

        open();
        dialog.setCurrentPage(page);
        view.grabWindow();
        changed.clear();
        std::set<const QQuickItem*> visited;
        while (true) {
            window.press(Qt::Key_Tab);
            QQuickItem* const item = view.activeFocusItem();
            ASSERT_TRUE(item && item->isVisible() && visibleContent()->isAncestorOf(item));
            if (!visited.insert(item).second)
                break;
            const bool isButton = item->property("primary").isValid();
            if (item->objectName() == "optionsPages" || isButton)
                continue;
            // There and back again, whatever it is.
            const bool isCheckBox = item->property("picture") == "check";
            for (const Qt::Key key : isCheckBox ? std::vector{Qt::Key_Space, Qt::Key_Space}
                                                : std::vector{Qt::Key_Right, Qt::Key_Left, Qt::Key_Down, Qt::Key_Up})
                window.press(key);
            EXPECT_EQ(view.activeFocusItem(), item);
        }
        EXPECT_EQ(changed, expected);
        window.press(Qt::Key_Escape);
    }
}

TEST_F(OptionsMenu, KeysOfAnOpenListStayInIt)
{
    open();
    const int before = options->getIntOption(ControlSchemeIndex);
    for (int i = 0; i < 2; ++i)
        window.press(Qt::Key_Tab);
    window.press(Qt::Key_Space);
    window.press(Qt::Key_Down);
    window.press(Qt::Key_Return);
    EXPECT_TRUE(dialog.isShown());
    EXPECT_NE(options->getIntOption(ControlSchemeIndex), before);
    window.press(Qt::Key_Space);
    window.press(Qt::Key_Escape);
    EXPECT_TRUE(dialog.isShown());
    window.press(Qt::Key_Escape);
    EXPECT_FALSE(dialog.isShown());
    EXPECT_EQ(options->getIntOption(ControlSchemeIndex), before);
}

TEST_F(OptionsMenu, TheKeyboardIsNeverLeftOnAPageThatTheSearchHides)
{
    const auto typeWords = [this] {
        window.press(Qt::Key_F, Qt::ControlModifier);
        window.type("loot");
    };
    open(input::EOptionsPage::Hotkeys);
    typeWords();
    window.press(Qt::Key_Tab);
    EXPECT_EQ(dialog.property("searchText"), "loot") << "before the next stop is looked for";

    dialog.setCurrentPage(TOptionsMenuDialogController::HotkeysPage);
    view.grabWindow();
    typeWords();
    static_cast<THotkeysPage*>(dialog.getHotkeys())->editKey(1, 0);
    EXPECT_TRUE(eventually([this] { return dialog.property("searchText") == "loot"; })) << "below the recorder";
    for (int i = 0; i < 2; ++i)
        window.press(Qt::Key_F5);
    EXPECT_TRUE(eventually([this] { return window.focus() == "optionsSearch"; }));
    // What is still being made when the engine goes would be a leak.
    EXPECT_TRUE(eventually([this] {
        view.grabWindow();
        return shows("Tracked loot");
    }));
}
