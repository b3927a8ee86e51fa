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

/// The entries that none of the list's filters hides, in its order: each criterion decides between the equals of those
/// before it, and the id between the rest. Unknown filters and criteria do nothing. Nobody is left out for being out
/// of view.
std::vector<const TBattleListDrawCommand*> filterAndSortDrawCommands(const TBattleListDrawCommands& entries,
                                                                     const config::TBattleListWidgetOptions& options);

}
