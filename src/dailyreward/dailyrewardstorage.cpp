#include "dailyreward/dailyrewardstorage.h"

#include <algorithm>

namespace velmo::dailyreward {

void TDailyRewardStorage::setInstantRewardAccessAmount(quint32 amount)
{
    if (std::exchange(instantAccesses, amount) != amount)
        emit instantRewardAccessAmountChanged();
}

void TDailyRewardStorage::setDailyRewardJokerAmount(quint16 amount)
{
    if (std::exchange(jokers, amount) != amount)
        emit dailyRewardJokerAmountChanged();
}

void TDailyRewardStorage::setRestingAreaBonuses(std::vector<TRestingAreaBonusInfo> newBonuses, quint16 freeLimit)
{
    bonuses = std::move(newBonuses);
    std::ranges::stable_sort(bonuses, {}, &TRestingAreaBonusInfo::neededStreakLength);
    freeBonusLimit = freeLimit;
}

void TDailyRewardStorage::setDailyRewardHistory(const std::vector<TDailyRewardHistoryEntry>& entries)
{
    if (entries == history)
        return;
    history = entries;
    emit dailyRewardHistoryChanged();
}

void TDailyRewardStorage::setJokersNeededForCollecting(quint16 count)
{
    if (std::exchange(jokersNeeded, count) != count)
        emit jokersNeededForCollectingChanged();
}

void TDailyRewardStorage::setDailyRewardStreakState(EDailyRewardStreakState state)
{
    if (std::exchange(streakState, state) != state)
        emit dailyRewardStreakStateChanged();
}

}
