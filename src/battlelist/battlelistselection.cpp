#include "battlelist/battlelistselection.h"

#include "config/sidebaroptionrecords.h"

namespace velmo::creatures {

namespace {

using TEntry = TBattleListDrawCommand;

// The guild flags of the player's own guild.
constexpr quint8 AllyInWar = 1;
constexpr quint8 GuildMate = 4;

bool hides(EBattleListWidgetFilterKey filter, const TEntry& entry)
{
    using enum EBattleListWidgetFilterKey;
    const bool isPlayer = entry.creatureType == ECreatureType::Player;
    switch (filter) {
    case HIDE_PLAYERS:
        return isPlayer;
    case HIDE_KNIGHTS:
        return isPlayer && entry.playerProfession == EVocation::Knight;
    case HIDE_PALADINS:
        return isPlayer && entry.playerProfession == EVocation::Paladin;
    case HIDE_DRUIDS:
        return isPlayer && entry.playerProfession == EVocation::Druid;
    case HIDE_SORCERERS:
        return isPlayer && entry.playerProfession == EVocation::Sorcerer;
    case HIDE_NPCS:
        return entry.creatureType == ECreatureType::Npc;
    case HIDE_MONSTERS:
        return entry.creatureType == ECreatureType::Monster;
    case HIDE_NON_SKULLED_PLAYERS:
        return isPlayer && entry.stateFlags.playerKillerMark == 0;
    case HIDE_PARTY_MEMBERS:
        return entry.isPartyMember;
    case HIDE_PLAYER_SUMMONS:
        return entry.creatureType == ECreatureType::Summon;
    case HIDE_MEMBERS_OF_OWN_GUILD:
        return entry.stateFlags.guildFlag == AllyInWar || entry.stateFlags.guildFlag == GuildMate;
    }
    return false;
}

std::partial_ordering compare(EBattleListSortCriterion criterion, const TEntry& a, const TEntry& b)
{
    using enum EBattleListSortCriterion;
    switch (criterion) {
    case SORT_BY_AGE_ASCENDING:
        return a.creatureBecomesVisibleOrder <=> b.creatureBecomesVisibleOrder;
    case SORT_BY_AGE_DESCENDING:
        return b.creatureBecomesVisibleOrder <=> a.creatureBecomesVisibleOrder;
    case SORT_BY_DISTANCE_ASCENDING:
        return a.distanceToPlayer <=> b.distanceToPlayer;
    case SORT_BY_DISTANCE_DESCENDING:
        return b.distanceToPlayer <=> a.distanceToPlayer;
    case SORT_BY_HITPOINTS_ASCENDING:
        return a.healthProgressbarPercent <=> b.healthProgressbarPercent;
    case SORT_BY_HITPOINTS_DESCENDING:
        return b.healthProgressbarPercent <=> a.healthProgressbarPercent;
    case SORT_BY_NAME_ASCENDING:
        return a.creatureName.compare(b.creatureName) <=> 0;
    case SORT_BY_NAME_DESCENDING:
        return b.creatureName.compare(a.creatureName) <=> 0;
    }
    return std::partial_ordering::equivalent;
}

}

bool isHidden(const TEntry& entry, const config::TBattleListWidgetOptions& options)
{
    return std::ranges::any_of(options.hideFilters,
                               [&](int filter) { return hides(EBattleListWidgetFilterKey(filter), entry); });
}

bool comesBefore(const TEntry& a, const TEntry& b, const config::TBattleListWidgetOptions& options)
{
    for (const int criterion : options.sortCriteria) {
        if (const auto order = compare(EBattleListSortCriterion(criterion), a, b); std::is_neq(order))
            return std::is_lt(order);
    }
    return a.creatureID < b.creatureID;
}

std::vector<const TEntry*> filterAndSortDrawCommands(const TBattleListDrawCommands& entries,
                                                     const config::TBattleListWidgetOptions& options)
{
    std::vector<const TEntry*> chosen;
    for (const TEntry& entry : entries) {
        if (!isHidden(entry, options))
            chosen.push_back(&entry);
    }
    std::ranges::sort(chosen, [&](const TEntry* a, const TEntry* b) { return comesBefore(*a, *b, options); });
    return chosen;
}

}
