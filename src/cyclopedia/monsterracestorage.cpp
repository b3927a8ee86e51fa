#include "cyclopedia/monsterracestorage.h"

#include "appearances/appearanceinstancefactory.h"
#include "cyclopedia/staticdata.h"
#include "shared/text/texts.h"

#include <algorithm>

namespace velmo::cyclopedia {

using namespace appearances;

std::shared_ptr<TOutfitAppearanceInstance>
createMonsterRaceAppearanceInstance(TMonsterRaceID raceId, const TAppearanceInstanceFactory& factory)
{
    constexpr int MillisecondsPerField = 1000;
    const auto* const race = findStaticRaceRecord(raceId, staticMonsters());
    if (!race)
        return nullptr;
    if (race->objectTypeId != 0)
        return factory.createObjectOutfit(race->objectTypeId, 0);
    const auto outfit = factory.createOutfitById(race->lookType, ECreatureLookDirection::South, race->outfit, 0);
    if (outfit)
        outfit->setMovementTiming(MillisecondsPerField, 0);
    return outfit;
}

QString monsterRaceName(TMonsterRaceID raceId)
{
    const auto* const race = findStaticRaceRecord(raceId, staticMonsters());
    return race ? shared::capitalizeWords(race->name) : qtTrId("monsters_unknown_name");
}

void TMonsterRaceStorage::setMonsterClassificationSummary(TClassificationSummary summary)
{
    if (summary == classificationSummary)
        return;
    classificationSummary = std::move(summary);
    emit monsterClassificationSummaryChanged();
}

void TMonsterRaceStorage::setMonsterClassificationMonsters(const TMonsterClassificationID& classification,
                                                           std::vector<TMonsterRace> newRaces)
{
    races = std::move(newRaces);
    emit monsterClassificationMonstersChanged(classification);
}

void TMonsterRaceStorage::setMonsterRaceDetails(const TMonsterRace& race)
{
    const auto found = std::ranges::find(races, race.id, &TMonsterRace::id);
    if (found == races.end())
        races.push_back(race);
    else
        *found = race;
    emit monsterRaceDetailsChanged(race);
}

void TMonsterRaceStorage::addFullyUnlockedMonsterRaces(const std::vector<TMonsterRace>& newRaces)
{
    for (const TMonsterRace& race : newRaces)
        fullyUnlockedRaces[race.id] = race;
    emit fullyUnlockedMonsterRaceInformationChanged();
}

std::shared_ptr<const IAppearanceInstanceSpriteInfo>
TMonsterRaceStorage::getFullyUnlockedMonsterSpriteInfo(TMonsterRaceID race) const
{
    const auto found = fullyUnlockedRaces.find(race);
    const bool hasPicture = found != fullyUnlockedRaces.end() && found->second.appearance;
    return hasPicture ? found->second.appearance->getMovingSpriteInfo() : nullptr;
}

void TMonsterRaceStorage::clearMonsterRaces()
{
    races.clear();
    fullyUnlockedRaces.clear();
}

void TMonsterRaceStorage::updateAppearanceInstances(qint64 timestamp)
{
    for (const TMonsterRace& race : races)
        advance(race, timestamp);
    for (const auto& [id, race] : fullyUnlockedRaces)
        advance(race, timestamp);
}

void TMonsterRaceStorage::advance(const TMonsterRace& race, qint64 timestamp)
{
    constexpr bool Idle = false, Moving = true;
    const bool isSeen = race.appearance.use_count() > 1;
    if (isSeen && race.appearance->advanceAnimations(timestamp, Idle, Moving))
        emit monsterAppearanceInstanceChanged(race.id, race.appearance->getMovingSpriteInfo());
}

}
