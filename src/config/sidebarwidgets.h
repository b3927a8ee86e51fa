#pragma once

#include "shared/sidebartypes.h"

#include <QCoreApplication>

namespace velmo::config {

/// What a movable widget is called outside the program.
struct TSidebarWidget {
    shared::EWidgetType type;
    /// In the file of a character's layout.
    const char* layoutName;
    /// What the options call the hotkey that opens and closes it. The key ends with the name of the hotkey's action,
    /// see hotkeyActionOf. Null for a widget without.
    const char* hotkeyText = nullptr;
};

/// In the order in which the options list their hotkeys.
inline constexpr TSidebarWidget SidebarWidgets[] = {
    {shared::EWidgetType::Skills, "skills", QT_TRID_NOOP("hotkey_action_ToggleSkillsWidget")},
    {shared::EWidgetType::BattleList, "battleList", QT_TRID_NOOP("hotkey_action_ToggleBattlelist")},
    {shared::EWidgetType::PartyList, "battleList", QT_TRID_NOOP("hotkey_action_TogglePartyBattlelist")},
    {shared::EWidgetType::Vip, "vip", QT_TRID_NOOP("hotkey_action_ToggleVipWidget")},
    {shared::EWidgetType::SpellList, "spellList", QT_TRID_NOOP("hotkey_action_ToggleSpellListWidget")},
    {shared::EWidgetType::Prey, "prey", QT_TRID_NOOP("hotkey_action_TogglePreyWidget")},
    {shared::EWidgetType::QuestTracker, "questTracker", QT_TRID_NOOP("hotkey_action_ToggleQuestTrackerWidget")},
    {shared::EWidgetType::BestiaryTracker, "bestiaryTracker",
     QT_TRID_NOOP("hotkey_action_ToggleBestiaryTrackerWidget")},
    {shared::EWidgetType::TournamentLeaderboard, "tournamentLeaderboard",
     QT_TRID_NOOP("hotkey_action_ToggleTournamentLeaderboardWidget")},
    {shared::EWidgetType::AnalyticsSelector, "analyticsSelector",
     QT_TRID_NOOP("hotkey_action_ToggleAnalyticsSelectorWidget")},
    {shared::EWidgetType::HuntingSessionAnalyser, "huntingSessionAnalyser",
     QT_TRID_NOOP("hotkey_action_ToggleHuntingSessionAnalyserWidget")},
    {shared::EWidgetType::ProgressAnalyser, "xpAnalyser", QT_TRID_NOOP("hotkey_action_ToggleXPAnalyserWidget")},
    {shared::EWidgetType::LootAnalyser, "lootAnalyser", QT_TRID_NOOP("hotkey_action_ToggleLootAnalyserWidget")},
    {shared::EWidgetType::WasteAnalyser, "wasteAnalyser", QT_TRID_NOOP("hotkey_action_ToggleSupplyAnalyserWidget")},
    {shared::EWidgetType::ImpactAnalyser, "impactAnalyser", QT_TRID_NOOP("hotkey_action_ToggleImpactAnalyserWidget")},
    {shared::EWidgetType::DamageInputAnalyser, "damageInputAnalyser",
     QT_TRID_NOOP("hotkey_action_ToggleDamageInputAnalyserWidget")},
    {shared::EWidgetType::LootTracker, "lootTracker", QT_TRID_NOOP("hotkey_action_ToggleLootTrackerWidget")},
    {shared::EWidgetType::PartyHuntAnalyser, "partyHuntAnalyser",
     QT_TRID_NOOP("hotkey_action_PartyHuntAnalyserWidget")},
    {shared::EWidgetType::UnjustifiedPoints, "unjustifiedPoints"},
    {shared::EWidgetType::Container, "container"},
};

}
