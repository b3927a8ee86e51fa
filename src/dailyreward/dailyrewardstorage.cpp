#include "dailyreward/dailyrewardstorage.h"

#include <algorithm>

namespace velmo::dailyreward {

using TStorage = TDailyRewardStorage;

void TStorage::setInstantRewardAccessAmount(quint32 amount)
{
    if (std::exchange(instantAccesses, amount) != amount)
        emit instantRewardAccessAmountChanged();
}

void TStorage::setDailyRewardJokerAmount(quint16 amount)
{
    if (std::exchange(jokers, amount) != amount)
        emit dailyRewardJokerAmountChanged();
}

void TStorage::setRestingAreaBonuses(std::vector<TRestingAreaBonusInfo> newBonuses, quint16 freeLimit)
{
    bonuses = std::move(newBonuses);
    std::ranges::stable_sort(bonuses, {}, &TRestingAreaBonusInfo::neededStreakLength);
    freeBonusLimit = freeLimit;
}

void TStorage::setDailyRewardHistory(const std::vector<TDailyRewardHistoryEntry>& entries)
{
    if (entries == history)
        return;
    history = entries;
    emit dailyRewardHistoryChanged();
}

void TStorage::setJokersNeededForCollecting(quint16 count)
{
    if (std::exchange(jokersNeeded, count) != count)
        emit jokersNeededForCollectingChanged();
}

void TStorage::setDailyRewardStreakState(EDailyRewardStreakState state)
{
    if (std::exchange(streakState, state) != state)
        emit dailyRewardStreakStateChanged();
}

}
