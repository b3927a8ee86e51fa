#pragma once

#include "appearances/outfitconfiguration.h"
#include "game/iplayerdataprovider.h"
#include "qmlcomponents/velmoenumsqmltype.h"

#include <map>
#include <QDateTime>
#include <vector>

/// What the login service tells about an account.
namespace velmo::authentication {

using EDailyRewardState = qmlcomponents::TVelmoEnumsQmlType::EDailyRewardState;
using ETournamentPhase = qmlcomponents::TVelmoEnumsQmlType::ETournamentPhase;
using game::ETournamentPlaytimeType;
using ETournamentServerType = qmlcomponents::TVelmoEnumsQmlType::ETournamentServerType;
using ETournamentTicketPurchaseState = qmlcomponents::TVelmoEnumsQmlType::ETournamentTicketPurchaseState;

struct TPlaydataCharacter {
    QString name;
    int worldId = 0;
    int level = 0;
    /// As the player reads it.
    QString vocation;
    bool isMale = false;
    bool isHidden = false;
    bool isMainCharacter = false;
    bool isTutorial = false;
    EDailyRewardState dailyRewardState = EDailyRewardState::DailyRewardStateNotAvailable;
    /// When that was told: what was collected before a server save can be collected again after it.
    QDateTime dailyRewardTime{};
    quint16 outfitId = 0;
    appearances::TOutfitConfiguration outfit;
    bool isTournamentParticipant = false;
    // In seconds.
    qint64 remainingDailyPlaytime = 0;
    qint64 remainingEntirePlaytime = 0;
    ETournamentPlaytimeType playtimeType = ETournamentPlaytimeType::DailyOnly;
    bool playtimeReductionOnActiveBattleSign = false;

    bool operator==(const TPlaydataCharacter&) const = default;
};

enum class EWorldLocation { Unknown, Europe, NorthAmerica, SouthAmerica };

struct TPlaydataWorld {
    int id = 0;
    QString name;
    QString unprotectedAddress;
    QString protectedAddress;
    int unprotectedPort = 0;
    int protectedPort = 0;
    EWorldLocation location = EWorldLocation::Unknown;
    /// Other than 0 for an experimental world.
    int previewState = 0;
    int pvpType = -1;
    ETournamentServerType tournamentServerType = ETournamentServerType::TournamentServerTypeNoTournamentWorld;

    bool isTournamentWorld() const
    {
        return tournamentServerType != ETournamentServerType::TournamentServerTypeNoTournamentWorld;
    }
    bool operator==(const TPlaydataWorld&) const = default;
};

/// In the order of the answer.
using TCharacterList = std::vector<TPlaydataCharacter>;
/// By id.
using TWorldList = std::map<int, TPlaydataWorld>;

enum class EAccountStatus { Normal, Frozen, Suspended };

struct TPlaySessionData {
    QString sessionKey;
    bool isPremium = false;
    bool isReturner = false;
    bool showRewardNews = false;
    bool fpsTracking = false;
    bool optionTracking = false;
    /// In seconds since 1970.
    int premiumUntil = 0;
    EAccountStatus status = EAccountStatus::Normal;
    ETournamentTicketPurchaseState ticketPurchaseState =
        ETournamentTicketPurchaseState::TournamentTicketPurchaseStateNoTicket;
    ETournamentPhase tournamentCyclePhase = ETournamentPhase::TournamentPhaseNone;
};

struct TSurveyInvitationData {
    quint32 id = 0;
    QString invitationText;
    QString invitationToken;
    /// In seconds since 1970.
    quint32 endTime = 0;
};

}

namespace velmo::trade {

/// What the account still owes for a character won at an auction.
struct TDuePaymentInformation {
    QString characterName;
    int dueAmount = 0;
    /// In seconds since 1970.
    quint32 dueTime = 0;
};

}
