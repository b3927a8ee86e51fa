#pragma once

#include "battlelist/battlelistdrawcommand.h"

namespace velmo::config {
struct TBattleListWidgetOptions;
}

/// Whom a battle list shows, and in which order. The characters' options hold the numbers of both enumerations.
namespace velmo::creatures {

enum class EBattleListWidgetFilterKey {
    HIDE_PLAYERS,
    HIDE_KNIGHTS,
    HIDE_PALADINS,
    HIDE_DRUIDS,
    HIDE_SORCERERS,
    HIDE_NPCS,
    HIDE_MONSTERS,
    HIDE_NON_SKULLED_PLAYERS,
    HIDE_PARTY_MEMBERS,
    HIDE_PLAYER_SUMMONS,
    HIDE_MEMBERS_OF_OWN_GUILD
};

enum class EBattleListSortCriterion {
    SORT_BY_AGE_ASCENDING,
    SORT_BY_AGE_DESCENDING,
    SORT_BY_DISTANCE_ASCENDING,
    SORT_BY_DISTANCE_DESCENDING,
    SORT_BY_HITPOINTS_ASCENDING,
    SORT_BY_HITPOINTS_DESCENDING,
    SORT_BY_NAME_ASCENDING,
    SORT_BY_NAME_DESCENDING
};

/// By one of the list's filters. Unknown filters hide nobody, and nobody is hidden for being out of view.
bool isHidden(const TBattleListDrawCommand& entry, const config::TBattleListWidgetOptions& options);

/// Each of the list's criteria decides between the equals of those before it, and the id between the rest. Unknown
/// criteria decide nothing.
bool comesBefore(const TBattleListDrawCommand& a, const TBattleListDrawCommand& b,
                 const config::TBattleListWidgetOptions& options);

/// The entries that are not hidden, in the list's order.
std::vector<const TBattleListDrawCommand*> filterAndSortDrawCommands(const TBattleListDrawCommands& entries,
                                                                     const config::TBattleListWidgetOptions& options);

}
