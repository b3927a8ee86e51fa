#pragma once

#include <QtGlobal>

namespace velmo::cyclopedia {

using TMonsterRaceID = quint16;
using THouseID = quint32;

/// What a character's pages ask the server for. The numbers are the protocol's.
enum class ECharacterInfoDataType {
    BaseInformation,
    GeneralStats,
    CombatStats,
    RecentDeaths,
    RecentPvpKills,
    Achievements,
    ItemSummary,
    OutfitsAndMounts,
    StoreSummary,
    Inspection,
    AccountInformation,
    Titles,
};

/// What a player can do with a house. The numbers are the protocol's.
enum class EHouseAction {
    None = -1,
    Bid = 1,
    MoveOut,
    Transfer,
    CancelMoveOut,
    CancelTransfer,
    AcceptTransfer,
    RejectTransfer,
};

/// 0 for success.
using THouseActionErrorCode = quint8;

}
