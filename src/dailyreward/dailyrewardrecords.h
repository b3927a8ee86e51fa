#pragma once

#include "input/gameactiontemplates.h"
#include "input/gameactiontype.h"
#include "qmlcomponents/velmoenumsqmltype.h"

#include <vector>

namespace velmo::dailyreward {

using EDailyRewardStreakState = qmlcomponents::TVelmoEnumsQmlType::EDailyRewardStreakState;

/// What the server says about collecting just now.
enum class EDailyRewardCollectRestriction { None, Warning, Refused };

/// A bonus in resting areas, from this streak on.
struct TRestingAreaBonusInfo {
    quint16 neededStreakLength = 0;
    QString description{};
};

struct TDailyRewardObject {
    quint16 typeId = 0;
    QString name{};
    /// Of one piece, in hundredths of an ounce; only told of objects to pick.
    quint32 weight = 0;
    quint8 count = 0;
};

struct TDailyReward {
    enum EKind { PickItems = 1, FixedItems = 2 };

    EKind kind = FixedItems;
    /// The player takes so many pieces of the objects.
    int pickCount = 0;
    int preyWildcards = 0;
    /// In minutes.
    int xpBoost = 0;
    std::vector<TDailyRewardObject> objects{};
};

/// A day of the reward wall.
struct TDailyRewardSet {
    const TDailyReward& forAccount(bool isPremium) const { return isPremium ? premium : free; }

    TDailyReward free;
    TDailyReward premium;
};

struct TDailyRewardHistoryEntry {
    /// In seconds since 1970.
    quint32 timestamp = 0;
    bool changedBySupport = false;
    QString description{};
    quint16 newRewardStreakLength = 0;

    bool operator==(const TDailyRewardHistoryEntry&) const = default;
};

struct TDailyRewardItemWithCount {
    quint16 typeId = 0;
    quint8 count = 0;

    bool operator==(const TDailyRewardItemWithCount&) const = default;
};
using TDailyRewardItemWithCountList = std::vector<TDailyRewardItemWithCount>;

struct TPickedItems {
    TDailyRewardItemWithCountList items;
};
using TGameActionCollectPickItemsDailyReward =
    input::TGameActionOf<input::EGameActionType::CollectPickItemsDailyReward, TPickedItems>;

}
