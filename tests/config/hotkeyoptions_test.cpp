#include "config/hotkeyoptions.h"
#include "config/hotkeytexts.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace velmo::config;

namespace {

THotkeyActionSetting action(const QString& name)
{
    THotkeyActionSetting setting;
    setting.action = name;
    return setting;
}

}

TEST(HotkeyOptions, GiveNewPlayersAPresetForEachVocation)
{
    const THotkeyOptions& options = THotkeyOptions::defaults();
    EXPECT_EQ(options.hotkeySetNames(), (QStringList{"Druid", "Knight", "Paladin", "Sorcerer"}));
    QFile file(":/conf/hotkeys.json");
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    const QJsonValue shared = QJsonDocument::fromJson(file.readAll())["hotkeySets"]["GlobalShortcuts"];
    for (const auto& [name, set] : options.hotkeySets) {
        EXPECT_EQ(int(set.chatOff.size()), shared["chatOff"].toArray().size()) << "all can be read";
        EXPECT_EQ(int(set.chatOn.size()), shared["chatOn"].toArray().size());
        EXPECT_FALSE(set.chatOff.empty() || set.chatOn.empty());
        for (const bool isChatOn : {false, true})
            for (const THotkeyBinding& binding : set.bindings(isChatOn))
                EXPECT_EQ(binding.keySequence.count(), 1) << binding.setting.action.toStdString();
    }
    const THotkeySet& druid = options.hotkeySets.at("Druid");
    EXPECT_EQ(druid.actionBars.at(1).size(), 5u);
    EXPECT_EQ(druid.actionBars.at(1).at(5).chatText, "exevo infir frigo hur");
    EXPECT_EQ(druid.actionBars.at(1).at(1).useType, EHotkeyUseObjectType::UseOnYourself);

    const std::vector<QKeySequence> enter = options.keySequencesForActionSetting(action("PressEnterInChat"), true);
    EXPECT_EQ(enter, (std::vector<QKeySequence>{Qt::Key_Return, int(Qt::KeypadModifier) + Qt::Key_Enter}));
    EXPECT_EQ(options.keySequencesForActionSetting(action(actionButtonTriggerActionName(1, 12)), false),
              std::vector<QKeySequence>{Qt::Key_F12});
}

TEST(HotkeyOptions, ComeBackFromTheirFile)
{
    THotkeyOptions options = THotkeyOptions::defaults();
    options.setCurrentHotkeySet("Anna");
    THotkeyActionSetting equip;
    equip.useObject = 3031;
    equip.useType = EHotkeyUseObjectType::Equip;
    equip.useEquipSmartMode = true;
    equip.liquidType = 0;
    options.bindKeySequence("Anna", true, QKeySequence("Ctrl+Shift+1"), equip);
    options.hotkeySets["Anna"].actionBarMapping(2, 50) = equip;

    THotkeyOptions read;
    read.readJson(options.toJson());
    EXPECT_EQ(read, options);
}

TEST(HotkeyOptions, LeaveOutOnlyTheBadEntries)
{
    const QByteArray file = R"({"currentHotkeySetName": "gone", "hotkeySets": {"Mine": {"chatOff": [
        {"keysequence": "F1", "actionsetting": {"chatText": "%1"}},
        {"keysequence": "no such key", "actionsetting": {"action": "Copy"}},
        {"keysequence": "F2", "actionsetting": {}},
        {"keysequence": "F3", "actionsetting": {"action": "Copy", "useObject": 3}}, 5],
        "actionBarOptions": {"mappings": [{"actionBar": 1, "actionButton": -1, "actionsetting": {"action": "Copy"}}]}}}})";
    THotkeyOptions options = THotkeyOptions::defaults();
    options.readJson(QJsonDocument::fromJson(QByteArray(file).replace("%1", QByteArray(256, 'x'))).object());
    ASSERT_EQ(options.hotkeySetNames(), QStringList("Mine"));
    EXPECT_EQ(options.currentHotkeySetName, "Mine");
    const THotkeySet& set = options.hotkeySets["Mine"];
    EXPECT_EQ(set.chatOff, (std::vector<THotkeyBinding>{{Qt::Key_F3, action("Copy")}}));
    EXPECT_TRUE(set.actionBars.empty());
}

TEST(HotkeyOptions, SwapButtonsAndForgetEmptyOnes)
{
    THotkeySet set;
    set.actionBarMapping(1, 1) = action("Copy");
    set.swapActionBarMappings(1, 1, 2, 7);
    EXPECT_EQ(set.actionBars.size(), 1u);
    EXPECT_EQ(set.actionBarMapping(2, 7), action("Copy"));
    set.removeActionBarMapping(2, 7);
    set.removeActionBarMapping(3, 3);
    EXPECT_EQ(set, THotkeySet());
}

TEST(HotkeyOptions, TellTheOccupiedKeys)
{
    THotkeyOptions options;
    options.setCurrentHotkeySet("Mine");
    options.bindKeySequence("Mine", false, Qt::Key_F1, action("Copy"));
    options.bindKeySequence("Mine", false, Qt::Key_F2, action("Copy"));
    options.removeKeySequence("Mine", false, Qt::Key_F1);

    const auto isOccupied = [&](const QKeySequence& key, bool withCtrl) {
        const auto occupied = options.occupiedKeySequences("Mine", false, withCtrl, false, false);
        return std::find(occupied.begin(), occupied.end(), key) != occupied.end();
    };
    EXPECT_FALSE(isOccupied(Qt::Key_F1, true));
    EXPECT_TRUE(isOccupied(Qt::Key_F2, true));
    EXPECT_TRUE(isOccupied(QKeySequence("Ctrl+Up"), true));
    EXPECT_FALSE(isOccupied(QKeySequence("Ctrl+Up"), false));
}

TEST(HotkeyOptions, KeepATextWhoseKeyWasTaken)
{
    THotkeyActionSetting text;
    text.chatText = "Follow me!";
    THotkeyOptions options;
    options.setCurrentHotkeySet("Mine");
    options.bindKeySequence("Mine", true, Qt::Key_F1, text);
    options.bindKeySequence("Mine", true, Qt::Key_F2, text);
    options.removeKeySequence("Mine", true, Qt::Key_F1);
    options.removeKeySequence("Mine", true, Qt::Key_F2);

    THotkeyOptions stored;
    stored.readJson(options.toJson());
    EXPECT_EQ(stored.hotkeySets["Mine"].chatOn, std::vector({THotkeyBinding{{}, text}}));
    EXPECT_TRUE(stored.keySequencesForActionSetting(text, true).empty());
}

// Without a translation the texts are their keys.
TEST(HotkeyOptions, SayWhatEveryDefaultHotkeyDoes)
{
    for (const auto& [name, set] : THotkeyOptions::defaults().hotkeySets)
        for (const bool isChatOn : {false, true})
            for (const THotkeyBinding& binding : set.bindings(isChatOn))
                EXPECT_NE(hotkeyActionText(binding.setting.action), binding.setting.action)
                    << binding.setting.action.toStdString();
    EXPECT_EQ(hotkeyActionText("of tomorrow"), "of tomorrow");
}
