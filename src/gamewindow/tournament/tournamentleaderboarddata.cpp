#include "gamewindow/tournament/tournamentleaderboarddata.h"

#include "shared/numbers.h"

namespace velmo::tournament {

using TEntry = TTournamentLeaderboardEntry;

TTournamentLeaderboardData::TTournamentLeaderboardData(const std::vector<TEntry>& entries)
    : model({
          {"rank", [](const TEntry& entry) -> QVariant { return entry.rank; }},
          {"character", [](const TEntry& entry) -> QVariant { return entry.character; }},
          {"vocation", [](const TEntry& entry) -> QVariant { return entry.vocation; }},
          {"score", [](const TEntry& entry) -> QVariant { return shared::formatNumberWithSeparators(entry.score); }},
          {"isOnline", [](const TEntry& entry) -> QVariant { return entry.isOnline; }},
          {"movement", [](const TEntry& entry) -> QVariant { return int(entry.movement); }},
          {"previousRank", [](const TEntry& entry) -> QVariant { return entry.previousRank; }},
          {"showMovementInIntenseColors",
           [](const TEntry& entry) -> QVariant { return entry.showMovementInIntenseColors; }},
          {"velmoCoins", [](const TEntry& entry) -> QVariant { return entry.reward.velmoCoins; }},
          {"tournamentCoins", [](const TEntry& entry) -> QVariant { return entry.reward.tournamentCoins; }},
          {"vouchers", [](const TEntry& entry) -> QVariant { return entry.reward.vouchers; }},
          {"trophyID", [](const TEntry& entry) -> QVariant { return entry.reward.trophyID; }},
          {"rewardItemID", [](const TEntry& entry) -> QVariant { return entry.reward.rewardItemID; }},
          {"deedID", [](const TEntry& entry) -> QVariant { return entry.reward.deedID; }},
      })
{
    model.setEntries(entries);
}

}
