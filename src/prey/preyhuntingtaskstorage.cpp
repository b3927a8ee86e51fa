#include "prey/preyhuntingtaskstorage.h"

#include "cyclopedia/staticdata.h"
#include "shared/text/texts.h"

namespace velmo::prey {

TPreyHuntingTaskReward TPreyHuntingTaskRaceInfo::reward(quint8 rating) const
{
    const auto found = rewards.find(rating);
    return found == rewards.end() ? TPreyHuntingTaskReward() : found->second;
}

TPreyHuntingTaskStorage::TPreyHuntingTaskStorage()
{
    for (TPreyId slot = 0; slot < SlotCount; ++slot)
        tasks[slot] = std::make_shared<TPreyHuntingTaskData>(slot);
}

void TPreyHuntingTaskStorage::setTask(TPreyId slot, const TPreyHuntingTaskData::TContent& content)
{
    if (slot >= SlotCount)
        return;
    tasks[slot]->content = content;
    emit tasks[slot]->preyHuntingTaskChanged();
    if (content.state == EHuntingTaskSlotState::SelectionGrid)
        tasks[slot]->setListAwaited(false);
}

void TPreyHuntingTaskStorage::setTimeUntilFreeListReroll(TPreyId slot, qint64 seconds)
{
    const quint32 time = timeOfFreeListReroll(seconds);
    if (slot < SlotCount && std::exchange(tasks[slot]->freeListRerollTime, time) != time)
        emit tasks[slot]->preyHuntingTaskChanged();
}

void TPreyHuntingTaskStorage::setPrices(const TPrices& newPrices)
{
    prices = newPrices;
    emit pricesChanged();
}

void TPreyHuntingTaskStorage::setPreyHuntingTaskTokens(int amount)
{
    if (std::exchange(tokens, amount) != amount)
        emit preyHuntingTaskTokensAmountChanged();
}

TPreyHuntingTaskRaceInfo TPreyHuntingTaskStorage::describeRace(quint16 raceId, bool bigHuntAmountUnlocked) const
{
    TPreyHuntingTaskRaceInfo race{.raceId = raceId, .bigHuntAmountUnlocked = bigHuntAmountUnlocked};
    race.name = shared::capitalizeWords(cyclopedia::findStaticMonsterInformation(raceId).name);
    const auto difficulty = difficulties.find(raceId);
    for (quint8 rating = 1; rating <= TPreyHuntingTaskReward::HighestRating; ++rating)
        race.rewards[rating] = findReward(
            difficulty == difficulties.end() ? TPreyHuntingTaskReward::UnknownDifficulty : difficulty->second, rating);
    return race;
}

TPreyHuntingTaskReward TPreyHuntingTaskStorage::findReward(int difficulty, quint8 rating) const
{
    TPreyHuntingTaskReward found;
    for (const TPreyHuntingTaskReward& reward : rewardTable) {
        if (reward.difficulty == difficulty && reward.rating == rating)
            found = reward;
    }
    return found;
}

void TPreyHuntingTaskStorage::markPreySelectedRaces(const std::set<quint16>& races)
{
    for (const auto& task : tasks) {
        for (TPreyHuntingTaskRaceInfo& race : task->content.races)
            race.isPreySelected = races.contains(race.raceId);
        emit task->preyHuntingTaskChanged();
    }
}

std::set<quint16> TPreyHuntingTaskStorage::getRunningTaskRaceIds() const
{
    std::set<quint16> races;
    for (const auto& task : tasks) {
        if (task->content.state == EHuntingTaskSlotState::Running && !task->content.races.empty())
            races.insert(task->content.races.front().raceId);
    }
    return races;
}

}
