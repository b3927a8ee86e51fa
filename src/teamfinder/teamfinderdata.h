#pragma once

#include <QString>
#include <variant>
#include <vector>

namespace velmo::teamfinder {

/// How a character stands to a team. The numbers are the protocol's.
enum ETeamFinderStatus {
    TeamFinderStatusNotInTeam,
    /// Has asked to join.
    TeamFinderStatusRequest,
    TeamFinderStatusInvited,
    TeamFinderStatusAccepted,
    TeamFinderStatusRejected,
};

/// Lists that show the status are sorted by this. Who waits for an answer comes first.
int rankOf(ETeamFinderStatus status);

// What a team is for. An id of 0 leaves open which one.
struct TNoActivity {
    bool operator==(const TNoActivity&) const = default;
};
struct TBossActivity {
    quint16 raceId = 0;
    bool operator==(const TBossActivity&) const = default;
};
struct THuntActivity {
    quint16 areaId = 0;
    /// 0 for the whole area.
    quint16 subAreaId = 0;
    bool operator==(const THuntActivity&) const = default;
};
struct TQuestActivity {
    quint32 questId = 0;
    bool operator==(const TQuestActivity&) const = default;
};
struct TOtherActivity {
    bool operator==(const TOtherActivity&) const = default;
};

/// The place in this list is the number of the activity's type.
using TTeamActivity = std::variant<TNoActivity, TBossActivity, THuntActivity, TQuestActivity, TOtherActivity>;
enum ETeamActivityType { None, Boss, Hunt, Quest, Other };

/// The vocations that a team wants, a bit for each.
enum EVocationBit : quint8 { Knights = 0x02, Paladins = 0x04, Sorcerers = 0x08, Druids = 0x10, AllVocations = 0x1E };

struct TTeamParameters {
    static constexpr quint16 NotGiven = 0xFFFF;
    static constexpr quint32 StartsAtOnce = 1;

    // 0 for no limit.
    quint16 minLevel = 0;
    quint16 maxLevel = 0;
    /// 0 is for all.
    quint8 vocationMask = 0;
    quint16 teamSize = NotGiven;
    quint16 freeSlots = NotGiven;
    /// In seconds since 1970, or StartsAtOnce; 0 when it isn't known.
    quint32 startTime = 0;
    TTeamActivity activity = TNoActivity();
    /// The leader's present party belongs to the team.
    bool includeParty = false;

    bool operator==(const TTeamParameters&) const = default;
};

struct TTeamMember {
    quint32 characterId = 0;
    QString name;
    quint16 level = 0;
    /// 1 knight, 2 paladin, 3 sorcerer, 4 druid.
    quint8 vocation = 0;
    ETeamFinderStatus status = TeamFinderStatusNotInTeam;

    quint32 identifier() const { return characterId; }
    bool operator==(const TTeamMember&) const = default;
};

/// A team that looks for members.
struct TTeamData {
    quint32 teamId = 0;
    QString leaderName;
    TTeamParameters parameters;
    /// Of the player's own character.
    ETeamFinderStatus status = TeamFinderStatusNotInTeam;

    quint32 identifier() const { return teamId; }
    bool operator==(const TTeamData&) const = default;
};

}
