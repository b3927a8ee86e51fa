#include "effects/effectstorage.h"

#include "appearances/effectinstance.h"
#include "effects/numericaleffect.h"

namespace velmo::effects {

using appearances::TEffectInstance;
using namespace worldmap;

void TEffectStorage::update(qint64 frameTime)
{
    for (const auto& effect : effects)
        effect->advanceToTimestamp(frameTime);
    for (const auto& [field, numbersOfField] : numbers) {
        for (const auto& number : numbersOfField)
            number->advanceToTimestamp(frameTime);
    }
    removeFinishedEffects();
    removeFinishedNumericalEffects();
}

// Effects and missiles

TEffectStorage::TEffects TEffectStorage::getEffectsInside(const TWorldMapCuboid& cuboid) const
{
    TEffects inside;
    std::ranges::copy_if(effects, std::back_inserter(inside),
                         [&](const auto& effect) { return isInside(*effect, cuboid); });
    return inside;
}

bool TEffectStorage::isInside(const TEffectInstance& effect, const TWorldMapCuboid& cuboid)
{
    const TWorldMapSubfieldCoordinate position = effect.getSubfieldPosition();
    return cuboid.contains({position.x / SubfieldsPerField, position.y / SubfieldsPerField, position.z});
}

void TEffectStorage::addEffect(std::shared_ptr<TEffectInstance> effect)
{
    if (!isFull())
        effects.push_back(std::move(effect));
}

void TEffectStorage::removeEffect(quint16 typeId, const TWorldMapSubfieldCoordinate& position)
{
    std::erase_if(effects, [&](const auto& effect) {
        return effect->getAppearanceType().id == typeId && effect->getSubfieldPosition() == position;
    });
}

void TEffectStorage::removeEffectsOutside(const TWorldMapCuboid& cuboid)
{
    std::erase_if(effects, [&](const auto& effect) { return !isInside(*effect, cuboid); });
}

void TEffectStorage::removeFinishedEffects()
{
    std::erase_if(effects, [](const auto& effect) { return effect->isFinished(); });
}

// Tutorial markers

void TEffectStorage::addTutorialEffect(std::shared_ptr<TEffectInstance> marker)
{
    tutorialEffects.push_back(marker);
    addEffect(std::move(marker));
}

void TEffectStorage::removeTutorialEffects()
{
    for (const auto& effect : std::exchange(tutorialEffects, {})) {
        if (auto* marker = dynamic_cast<appearances::TTutorialFieldEffectInstance*>(effect.get()))
            marker->end();
    }
    removeFinishedEffects();
}

// Numbers

std::span<const std::shared_ptr<TNumericalEffect>>
TEffectStorage::getNumericalEffects(const TWorldMapCoordinate& field) const
{
    const auto found = numbers.find(field);
    if (found == numbers.end())
        return {};
    return found->second;
}

std::vector<TWorldMapCoordinate> TEffectStorage::getNumericalEffectCoordinates(int firstFloor, int lastFloor) const
{
    std::vector<TWorldMapCoordinate> fields;
    for (const auto& [field, numbersOfField] : numbers) {
        if (field.z >= firstFloor && field.z <= lastFloor)
            fields.push_back(field);
    }
    return fields;
}

void TEffectStorage::addNumericalEffect(std::shared_ptr<TNumericalEffect> number)
{
    for (const auto& shown : getNumericalEffects(number->getCoordinate())) {
        if (shown->mergeWith(*number))
            return;
    }
    if (isFull())
        return;
    TNumericalEffects& numbersOfField = numbers[number->getCoordinate()];
    numbersOfField.insert(numbersOfField.begin(), std::move(number));
    ++numberOfNumericalEffects;
}

void TEffectStorage::removeFinishedNumericalEffects()
{
    for (auto& [field, numbersOfField] : numbers)
        numberOfNumericalEffects -=
            quint32(std::erase_if(numbersOfField, [](const auto& number) { return number->isFinished(); }));
    std::erase_if(numbers, [](const auto& entry) { return entry.second.empty(); });
}

}
