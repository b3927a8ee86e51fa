#include "config/sidebaroptions.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::config;
using enum velmo::shared::EWidgetType;

TEST(SidebarOptions, ComeBackFromTheirFile)
{
    TSidebarOptions options;
    TSkillsWidgetOptions skills{{120, false}, {1, 19}};
    TSidebarPanelsOptions panels{-0.57f, true, true, {1, true, false, 3}};
    TSidebarWidgetsManagerOptions layout{{{{Skills, 0}, {Container, 3}}, {}, {{BattleList, 254}}}, 1};
    TNpcTradeOptions trade{{50, true}, true, false, true, 2, 3};
    TVipWidgetOptions vip{{1, true}, {2, 0}, true, true};
    options.setSkillsWidgetOptions(skills);
    options.setSidebarPanelsOptions(panels);
    options.setSidebarPanelsOrder({3, 0});
    options.setSidebarWidgetsManagerOptions(layout);
    options.setNpcTradeOptions(trade);
    options.setOptionsForAllContainers({{0, {10, true}}, {15, {0, false}}});
    options.setVipWidgetOptions(vip);

    TSidebarOptions read;
    read.fromJson(options.toJson());
    EXPECT_EQ(read.getSkillsWidgetOptions(), skills);
    EXPECT_EQ(read.sidebarPanelsOptions(), panels);
    EXPECT_EQ(read.getSidebarWidgetsManagerOptions(), layout);
    EXPECT_EQ(read.getNpcTradeOptions(), trade);
    EXPECT_EQ(read.getVipWidgetOptions(), vip);
    EXPECT_EQ(read.getOptionsForAllContainers(), options.getOptionsForAllContainers());
}

TEST(SidebarOptions, TakeWhatIsSoundInAFile)
{
    const QJsonArray firstSidebar{QJsonObject{{"type", "teapot"}}, QJsonObject{{"type", "vip"}}};
    const QJsonObject file{
        {"sidebarPanelsOptions", QJsonObject{{"minimapZoomLevel", 900}}},
        {"preyWidgetOptions", QJsonObject{{"contentHeight", -4}, {"contentMaximized", 1}}},
        {"npcTradeOptions", QJsonObject{{"SortOrderBuy", 3}, {"SortOrderSell", 2}}},
        {"sidebarWidgetsManagerOptions",
         QJsonObject{{"openWidgetsOrderPerSidebar", QJsonArray{QJsonValue(firstSidebar)}}}},
        {"battleListsOptions",
         QJsonObject{{"3", QJsonObject{{"battleListSortOrder", QJsonArray{"?", "byNameAscending", "byAgeAscending"}}}},
                     {"700", QJsonObject()}}},
    };
    TSidebarOptions options;
    options.fromJson(file);
    EXPECT_EQ(options.sidebarPanelsOptions().minimapZoomLevel, 2);
    EXPECT_EQ(options.getPreyWidgetOptions(), TSidebarWidgetOptions());
    EXPECT_EQ(options.getNpcTradeOptions().sortOrderBuy, 0);
    EXPECT_EQ(options.getNpcTradeOptions().sortOrderSell, 3);
    EXPECT_EQ(options.getSidebarWidgetsManagerOptions().openWidgetsOrderPerSidebar,
              (std::vector<std::vector<TSidebarWidgetEntry>>{{{Vip, 0}}}));
    EXPECT_EQ(options.getBattleListWidgetOptions().size(), 3u) << "3, and new ones for the party and the primary list";
    EXPECT_EQ(options.getBattleListWidgetOptions().at(3).sortCriteria, (std::vector<int>{6, 0}));
}

TEST(SidebarOptions, OpenWidgetsOnlyAfterAllRecordsAreRead)
{
    TSidebarOptions saved;
    TBattleListWidgetOptions hunters;
    hunters.name = "Hunters";
    saved.setBattleListWidgetOptions(7, hunters);
    saved.setSidebarWidgetsManagerOptions({{{{BattleList, 7}}}, 0});

    TSidebarOptions options;
    QStringList order;
    QObject::connect(&options, &TSidebarOptions::skillsWidgetOptionsChanged, [&] {
        EXPECT_EQ(options.getBattleListWidgetOptions().at(7).name, "Hunters");
        order << "skills";
    });
    QObject::connect(&options, &TSidebarOptions::battleListWidgetOptionsChanged, [&] { order << "battle list"; });
    QObject::connect(&options, &TSidebarOptions::sidebarWidgetsManagerOptionsChanged, [&] { order << "layout"; });
    options.fromJson(saved.toJson());
    EXPECT_EQ(order, (QStringList{"skills", "battle list", "battle list", "battle list", "layout"}));
}

TEST(SidebarOptions, StoreTheSilentTacticsSilently)
{
    TSidebarOptions options;
    QSignalSpy panelsChanged(&options, &TSidebarOptions::sidebarPanelsOptionsChanged);
    QSignalSpy changed(&options, &TSidebarOptions::configurationChangedFromUserInput);
    TSidebarPanelsOptions panels;
    panels.tactics.pvpMode = 2;
    options.setSidebarPanelsOptions(panels);
    EXPECT_EQ(panelsChanged.count(), 0);
    EXPECT_EQ(options.sidebarPanelsOptions().tactics.pvpMode, 2);
    panels.tactics.chaseOpponents = true;
    options.setSidebarPanelsOptions(panels);
    options.setSidebarPanelsOptions(panels);
    EXPECT_EQ(panelsChanged.count(), 1);
    EXPECT_EQ(changed.count(), 1);
}

TEST(SidebarOptions, HaveOnePrimaryAndOnePartyBattleList)
{
    TSidebarOptions options;
    const auto numberOf = [&](bool TBattleListWidgetOptions::*flag) {
        std::vector<int> numbers;
        for (const auto& [number, list] : options.getBattleListWidgetOptions())
            if (list.*flag)
                numbers.push_back(number);
        return numbers;
    };
    constexpr auto Primary = &TBattleListWidgetOptions::isPrimary;
    constexpr auto Party = &TBattleListWidgetOptions::isPartyView;
    EXPECT_EQ(numberOf(Primary), std::vector<int>{254});
    EXPECT_EQ(numberOf(Party), std::vector<int>{253});

    options.setPrimaryBattleList(4);
    EXPECT_EQ(numberOf(Primary), std::vector<int>{4});
    options.setPartyBattleList(4);
    EXPECT_EQ(numberOf(Party), std::vector<int>{4});
    EXPECT_EQ(numberOf(Primary), std::vector<int>{254}) << "made room";

    TBattleListWidgetOptions primary;
    primary.isPrimary = true;
    options.setAllBattleListWidgetOptions({{1, primary}, {2, primary}});
    EXPECT_EQ(numberOf(Primary), std::vector<int>{1});
    EXPECT_EQ(numberOf(Party), std::vector<int>{253});
}
