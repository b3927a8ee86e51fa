// What the server tells of the bestiary and of charms. All of a message is read before any of it is stored, so that a
// value without a meaning changes nothing.

#include "appearances/appearanceinstancefactory.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "shared/resource.h"
#include "velmoprotobuf/protocol/bestiary.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::cyclopedia {

using namespace protobuf::protocol;
using appearances::TAppearanceInstanceFactory;

namespace {

TMonsterRace makeRace(quint32 id, const TAppearanceInstanceFactory& factory)
{
    TMonsterRace race{.id = TMonsterRaceID(id)};
    race.appearance = createMonsterRaceAppearanceInstance(race.id, factory);
    return race;
}

void setUnlockState(TMonsterRace& race, int protocolValue)
{
    race.unlockState = protocol::MonsterUnlockStates.toClient(protocolValue);
    race.name = race.unlockState == TMonsterRace::Unknown ? qtTrId("monsters_unknown_name") : monsterRaceName(race.id);
}

TMonsterRace readListEntry(const MonsterInClassification& message, const TAppearanceInstanceFactory& factory)
{
    constexpr int Trivial = 1;
    TMonsterRace race = makeRace(message.race_id(), factory);
    setUnlockState(race, message.unlock_state());
    if (race.unlockState != TMonsterRace::Unknown)
        race.details1 = TMonsterRaceDetails1{.difficulty = Trivial,
                                             .occurrence = protocol::MonsterRarities.toClient(message.rarity())};
    return race;
}

TMonsterLoot readLoot(const MonsterLoot& message, const TAppearanceInstanceFactory& factory)
{
    TMonsterLoot loot{.typeId = quint16(message.object_type_id()), .name = QString::fromStdString(message.name())};
    if (message.has_drop_count_kind())
        loot.dropCount = protocol::LootDropCountKinds.toClient<EDropCount>(message.drop_count_kind());
    loot.rarity = protocol::LootRarities.toClient(message.rarity());
    loot.isSpecialEventOnly = message.is_special_event_only();
    if (loot.typeId != 0)
        loot.appearance = factory.createPatternObject(loot.typeId, {}, 0);
    return loot;
}

TMonsterRaceDetails1 readDetails1(const GameserverMessageMonsterCyclopediaRace& message,
                                  const TAppearanceInstanceFactory& factory)
{
    TMonsterRaceDetails1 details{.difficulty = protocol::MonsterDifficulties.toClient(message.difficulty()),
                                 .occurrence = protocol::MonsterRarities.toClient(message.rarity())};
    for (const MonsterLoot& loot : message.loot())
        details.loot.push_back(readLoot(loot, factory));
    return details;
}

TMonsterRaceDetails2 readDetails2(const GameserverMessageMonsterCyclopediaRace& message)
{
    return {.bonusPointsOnUnlock = quint16(message.bonus_points_on_unlock()),
            .attack = protocol::MonsterAttackTypes.toClient<EMonsterAttack>(message.attack_type()),
            .isSpellcaster = message.is_spellcaster(),
            .hitpoints = message.hitpoints(),
            .experience = message.experience(),
            .speed = quint16(message.speed()),
            .armor = quint16(message.armor())};
}

TMonsterRaceDetails3 readDetails3(const GameserverMessageMonsterCyclopediaRace& message)
{
    TMonsterRaceDetails3 details;
    for (const CreatureResistance& resistance : message.sensitivities())
        details.sensitivities.push_back(
            {protocol::CombatElements.toClient(resistance.element()), qint16(resistance.value())});
    for (const std::string& location : message.locations())
        details.locations.push_back(QString::fromStdString(location));
    return details;
}

TMonsterRaceDetails4 readDetails4(const GameserverMessageMonsterCyclopediaRace& message,
                                  const TMonsterBonusEffectStorage& effects)
{
    if (!message.has_bonus_effect())
        return {.canAssignBonusEffect = message.bonus_effect_selection_enabled()};
    return {.isBonusEffectAssigned = true, .bonusEffect = effects.getBonusEffect(quint8(message.bonus_effect().id()))};
}

TMonsterBonusEffect readBonusEffect(const MonsterBonusEffectDetails& message)
{
    return {.id = quint8(message.id()),
            .name = QString::fromStdString(message.name()),
            .description = QString::fromStdString(message.description()),
            .kind = protocol::MonsterBonusEffectKinds.toClient(message.category()),
            .unlockCost = quint16(message.unlock_cost()),
            .isUnlocked = message.unlocked(),
            .assignedRace = TMonsterRaceID(message.assignment().assigned_race_id()),
            .removalCost = message.assignment().unassign_cost()};
}

}

void TCyclopediaProtocolMessageHandler::handleMonsterCyclopediaMessage(
    const GameserverMessageMonsterCyclopedia& message)
{
    TMonsterRaceStorage::TClassificationSummary summary;
    for (const MonsterClassification& classification : message.classifications())
        summary.push_back({QString::fromStdString(classification.name()), int(classification.total_monsters()),
                           int(classification.known_monsters())});
    storages.monsterRaces->setMonsterClassificationSummary(std::move(summary));
}

void TCyclopediaProtocolMessageHandler::handleMonsterCyclopediaMonstersMessage(
    const GameserverMessageMonsterCyclopediaMonsters& message)
{
    std::vector<TMonsterRace> races;
    races.reserve(size_t(message.monsters_size()));
    for (const MonsterInClassification& monster : message.monsters())
        races.push_back(readListEntry(monster, *storages.appearanceInstanceFactory));
    storages.monsterRaces->setMonsterClassificationMonsters(QString::fromStdString(message.classification_name()),
                                                            std::move(races));
}

void TCyclopediaProtocolMessageHandler::handleMonsterCyclopediaRaceMessage(
    const GameserverMessageMonsterCyclopediaRace& message)
{
    const TAppearanceInstanceFactory& factory = *storages.appearanceInstanceFactory;
    TMonsterRace race = makeRace(message.race_id(), factory);
    race.classification = QString::fromStdString(message.classification_name());
    setUnlockState(race, message.unlock_state());
    race.totalKills = message.kill_count();
    race.killsForDetails1 = quint16(message.kills_for_details_1());
    race.killsForDetails2 = quint16(message.kills_for_details_2());
    race.killsForFullUnlock = quint16(message.kills_for_details_3());

    if (race.unlockState >= TMonsterRace::FirstStage)
        race.details1 = readDetails1(message, factory);
    if (race.unlockState >= TMonsterRace::SecondStage)
        race.details2 = readDetails2(message);
    if (race.unlockState >= TMonsterRace::ThirdStage)
        race.details3 = readDetails3(message);
    if (race.unlockState >= TMonsterRace::FullyUnlocked)
        race.details4 = readDetails4(message, *storages.bonusEffects);
    storages.monsterRaces->setMonsterRaceDetails(race);
}

void TCyclopediaProtocolMessageHandler::handleMonsterCyclopediaBonusEffectsMessage(
    const GameserverMessageMonsterCyclopediaBonusEffects& message)
{
    std::vector<TMonsterBonusEffect> effects;
    std::vector<TMonsterRace> races;
    for (const MonsterBonusEffectDetails& details : message.bonus_effects()) {
        effects.push_back(readBonusEffect(details));
        if (details.has_assignment()) {
            races.push_back(makeRace(details.assignment().assigned_race_id(), *storages.appearanceInstanceFactory));
            races.back().details4 = TMonsterRaceDetails4{.isBonusEffectAssigned = true};
        }
    }
    for (const quint32 race : message.fully_unlocked_race_ids())
        races.push_back(makeRace(race, *storages.appearanceInstanceFactory));

    storages.bonusEffects->updateBonusEffects(effects);
    storages.bonusEffects->setBonusPoints(message.bonus_points());
    storages.bonusEffects->setRemainingNumberOfAssignableBonusEffects(
        message.has_remaining_assignable_bonus_effects() ? quint8(message.remaining_assignable_bonus_effects())
                                                         : TMonsterBonusEffectStorage::UnlimitedAssignments);
    storages.monsterRaces->addFullyUnlockedMonsterRaces(races);
}

void TCyclopediaProtocolMessageHandler::handleResourceBalanceMessage(const GameserverMessageResourceBalance& message)
{
    if (message.resource_type() == shared::EResource::CharmPoints)
        storages.bonusEffects->setBonusPoints(message.small_amount());
}

}
