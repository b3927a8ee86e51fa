#pragma once

#include "game/playerdata.h"
#include "tournament/ticketconfiguration.h"

#include <vector>

/// What the server tells of tournaments, as plain values. Points in time are in seconds since 1970.
namespace velmo::tournament {

enum class ETournamentPhase { None = -1, Registration, Running, Finished };
enum class ETicketPurchaseState { NoTicket, Pending, RegularPurchased, RestrictedPurchased };
enum class EPossibleTicketAction { None, BuyAndConfigure, Configure };
enum class ERankMovement { None, Up, Down };
enum class ETicketAction { BuyRegular, RedeemForRegular, RedeemForRestricted, Configure };
enum class ELeaderboardError { None, NoData, NoSearchResult };
/// What a ticket is for; the numbers are those of the game actions.
enum class ETicketType { Regular = 1, Restricted = 2 };

struct TTournamentPurchaseData {
    ETicketPurchaseState ticketPurchaseState = ETicketPurchaseState::NoTicket;
    quint32 regularTicketGoldPrice = 0;
    bool restrictedTicketCoinPriceAvailable = false;
    quint32 restrictedTicketCoinPrice = 0;
    EPossibleTicketAction possibleTicketAction = EPossibleTicketAction::None;
    // Only known while there is something to do about the ticket.
    bool hasRegularTournamentCharacter = false;
    bool hasRestrictedTournamentCharacter = false;
    quint16 minimumLevelForTicket = 0;
};

struct TTournamentPhaseData {
    quint32 registrationBeginDate = 0;
    quint32 cycleBeginDate = 0;
    quint32 cycleEndDate = 0;
    ETournamentPhase currentTournamentPhase = ETournamentPhase::None;
    qint64 completePhaseSeconds = 0;
    /// When the message was sent.
    qint64 remainingPhaseSeconds = 0;
};

struct TTournamentConfigurationData {
    /// See game::EWorldType.
    int worldType = 0;
    game::ETournamentPlaytimeType playtimeType = {};
    qint64 dailyPlaytimeSeconds = 0;
    qint64 entirePlaytimeSeconds = 0;
    bool playtimeReductionOnActiveBattlesign = false;
    bool sharedExperienceActive = true;
    // In hundredths, but for the last, which are days.
    quint16 deathPenaltyModifier = 0;
    quint16 experienceMultiplier = 0;
    quint16 skillMultiplier = 0;
    quint16 spawnRateMultiplier = 0;
    quint16 lootProbability = 0;
    quint8 rentPercentage = 0;
    quint8 houseAuctionDurations = 0;
    // The rules for scores and for rewards as JSON documents, and the tournament's name.
    QString scoresJson{};
    QString rewardsJson{};
    QString cycleName{};
};

struct TTournamentCharacterData {
    /// Won, but still lying with the tournament.
    struct TUnclaimedItem {
        quint8 rewardID = 0;
        quint16 appearanceTypeID = 0;
    };
    struct TClaimedItem {
        quint16 appearanceTypeID = 0;
        quint8 amount = 0;
    };

    quint32 characterID = 0;
    QString name{};
    quint32 completedTournaments = 0;
    /// 0 for none yet.
    quint32 highestRank = 0;
    quint32 highestRankDate = 0;
    QString highestRankDetail{};
    quint32 tournamentCoinsWon = 0;
    quint32 velmoCoinsWon = 0;
    quint32 vouchersWon = 0;
    qint64 totalPlaytimeSeconds = 0;
    quint32 totalDeaths = 0;
    quint16 outfitID = 0;
    // Indices of the outfit palette.
    quint8 headColor = 0;
    quint8 torsoColor = 0;
    quint8 legsColor = 0;
    quint8 detailColor = 0;
    bool firstAddOn = false;
    bool secondAddOn = false;
    std::vector<TUnclaimedItem> unclaimedItems{};
    std::vector<TClaimedItem> claimedItems{};
};

/// What a range of ranks wins. The objects are 0 where there is none.
struct TTournamentReward {
    int rankingRangeBegin = 0;
    int rankingRangeEnd = 0;
    int tournamentCoins = 0;
    int velmoCoins = 0;
    int vouchers = 0;
    quint16 trophyID = 0;
    quint16 rewardItemID = 0;
    quint16 deedID = 0;
};

struct TTournamentLeaderboardWorldInfo {
    QString name;
    QString info;
};

struct TTournamentLeaderboardEntry {
    int rank = 0;
    int previousRank = 0;
    QString character{};
    /// As the player reads it.
    QString vocation{};
    qint64 score = 0;
    ERankMovement movement = ERankMovement::None;
    /// For a change that is still fresh.
    bool showMovementInIntenseColors = false;
    bool isOnline = false;
    /// Empty where the server tells of none.
    TTournamentReward reward{};
};

}
