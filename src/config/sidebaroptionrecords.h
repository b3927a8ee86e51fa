#pragma once

#include "config/jsonfields.h"
#include "shared/sidebartypes.h"

#include <algorithm>
#include <set>

namespace velmo::config {

// What the sidebars and their widgets remember, see TSidebarOptions.

template <typename Record>
struct TJsonHeightField {
    const char* key;
    int Record::*member;

    void read(const QJsonValue& json, Record& record) const
    {
        if (int height = 0; readValue(json, height))
            record.*member = std::max(height, 0);
    }
    QJsonValue write(const Record& record) const { return record.*member; }
};

/// What every movable widget remembers, and the whole record of most of them.
struct TSidebarWidgetOptions {
    /// In pixels, of the unfolded widget; 0 leaves the height to the widget.
    int contentHeight = 0;
    bool contentMaximized = true;

    bool operator==(const TSidebarWidgetOptions&) const = default;

    static constexpr std::tuple fields{
        TJsonHeightField{"contentHeight", &TSidebarWidgetOptions::contentHeight},
        TJsonField{"contentMaximized", &TSidebarWidgetOptions::contentMaximized},
    };
};

/// The fields of a record that begins like all of them.
template <typename... Fields>
constexpr auto widgetFields(Fields... fields)
{
    return std::tuple_cat(TSidebarWidgetOptions::fields, std::tuple{fields...});
}

inline constexpr TNumberName SkillNames[] = {
    {1, "experience"},        {2, "level"},         {4, "magiclevel"},     {10, "shielding"},
    {11, "distancefighting"}, {12, "clubfighting"}, {13, "swordfighting"}, {14, "axefighting"},
    {15, "fistfighting"},     {16, "fishing"},      {19, "stamina"},       {22, "offlinetraining"},
};

struct TSkillsWidgetOptions : TSidebarWidgetOptions {
    /// The rows without a bar, by skills entry type.
    std::set<int> invisibleProgressBars;

    bool operator==(const TSkillsWidgetOptions&) const = default;

    static constexpr auto fields = widgetFields(
        TJsonNamesField{"invisibleProgressBars", &TSkillsWidgetOptions::invisibleProgressBars, SkillNames});
};

struct TSpellListWidgetOptions : TSidebarWidgetOptions {
    bool onlyCurrentVocation = false;
    bool onlyCurrentLevel = false;
    bool showAllSpells = false;
    bool showDruid = true;
    bool showKnight = true;
    bool showPaladin = true;
    bool showSorcerer = true;
    bool showAttack = true;
    bool showHealing = true;
    bool showSupport = true;
    bool showPremium = true;
    bool showFree = true;

    bool operator==(const TSpellListWidgetOptions&) const = default;

    static constexpr auto fields =
        widgetFields(TJsonField{"onlyCurrentVocation", &TSpellListWidgetOptions::onlyCurrentVocation},
                     TJsonField{"onlyCurrentLevel", &TSpellListWidgetOptions::onlyCurrentLevel},
                     TJsonField{"showAllSpells", &TSpellListWidgetOptions::showAllSpells},
                     TJsonField{"showDruid", &TSpellListWidgetOptions::showDruid},
                     TJsonField{"showKnight", &TSpellListWidgetOptions::showKnight},
                     TJsonField{"showPaladin", &TSpellListWidgetOptions::showPaladin},
                     TJsonField{"showSorcerer", &TSpellListWidgetOptions::showSorcerer},
                     TJsonField{"showAttack", &TSpellListWidgetOptions::showAttack},
                     TJsonField{"showHealing", &TSpellListWidgetOptions::showHealing},
                     TJsonField{"showSupport", &TSpellListWidgetOptions::showSupport},
                     TJsonField{"showPremium", &TSpellListWidgetOptions::showPremium},
                     TJsonField{"showFree", &TSpellListWidgetOptions::showFree});
};

struct TVipWidgetOptions : TSidebarWidgetOptions {
    /// Most significant first: 0 name, 1 icon, 2 state.
    std::vector<int> sortOrder;
    bool hideOfflineVips = false;
    bool showGroups = false;

    bool operator==(const TVipWidgetOptions&) const = default;

    static constexpr auto fields = widgetFields(TJsonField{"vipSortOrder", &TVipWidgetOptions::sortOrder},
                                                TJsonField{"hideOfflineVips", &TVipWidgetOptions::hideOfflineVips},
                                                TJsonField{"showGrouped", &TVipWidgetOptions::showGroups});
};

struct TBestiaryTrackerWidgetOptions : TSidebarWidgetOptions {
    /// 0 name, 1 completion, 2 remaining kills.
    int sortCriterion = 0;
    /// 0 or 1.
    int descending = 0;

    bool operator==(const TBestiaryTrackerWidgetOptions&) const = default;

    static constexpr auto fields =
        widgetFields(TJsonField{"sortCriterion", &TBestiaryTrackerWidgetOptions::sortCriterion},
                     TJsonField{"sortDescending", &TBestiaryTrackerWidgetOptions::descending});
};

struct TTournamentLeaderboardWidgetOptions : TSidebarWidgetOptions {
    /// 0 the own rank and its neighbours, 1 the best ten.
    int displayRange = 0;

    bool operator==(const TTournamentLeaderboardWidgetOptions&) const = default;

    static constexpr auto fields =
        widgetFields(TJsonField{"displayRange", &TTournamentLeaderboardWidgetOptions::displayRange});
};

struct TDepotSearchWidgetOptions : TSidebarWidgetOptions {
    bool showLockerOnly = false;

    bool operator==(const TDepotSearchWidgetOptions&) const = default;

    static constexpr auto fields =
        widgetFields(TJsonField{"showLockerOnly", &TDepotSearchWidgetOptions::showLockerOnly});
};

/// A number that has one of two values besides its normal one.
template <typename Record>
struct TJsonChoiceField {
    const char* key;
    int Record::*member;
    int choices[2];
    int normal;

    void read(const QJsonValue& json, Record& record) const
    {
        const int number = json.toInt(normal);
        record.*member = number == choices[0] || number == choices[1] ? number : normal;
    }
    QJsonValue write(const Record& record) const { return record.*member; }
};

struct TNpcTradeOptions : TSidebarWidgetOptions {
    bool sellEquipped = false;
    bool ignoreCapacity = false;
    bool buyWithBackpacks = false;
    /// 0 name, 1 price, 2 weight.
    int sortOrderBuy = 0;
    /// 0 name, 1 price, 3 amount.
    int sortOrderSell = 0;

    bool operator==(const TNpcTradeOptions&) const = default;

    static constexpr auto fields =
        widgetFields(TJsonField{"SellEquipped", &TNpcTradeOptions::sellEquipped},
                     TJsonField{"IgnoreCapacity", &TNpcTradeOptions::ignoreCapacity},
                     TJsonField{"BuyWithBackpacks", &TNpcTradeOptions::buyWithBackpacks},
                     TJsonChoiceField{"SortOrderBuy", &TNpcTradeOptions::sortOrderBuy, {1, 2}, 0},
                     TJsonChoiceField{"SortOrderSell", &TNpcTradeOptions::sortOrderSell, {0, 1}, 3});
};

using TBattleListID = quint8;

inline constexpr TNumberName BattleListSortNames[] = {
    {0, "byAgeAscending"},       {1, "byAgeDescending"},       {2, "byDistanceAscending"}, {3, "byDistanceDescending"},
    {4, "byHitpointsAscending"}, {5, "byHitpointsDescending"}, {6, "byNameAscending"},     {7, "byNameDescending"},
};
inline constexpr TNumberName BattleListFilterNames[] = {
    {0, "hidePlayers"},      {1, "hideKnights"},       {2, "hidePaladins"},           {3, "hideDruids"},
    {4, "hideSorcerers"},    {5, "hideNPCs"},          {6, "hideMonsters"},           {7, "hideNonSkulledPlayers"},
    {8, "hidePartyMembers"}, {9, "hidePlayerSummons"}, {10, "hideMembersOfOwnGuild"},
};

struct TBattleListWidgetOptions {
    /// In pixels, of the unfolded widget; 0 leaves the height to the widget.
    int contentHeight = 38;
    bool contentMaximized = true;
    /// The row of filter buttons is visible.
    bool showFilters = false;
    bool isPartyView = false;
    bool isPrimary = false;
    /// Given by the player; empty shows the standard caption.
    QString name;
    /// First criterion first.
    std::vector<int> sortCriteria{0};
    /// EBattleListWidgetFilterKey.
    std::vector<int> hideFilters;

    /// Age decides between equals.
    void setSortCriterion(int criterion) { sortCriteria = {criterion, 0}; }

    bool operator==(const TBattleListWidgetOptions&) const = default;

    /// Only the first criterion of a file counts.
    struct TSortField {
        const char* key;

        void read(const QJsonValue& json, TBattleListWidgetOptions& options) const;
        QJsonValue write(const TBattleListWidgetOptions& options) const;
    };

    static constexpr std::tuple fields{
        TJsonHeightField{"contentHeight", &TBattleListWidgetOptions::contentHeight},
        TJsonField{"contentMaximized", &TBattleListWidgetOptions::contentMaximized},
        TJsonField{"showFilters", &TBattleListWidgetOptions::showFilters},
        TJsonField{"isPartyView", &TBattleListWidgetOptions::isPartyView},
        TJsonField{"isPrimary", &TBattleListWidgetOptions::isPrimary},
        TJsonField{"name", &TBattleListWidgetOptions::name},
        TSortField{"battleListSortOrder"},
        TJsonNamesField{"battleListFilters", &TBattleListWidgetOptions::hideFilters, BattleListFilterNames},
    };
};

/// How the character fights.
struct TTactics {
    /// 1 offensive, 2 balanced, 3 defensive.
    int combatMode = 2;
    bool chaseOpponents = false;
    bool secureModeEnabled = true;
    /// 0 dove, 1 white hand, 2 yellow hand, 3 red fist.
    int pvpMode = 0;

    bool operator==(const TTactics&) const = default;

    static constexpr std::tuple fields{
        TJsonField{"combatMode", &TTactics::combatMode},
        TJsonField{"chaseOpponents", &TTactics::chaseOpponents},
        TJsonField{"secureModeEnabled", &TTactics::secureModeEnabled},
        TJsonField{"pvpMode", &TTactics::pvpMode},
    };
};

struct TSidebarPanelsOptions {
    /// From -1 to 2, the powers of two by which the minimap is enlarged.
    float minimapZoomLevel = 0;
    bool controlButtonsVisible = true;
    bool inventoryMinimized = false;
    TTactics tactics;

    bool operator==(const TSidebarPanelsOptions&) const = default;

    /// The file holds hundredths.
    struct TZoomField {
        const char* key;

        void read(const QJsonValue& json, TSidebarPanelsOptions& options) const;
        QJsonValue write(const TSidebarPanelsOptions& options) const;
    };

    static constexpr std::tuple fields{
        TZoomField{"minimapZoomLevel"},
        TJsonField{"controlButtonsVisible", &TSidebarPanelsOptions::controlButtonsVisible},
        TJsonField{"inventoryMinimized", &TSidebarPanelsOptions::inventoryMinimized},
        TJsonField{"tactics", &TSidebarPanelsOptions::tactics},
    };
};

/// An open widget: its type and, for battle lists and containers, the number of the list or container.
struct TSidebarWidgetEntry {
    shared::EWidgetType widgetType = shared::EWidgetType::Skills;
    int instance = 0;

    bool operator==(const TSidebarWidgetEntry&) const = default;
};
bool readValue(const QJsonValue& json, TSidebarWidgetEntry& entry);
QJsonValue writeValue(const TSidebarWidgetEntry& entry);

struct TSidebarWidgetsManagerOptions {
    /// From top to bottom, for the right sidebars first, then for the left ones.
    std::vector<std::vector<TSidebarWidgetEntry>> openWidgetsOrderPerSidebar{{{shared::EWidgetType::BattleList, 254}}};
    quint8 leftSidebarCount = 0;

    bool operator==(const TSidebarWidgetsManagerOptions&) const = default;

    static constexpr std::tuple fields{
        TJsonField{"openWidgetsOrderPerSidebar", &TSidebarWidgetsManagerOptions::openWidgetsOrderPerSidebar},
        TJsonField{"leftSidebarCount", &TSidebarWidgetsManagerOptions::leftSidebarCount},
    };
};

}
