#include "config/clientoptions.h"
#include "config/installation.h"
#include "fulldisk.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QJsonDocument>
#include <QSignalSpy>

using namespace velmo::config;

namespace {

constexpr char OptionsFile[] = "conf/clientoptions.json";

QJsonDocument savedDocument(const TInstallation& installation)
{
    return QJsonDocument::fromJson(installation.read(OptionsFile));
}

THotkeyActionSetting says(const QString& text)
{
    THotkeyActionSetting setting;
    setting.chatText = text;
    return setting;
}

}

TEST(ClientOptions, AreReadAndSetInTheirOwnType)
{
    const struct {
        EClientOption option;
        QVariant set;
        QVariant held;
    } cases[] = {
        {EClientOption::QuickLogin, 1, true},
        {EClientOption::FrameRateLimit, 59.6, 60},
        {EClientOption::LightAmbientLevel, 0.5, 0.5f},
        {EClientOption::LoginEmailAddress, "a@b.example", "a@b.example"},
    };
    TClientOptions options;
    for (const auto& c : cases) {
        options.setOption(c.option, c.set);
        EXPECT_EQ(options.getOption(c.option), c.held) << c.option;
        EXPECT_EQ(options.getOption(c.option).type(), c.held.type()) << c.option;
    }
}

TEST(ClientOptions, ComeBackAsTheyWereSaved)
{
    const TInstallation installation;
    const QDateTime highlight = QDateTime::fromMSecsSinceEpoch(1600000000123);
    THotkeyOptions hotkeys;
    TClientWindowOptions window;
    {
        TClientOptions options(installation.files);
        options.setBoolOption(EClientOption::QuickLogin, true);
        options.setIntOption(EClientOption::MapWindowHeight, 600);
        options.setFloatOption(EClientOption::LightAmbientLevel, 0.1f);
        options.setStringOption(EClientOption::LoginEmailAddress, "a@b.example");
        options.setDateTimeOption(EClientOption::TournamentButtonLastHighlightDateTime, highlight);
        window = {"HDMI-1", -5, 7, 1300, 800, true, false};
        options.setClientWindowOptions(window);
        options.setChatOptions({{1, 65535}, false, true});
        options.setWhiteBlacklistOptions({{"Anna"}, {"Bert", "Carl"}});
        options.setSurveyInvitationOptions({12, 2});
        options.setButtonBarOptions({3, 1});
        options.setPinnedCharacters({QByteArray(32, '\xfe'), QByteArray(32, '\0')});
        options.setRendererChangeConfirmationRequired(true);
        hotkeys = options.getHotkeyOptions();
        hotkeys.selectHotkeySetByIndex(3);
        options.setHotkeyOptions(hotkeys);
        options.save();
    }
    const TClientOptions options(installation.files);
    EXPECT_FALSE(options.isConfigurationInvalid());
    EXPECT_TRUE(options.getBoolOption(EClientOption::QuickLogin));
    EXPECT_EQ(options.getIntOption(EClientOption::MapWindowHeight), 600);
    EXPECT_EQ(options.getFloatOption(EClientOption::LightAmbientLevel), 0.1f);
    EXPECT_EQ(options.getStringOption(EClientOption::LoginEmailAddress), "a@b.example");
    EXPECT_EQ(options.getDateTimeOption(EClientOption::TournamentButtonLastHighlightDateTime), highlight);
    EXPECT_EQ(options.clientWindowOptions(), window);
    EXPECT_EQ(options.chatOptions(), (TChatOptions{{1, 65535}, false, true}));
    EXPECT_EQ(options.whiteBlacklistOptions(), (TWhiteBlacklistOptions{{"Anna"}, {"Bert", "Carl"}}));
    EXPECT_EQ(options.surveyInvitationOptions(), (TSurveyInvitationOptions{12, 2}));
    EXPECT_EQ(options.buttonBarOptions(), (std::vector<int>{3, 1}));
    EXPECT_EQ(options.pinnedCharacters(), (std::set{QByteArray(32, '\xfe'), QByteArray(32, '\0')}));
    EXPECT_TRUE(options.isRendererChangeConfirmationRequired());
    EXPECT_EQ(options.getHotkeyOptions(), hotkeys);
}

TEST(ClientOptions, KnowTheirNumbersAndTypes)
{
    const TClientOptions options;
    EXPECT_TRUE(options.getBoolOption(31));
    EXPECT_EQ(options.getFloatOption(29), 0.8f);
    EXPECT_EQ(options.getIntOption(108 - 29), 0);
    for (const int wrong : {-1, 86, 10000, 32})
        EXPECT_THROW(options.getBoolOption(wrong), std::out_of_range) << wrong;
    EXPECT_THROW(options.getIntOption(108), std::out_of_range);
}

TEST(ClientOptions, TakeDefaultsForWrongTypesAndKeepUnknownKeys)
{
    const TInstallation installation;
    installation.write(OptionsFile, R"({
        "options": {"quickLogin": "yes", "mapWindowHeight": 10.5, "lightAmbientLevel": true,
                    "loginEmailAddress": 5, "vSyncEnabled": false, "optionOfTomorrow": 3},
        "clientWindowOptions": [1, 2], "buttonBarOptions": "all", "recordOfTomorrow": {"a": [1]},
        "chatOptions": {"channelsToReopen": [4, "x", 5], "futureFlag": true}
    })");
    TClientOptions options(installation.files);
    const TClientOptions defaults;
    EXPECT_FALSE(options.isConfigurationInvalid());
    EXPECT_FALSE(options.getBoolOption(EClientOption::QuickLogin));
    EXPECT_EQ(options.getIntOption(EClientOption::MapWindowHeight),
              defaults.getIntOption(EClientOption::MapWindowHeight));
    EXPECT_EQ(options.getFloatOption(EClientOption::LightAmbientLevel), 0.25f);
    EXPECT_EQ(options.getStringOption(EClientOption::LoginEmailAddress), "");
    EXPECT_FALSE(options.getBoolOption(EClientOption::VSyncEnabled)) << "the sound neighbour";
    EXPECT_EQ(options.clientWindowOptions(), TClientWindowOptions());
    EXPECT_EQ(options.buttonBarOptions(), defaults.buttonBarOptions());
    EXPECT_EQ(options.chatOptions().channelsToReopen, (std::vector<quint16>{4, 5}));

    options.save();
    const QJsonDocument saved = savedDocument(installation);
    EXPECT_EQ(saved["options"]["optionOfTomorrow"], 3);
    EXPECT_EQ(saved["recordOfTomorrow"]["a"][0], 1);
    EXPECT_EQ(saved["chatOptions"]["futureFlag"], true);
    EXPECT_EQ(saved["options"]["quickLogin"], "yes") << "until the player changes it";
}

TEST(ClientOptions, KeepADamagedFileBeforeTheyReplaceIt)
{
    for (const QByteArray damaged : {"{\"options\": {\"quickLogin\": tr", "[1]", "\x01\x02"}) {
        const TInstallation installation;
        installation.write(OptionsFile, damaged);
        TClientOptions options(installation.files);
        EXPECT_TRUE(options.isConfigurationInvalid());
        EXPECT_FALSE(options.configurationErrorText().isEmpty());
        EXPECT_EQ(installation.read(OptionsFile), damaged) << "nothing is written by reading";

        options.save();
        EXPECT_EQ(installation.read("conf/clientoptions.json.invalid"), damaged);
        EXPECT_TRUE(savedDocument(installation)["options"].isObject());

        options.save();
        EXPECT_EQ(installation.read("conf/clientoptions.json.invalid"), damaged) << "not overwritten by our own";

        installation.write(OptionsFile, "{damaged again");
        TClientOptions(installation.files).save();
        EXPECT_EQ(installation.read("conf/clientoptions.json.invalid"), damaged);
        EXPECT_EQ(installation.read("conf/clientoptions.json.invalid2"), "{damaged again");
    }
}

TEST(ClientOptions, LeaveTheFileAloneWhenADamagedOneCannotBeKept)
{
    const TInstallation installation;
    installation.write(OptionsFile, "{damaged");
    QDir(installation.path("conf")).mkpath("clientoptions.json.invalid/in the way");
    TClientOptions options(installation.files);
    QSignalSpy failed(&options, &TClientOptions::failedToSaveClientOptions);
    options.save();
    EXPECT_EQ(failed.count(), 1);
    EXPECT_EQ(installation.read(OptionsFile), "{damaged");
}

TEST(ClientOptions, LoseNothingWhenTheDiskIsFull)
{
    const TInstallation installation;
    TClientOptions options(installation.files);
    options.save();
    const QByteArray old = installation.read(OptionsFile);
    options.setBoolOption(EClientOption::QuickLogin, true);
    QSignalSpy failed(&options, &TClientOptions::failedToSaveClientOptions);

    {
        const TFullDisk fullDisk(1000);
        options.save();
    }

    ASSERT_EQ(failed.count(), 1);
    EXPECT_TRUE(failed[0][0].toString().startsWith("Velmo could not save your configuration:\n"));
    EXPECT_EQ(installation.read(OptionsFile), old);
}

TEST(ClientOptions, LeaveAloneWhatAnotherClientHasChanged)
{
    const TInstallation installation;
    TClientOptions(installation.files).save();
    TClientOptions first(installation.files), second(installation.files);
    first.setBoolOption(EClientOption::QuickLogin, true);
    THotkeyOptions hotkeys = first.getHotkeyOptions();
    const QString removed = hotkeys.hotkeySets.begin()->first;
    hotkeys.hotkeySets.erase(removed);
    first.setHotkeyOptions(hotkeys);
    first.save();
    const QByteArray saved = installation.read(OptionsFile);
    second.save();
    EXPECT_EQ(installation.read(OptionsFile), saved) << "nothing was changed there";

    second.setIntOption(EClientOption::MapWindowHeight, 601);
    second.save();
    first.setIntOption(EClientOption::MapWindowHeight, 602);
    first.save();
    const TClientOptions last(installation.files);
    EXPECT_TRUE(last.getBoolOption(EClientOption::QuickLogin));
    EXPECT_EQ(last.getIntOption(EClientOption::MapWindowHeight), 602);
    EXPECT_FALSE(last.getHotkeyOptions().hotkeySets.contains(removed));
}

TEST(ClientOptions, JoinTheirListsWithThoseOfAnotherClient)
{
    const TInstallation installation;
    {
        TClientOptions options(installation.files);
        options.setWhiteBlacklistOptions({{"Anna", "Bert"}, {}});
        options.setPinnedCharacters({"a", "b"});
        options.setButtonBarOptions({1, 2, 3});
        options.save();
    }
    TClientOptions first(installation.files), second(installation.files);
    const QString preset = first.getHotkeyOptions().currentHotkeySetName;
    const auto bind = [&](TClientOptions& options, Qt::Key key, const QString& text) {
        THotkeySet set = options.getCurrentHotkeySet();
        std::erase_if(set.chatOff, [&](const THotkeyBinding& bound) { return bound.keySequence == key; });
        set.chatOff.push_back({key, says(text)});
        set.actionBarMapping(2, key == Qt::Key_Y ? 7 : 8).chatText = text;
        options.storeCurrentHotkeySet(set);
    };
    first.setWhiteBlacklistOptions({{"Bert", "Carl"}, {}});
    first.setPinnedCharacters({"b", "c"});
    first.setButtonBarOptions({1, 3, 4});
    bind(first, Qt::Key_Y, "of the first");
    bind(first, Qt::Key_F1, "of the first");
    first.save();

    second.setWhiteBlacklistOptions({{"Anna", "Bert", "Dora"}, {"Emil"}});
    second.setPinnedCharacters({"a", "b", "d"});
    second.setButtonBarOptions({3, 2, 1});
    bind(second, Qt::Key_F1, "of the second");
    second.save();

    TClientOptions last(installation.files);
    EXPECT_EQ(last.whiteBlacklistOptions(), (TWhiteBlacklistOptions{{"Bert", "Dora", "Carl"}, {"Emil"}}));
    EXPECT_EQ(last.pinnedCharacters(), (std::set<QByteArray>{"b", "c", "d"}));
    EXPECT_EQ(last.buttonBarOptions(), (std::vector<int>{3, 1, 4}));
    const THotkeySet& set = last.getCurrentHotkeySet();
    const auto textOf = [&](Qt::Key key) {
        const auto found = std::ranges::find(set.chatOff, QKeySequence(key), &THotkeyBinding::keySequence);
        return found == set.chatOff.end() ? QString() : found->setting.chatText;
    };
    EXPECT_EQ(textOf(Qt::Key_Y), "of the first");
    EXPECT_EQ(textOf(Qt::Key_F1), "of the second");
    EXPECT_EQ(set.actionBarMapping(2, 7).chatText, "of the first");
    EXPECT_EQ(set.actionBarMapping(2, 8).chatText, "of the second");
    EXPECT_EQ(set.chatOff.size(), first.getCurrentHotkeySet().chatOff.size());

    // A deleted preset stays away, or comes back whole if it was changed here.
    THotkeyOptions hotkeys = last.getHotkeyOptions();
    hotkeys.hotkeySets.erase(preset);
    hotkeys.selectHotkeySetByIndex(0);
    last.setHotkeyOptions(hotkeys);
    last.save();
    second.setBoolOption(EClientOption::QuickLogin, true);
    second.save();
    EXPECT_FALSE(TClientOptions(installation.files).getHotkeyOptions().hotkeySets.contains(preset));
    bind(second, Qt::Key_F2, "new");
    second.save();
    EXPECT_EQ(TClientOptions(installation.files).getHotkeyOptions().hotkeySets.at(preset),
              second.getCurrentHotkeySet());
}

TEST(ClientOptions, JoinHotkeysWithoutAKey)
{
    struct {
        const char* what;
        QStringList ofFirst, ofSecond, joined;
    } const cases[] = {
        {"both add one", {"a", "b", "c"}, {"a", "b", "d"}, {"a", "b", "d", "c"}},
        {"both add the same", {"a", "b", "c"}, {"a", "b", "c"}, {"a", "b", "c"}},
        {"the first deletes one", {"b"}, {"a", "b", "c"}, {"b", "c"}},
        {"the second deletes one", {"a", "b", "c"}, {"b"}, {"b", "c"}},
        {"both change one", {"A", "b"}, {"a", "B"}, {"B", "A"}},
        {"one stands there twice", {"a", "b", "c"}, {"a", "a", "b"}, {"a", "a", "b", "c"}},
    };
    for (const auto& c : cases) {
        const TInstallation installation;
        // An older client didn't write what is so by default.
        installation.write(OptionsFile, R"({"hotkeyOptions": {"hotkeySets": {"Mine": {"chatOn": [
            {"keysequence": "", "actionsetting": {"chatText": "a"}},
            {"keysequence": "", "actionsetting": {"chatText": "b"}}]}}}})");
        TClientOptions first(installation.files), second(installation.files);
        const auto save = [](TClientOptions& options, const QStringList& texts, Qt::Key key) {
            THotkeySet set;
            for (const QString& text : texts)
                set.chatOn.push_back({{}, says(text)});
            set.chatOn.push_back({key, says("with a key")});
            options.storeCurrentHotkeySet(set);
            options.save();
        };
        // The second time only another key differs.
        for (const Qt::Key key : {Qt::Key_F1, Qt::Key_F2}) {
            save(first, c.ofFirst, key);
            save(second, c.ofSecond, key);
        }
        const TClientOptions last(installation.files);
        QStringList joined;
        for (const THotkeyBinding& binding : last.getCurrentHotkeySet().chatOn)
            if (binding.keySequence.isEmpty())
                joined += binding.setting.chatText;
        EXPECT_EQ(joined, c.joined) << c.what << ": " << joined.join(' ').toStdString();
    }
}

TEST(ClientOptions, KeepWhatANewerClientHasWrittenInAPreset)
{
    const TInstallation installation;
    const QByteArray file = R"({"hotkeyOptions": {"hotkeySets": {"Mine": {
        "chatOff": [{"keysequence": "ctrl+1", "actionsetting": {"action": "Copy", "times": 3}},
                    {"keysequence": "F1", "actionsetting": {"dance": "tango"}},
                    {"keysequence": "Paddle 2", "actionsetting": {"action": "Copy"}},
                    {"keysequence": "F3", "actionsetting": {"action": "Paste"}}],
        "actionBarOptions": {"mappings": [{"actionBar": 1, "actionButton": 2, "actionsetting": {"dance": "polka"}}],
                             "columns": 3},
        "gamepad": ["A", "B"]}}}})";
    installation.write(OptionsFile, file);
    TClientOptions options(installation.files);
    options.save();
    EXPECT_EQ(savedDocument(installation), QJsonDocument::fromJson(file)) << "nothing was changed here";

    THotkeySet set = options.getCurrentHotkeySet();
    set.chatOff.pop_back();
    set.chatOff.push_back({Qt::Key_F4, says("Hi")});
    set.actionBarMapping(1, 1).action = "Cut";
    options.storeCurrentHotkeySet(set);
    options.save();
    const QByteArray expected =
        R"({"chatOff": [{"keysequence": "ctrl+1", "actionsetting": {"action": "Copy", "times": 3}},
                    {"keysequence": "F4", "actionsetting": {"chatText": "Hi", "sendAutomatically": false}},
                    {"keysequence": "F1", "actionsetting": {"dance": "tango"}},
                    {"keysequence": "Paddle 2", "actionsetting": {"action": "Copy"}}],
        "actionBarOptions": {"mappings": [{"actionBar": 1, "actionButton": 1, "actionsetting": {"action": "Cut"}},
                                          {"actionBar": 1, "actionButton": 2, "actionsetting": {"dance": "polka"}}],
                             "columns": 3},
        "gamepad": ["A", "B"]})";
    const QJsonDocument saved = savedDocument(installation);
    EXPECT_EQ(saved["hotkeyOptions"]["hotkeySets"]["Mine"], QJsonDocument::fromJson(expected).object())
        << saved.toJson().toStdString();
}

TEST(ClientOptions, TakeOverAFileThatWasLoaded)
{
    const TInstallation installation;
    TClientOptions options(installation.files);
    const TClientWindowOptions window{"HDMI-1", -5, 7, 1300, 800, true, false};
    options.setClientWindowOptions(window);
    options.setBoolOption(EClientOption::QuickLogin, true);
    options.setPinnedCharacters({"a"});
    options.save();
    installation.write(OptionsFile, R"({"hotkeyOptions": {"hotkeySets": {"Mine": {
        "chatOff": [{"keysequence": "F1", "actionsetting": {"action": "Copy", "times": 3}}]}}}})");
    options.reload();
    EXPECT_FALSE(options.getBoolOption(EClientOption::QuickLogin)) << "the default";
    EXPECT_TRUE(options.pinnedCharacters().empty());
    EXPECT_EQ(options.getHotkeyOptions().hotkeySetNames(), QStringList("Mine"));
    EXPECT_EQ(options.clientWindowOptions(), window);
    options.save();
    EXPECT_EQ(
        savedDocument(installation)["hotkeyOptions"]["hotkeySets"]["Mine"]["chatOff"][0]["actionsetting"]["times"], 3);
}

TEST(ClientOptions, ShowTheBarButtonsOfTheList)
{
    const TInstallation installation;
    installation.write(OptionsFile, R"({"buttonBarOptions": [3, 900, 1],
        "hiddenBarButtons": [0, 2, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16]})");
    TClientOptions options(installation.files);
    EXPECT_EQ(options.buttonBarOptions(), (std::vector<int>{3, 1}));

    options.setButtonBarOptions({3, 1, 18});
    options.save();
    EXPECT_EQ(TClientOptions(installation.files).buttonBarOptions(), (std::vector<int>{3, 1, 18}));
    EXPECT_EQ(savedDocument(installation)["buttonBarOptions"], (QJsonArray{3, 1, 18, 900}))
        << "a newer client knows the last one";
}

TEST(ClientOptions, KeepTheOlderCopyOfADamagedFileUntilTheNewOneIsComplete)
{
    const TInstallation installation;
    const QByteArray damaged(5000, '{');
    installation.write(OptionsFile, damaged);
    installation.write(QString(OptionsFile) + ".invalid", "older");
    TClientOptions options(installation.files);
    {
        const TFullDisk disk(1000);
        options.save();
    }
    EXPECT_EQ(installation.read(QString(OptionsFile) + ".invalid"), "older");
    EXPECT_EQ(installation.read(OptionsFile), damaged);
}

TEST(ClientOptions, TakeTheDefaultForAFractionThatIsTooLarge)
{
    const TInstallation installation;
    installation.write(OptionsFile, R"({"options": {"lightAmbientLevel": 1e300}})");
    EXPECT_EQ(TClientOptions(installation.files).getFloatOption(EClientOption::LightAmbientLevel), 0.25f);
}

TEST(ClientOptions, KeepNumbersWithinTheirLimits)
{
    const TInstallation installation;
    installation.write(OptionsFile, R"({"options": {"controlSchemeIndex": 0, "lootSchemeIndex": 9, "frameRateLimit": 0,
        "keyboardDelayMs": 100000, "antialiasingMode": -1, "colorizeLootStyle": 3, "lightAmbientLevel": 1.5}})");
    TClientOptions options(installation.files);
    struct {
        EClientOption option;
        int value;
    } const cases[] = {{EClientOption::ControlSchemeIndex, 1}, {EClientOption::LootSchemeIndex, 2},
                       {EClientOption::FrameRateLimit, 10},    {EClientOption::KeyboardDelayMs, 1000},
                       {EClientOption::AntialiasingMode, 0},   {EClientOption::ColorizeLootStyle, 2}};
    for (const auto& c : cases)
        EXPECT_EQ(options.getIntOption(c.option), c.value) << c.option;
    EXPECT_EQ(options.getFloatOption(EClientOption::LightAmbientLevel), 1);

    QSignalSpy changed(&options, &TClientOptions::optionChanged);
    options.setIntOption(EClientOption::ControlSchemeIndex, -5);
    EXPECT_EQ(changed.count(), 0) << "it is the lowest already";
}

TEST(ClientOptions, GatherTheSignalsOfGroups)
{
    TClientOptions options;
    QSignalSpy changed(&options, &TClientOptions::optionChanged);
    QSignalSpy hud(&options, &TClientOptions::creatureHUDRenderProviderOptionsChanged);
    QSignalSpy window(&options, &TClientOptions::gameWindowControllerOptionsChanged);
    QSignalSpy map(&options, &TClientOptions::mapWindowControllerOptionsChanged);

    options.setBoolOption(EClientOption::CreatureShowName, false);
    options.setBoolOption(EClientOption::CreatureShowName, false);
    options.setBoolOption(EClientOption::PlayerShowName, false);
    options.setIntOption(EClientOption::AntialiasingMode, 0);
    EXPECT_EQ(changed.count(), 3) << "at once, and only for changes";
    EXPECT_EQ(changed[0][0], 63);
    EXPECT_EQ(hud.count(), 0);

    QCoreApplication::processEvents();
    EXPECT_EQ(hud.count(), 1);
    EXPECT_EQ(window.count(), 1);
    EXPECT_EQ(map.count(), 1);

    options.setBoolOption(EClientOption::PlayerShowName, true);
    QCoreApplication::processEvents();
    EXPECT_EQ(hud.count(), 2);
    EXPECT_EQ(map.count(), 1);
}

TEST(ClientOptions, TellChangedRecordsAtOnce)
{
    TClientOptions options;
    QSignalSpy hotkeys(&options, &TClientOptions::hotkeyOptionsChanged);
    QSignalSpy pinned(&options, &TClientOptions::characterSelectionControllerOptionsChanged);
    THotkeySet set = options.getCurrentHotkeySet();
    options.storeCurrentHotkeySet(set);
    EXPECT_EQ(hotkeys.count(), 0);
    set.actionBarMapping(2, 50).chatText = "hello";
    options.storeCurrentHotkeySet(set);
    EXPECT_EQ(hotkeys.count(), 1);
    options.setPinnedCharacters({"x"});
    options.setPinnedCharacters({"x"});
    EXPECT_EQ(pinned.count(), 1);
}
