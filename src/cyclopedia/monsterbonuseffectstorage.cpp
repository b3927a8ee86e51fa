#include "cyclopedia/monsterbonuseffectstorage.h"

#include <algorithm>
#include <ranges>

namespace velmo::cyclopedia {

void TMonsterBonusEffectStorage::updateBonusEffects(const std::vector<TMonsterBonusEffect>& changed)
{
    for (const TMonsterBonusEffect& effect : changed)
        effects[effect.id] = effect;
    emit bonusEffectsChanged();
}

TMonsterBonusEffect TMonsterBonusEffectStorage::getBonusEffect(quint8 id) const
{
    const auto found = effects.find(id);
    return found == effects.end() ? TMonsterBonusEffect() : found->second;
}

std::vector<TMonsterBonusEffect> TMonsterBonusEffectStorage::getAllBonusEffects() const
{
    const auto all = effects | std::views::values;
    return {all.begin(), all.end()};
}

std::vector<TMonsterBonusEffect> TMonsterBonusEffectStorage::getAssignableBonusEffects() const
{
    std::vector<TMonsterBonusEffect> assignable = getAllBonusEffects();
    std::erase_if(assignable, [](const auto& effect) { return !effect.isUnlocked || effect.assignedRace != 0; });
    return assignable;
}

void TMonsterBonusEffectStorage::setBonusPoints(int points)
{
    if (std::exchange(bonusPoints, points) != points)
        emit bonusPointsChanged();
}

void TMonsterBonusEffectStorage::setRemainingNumberOfAssignableBonusEffects(quint8 number)
{
    if (std::exchange(remainingAssignments, number) != number)
        emit remainingNumberOfAssignableBonusEffectsChanged();
}

void TMonsterBonusEffectStorage::clear()
{
    effects.clear();
    bonusPoints = 0;
    remainingAssignments = 0;
}

}
