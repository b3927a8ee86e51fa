#pragma once

#include "dailyreward/dailyrewardrecords.h"

#include <optional>

namespace velmo::dailyreward {

/// How the player's streak stands and what he can collect next, as the server told when it opened the reward wall.
/// Times are in seconds since 1970.
struct TRewardWallState {
    /// Of the next reward, in the list of days.
    quint8 nextDailyRewardPosition = 0;
    quint32 dailyRewardUnlockTime = 0;
    /// Collecting costs no instant access there.
    bool isUsingRewardShrine = false;
    EDailyRewardCollectRestriction collectRestriction = EDailyRewardCollectRestriction::None;
    QString collectRestrictionText{};
    quint16 rewardStreakLength = 0;
    /// 0 unless the streak is running.
    quint32 rewardStreakExpiry = 0;
};

/// The daily rewards, the streak that they make, and its history. TDailyRewardProtocolMessageHandler fills it.
class TDailyRewardStorage : public QObject {
    Q_OBJECT

public:
    quint32 instantRewardAccessAmount() const { return instantAccesses; }
    void setInstantRewardAccessAmount(quint32 amount);
    quint16 dailyRewardJokerAmount() const { return jokers; }
    void setDailyRewardJokerAmount(quint16 amount);

    /// The shortest streak first.
    const std::vector<TRestingAreaBonusInfo>& restingAreaBonuses() const { return bonuses; }
    /// A bonus that needs a longer streak needs premium, too.
    quint16 freeRestingAreaBonusLimit() const { return freeBonusLimit; }
    void setRestingAreaBonuses(std::vector<TRestingAreaBonusInfo> newBonuses, quint16 freeLimit);

    const std::vector<TDailyRewardSet>& dailyRewards() const { return days; }
    void setDailyRewards(std::vector<TDailyRewardSet> rewards) { days = std::move(rewards); }

    const TRewardWallState& rewardWallState() const { return wall; }
    void setRewardWallState(TRewardWallState state) { wall = std::move(state); }

    /// Nothing until the server has told it.
    const std::optional<std::vector<TDailyRewardHistoryEntry>>& dailyRewardHistory() const { return history; }
    void setDailyRewardHistory(const std::vector<TDailyRewardHistoryEntry>& entries);

    /// To keep the streak, or to mend it.
    quint16 jokersNeededForCollecting() const { return jokersNeeded; }
    void setJokersNeededForCollecting(quint16 count);
    EDailyRewardStreakState dailyRewardStreakState() const { return streakState; }
    void setDailyRewardStreakState(EDailyRewardStreakState state);

    /// Whether a reward waits to be collected; nothing until the server has told.
    std::optional<bool> isDailyRewardReadyToPickUp() const { return readyToPickUp; }
    void setDailyRewardReadyToPickUp(bool isReady) { readyToPickUp = isReady; }

signals:
    // The wall's other values change when the server opens it anew. Game actions tell whether a reward waits.
    void instantRewardAccessAmountChanged();
    void dailyRewardJokerAmountChanged();
    void dailyRewardHistoryChanged();
    void jokersNeededForCollectingChanged();
    void dailyRewardStreakStateChanged();

private:
    quint32 instantAccesses = 0;
    quint16 jokers = 0;
    std::vector<TRestingAreaBonusInfo> bonuses;
    quint16 freeBonusLimit = 0;
    std::vector<TDailyRewardSet> days;
    TRewardWallState wall;
    std::optional<std::vector<TDailyRewardHistoryEntry>> history;
    quint16 jokersNeeded = 0;
    EDailyRewardStreakState streakState = EDailyRewardStreakState::Frozen;
    std::optional<bool> readyToPickUp;
};

}
