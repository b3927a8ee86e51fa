#pragma once

#include "velmoprotobuf/protocol/enumtranslationmap.h"

/// Enumerations that the client and the protocol have in common. See also protocol/enumconversions.h.
namespace velmo::protocol {

// Creatures.
inline constexpr TEnumTranslationMap CreatureFirstKindIcons(0, 21);
inline constexpr TEnumTranslationMap CreatureSecondKindIcons(0, 3);

// Tactics.
inline constexpr TEnumTranslationMap CombatModes(1, 3);
inline constexpr TEnumTranslationMap PvpModes(0, 3);

// Connection.
inline constexpr TEnumTranslationMap ClientTypes(0, 7);
inline constexpr TEnumTranslationMap ConnectionTypes(0, 1);

// Friends.
inline constexpr TEnumTranslationMap FriendSettings(0, 3);

// Outfits.
inline constexpr TEnumTranslationMap OutfitAvailabilities(0, 2);
inline constexpr TEnumTranslationMap OutfitDialogModes(0, 4);
inline constexpr TEnumTranslationMap OutfitRequestKinds(0, 3);

// Cyclopedia.
inline constexpr TEnumTranslationMap MonsterDifficulties(0, 5);
inline constexpr TEnumTranslationMap MonsterRarities(0, 3);
inline constexpr TEnumTranslationMap MonsterUnlockStates(0, 4);
inline constexpr TEnumTranslationMap::TPair MonsterAttackTypePairs[] = {{0, 1}, {1, 2}, {2, 0}};
inline constexpr TEnumTranslationMap MonsterAttackTypes(MonsterAttackTypePairs);
inline constexpr TEnumTranslationMap::TPair LootDropCountKindPairs[] = {{0, 1}, {1, 2}};
inline constexpr TEnumTranslationMap LootDropCountKinds(LootDropCountKindPairs);
inline constexpr TEnumTranslationMap LootRarities(0, 4);
inline constexpr TEnumTranslationMap MonsterBonusEffectKinds(0, 2);
inline constexpr TEnumTranslationMap CombatElements(0, 10);
inline constexpr TEnumTranslationMap CharacterInfoTypes(0, 11);
inline constexpr TEnumTranslationMap CharacterInfoErrors(0, 3);

// Quick loot and resources.
inline constexpr TEnumTranslationMap QuickLootListKinds(0, 1);
inline constexpr TEnumTranslationMap::TPair ResourceTypePairs[] = {{0, 0},   {1, 1},   {2, 2},   {10, 10}, {20, 20},
                                                                   {21, 21}, {30, 30}, {40, 40}, {50, 50}, {60, 60}};
inline constexpr TEnumTranslationMap ResourceTypes(ResourceTypePairs);

// Store.
inline constexpr TEnumTranslationMap StoreGenders(1, 2);
inline constexpr TEnumTranslationMap StoreOpenActions(0, 5);
inline constexpr TEnumTranslationMap StoreCategoryTypes(0, 7);
inline constexpr TEnumTranslationMap StoreOfferTypes(0, 15);
inline constexpr TEnumTranslationMap StoreVisualisationKinds(0, 4);
inline constexpr TEnumTranslationMap StoreSortOrders(0, 3);
inline constexpr TEnumTranslationMap StoreOrigins(0, 3);
inline constexpr TEnumTranslationMap StoreTryOnKinds(0, 2);
inline constexpr TEnumTranslationMap TransactionDetailsKinds(0, 1);
inline constexpr TEnumTranslationMap ChildTransactionCurrencies(0, 1);

// Tournaments.
inline constexpr TEnumTranslationMap TournamentMovements(0, 2);
inline constexpr TEnumTranslationMap TournamentLeaderboardErrors(0, 2);
inline constexpr TEnumTranslationMap TournamentTicketPurchaseStates(0, 3);
inline constexpr TEnumTranslationMap TournamentPhases(0, 2);
inline constexpr TEnumTranslationMap TournamentPlaytimeTypes(0, 2);
inline constexpr TEnumTranslationMap TournamentPossibleTicketActions(0, 2);

// Highscores. -1 stands for all.
inline constexpr TEnumTranslationMap HighscoreErrors(0, 2);
inline constexpr TEnumTranslationMap HighscoreVocations(-1, 4);
inline constexpr TEnumTranslationMap HighscoreValueTypes(0, 1);
inline constexpr TEnumTranslationMap HighscoreProtectionFilters(-1, 2);

// Character trade.
inline constexpr TEnumTranslationMap CharacterTradeDataTypes(0, 4);
inline constexpr TEnumTranslationMap CharacterTradeHighlightCategories(0, 11);

}
