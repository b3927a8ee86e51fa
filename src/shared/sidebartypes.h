#pragma once

#include <QMetaType>

namespace velmo::shared {

/// The movable widgets that a character's layout can hold. Those that only the server opens have no type.
enum class EWidgetType : int {
    Skills = 0,
    /// In a layout any battle list, the party's included; otherwise the primary one.
    BattleList = 1,
    PartyList = 2,
    Vip = 3,
    UnjustifiedPoints = 4,
    Prey = 5,
    SpellList = 6,
    Container = 8,
    QuestTracker = 10,
    BestiaryTracker = 11,
    LootTracker = 12,
    ProgressAnalyser = 13,
    LootAnalyser = 14,
    WasteAnalyser = 15,
    ImpactAnalyser = 16,
    DamageInputAnalyser = 17,
    HuntingSessionAnalyser = 18,
    AnalyticsSelector = 19,
    TournamentLeaderboard = 20,
    PartyHuntAnalyser = 21,
};

/// The sidebars of each side are numbered from the window's edge towards the map.
using TSidebarID = quint8;

inline constexpr TSidebarID FirstRightSidebar = 0;
inline constexpr TSidebarID FirstLeftSidebar = 100;
/// Where a widget is that stands in none.
inline constexpr TSidebarID NoSidebar = 255;
/// As a target: lets the sidebar manager choose.
inline constexpr TSidebarID AnySidebar = NoSidebar;

}

Q_DECLARE_METATYPE(velmo::shared::EWidgetType)
