#include "prey/preystorage.h"

#include "appearances/appearanceinstance.h"
#include "cyclopedia/staticdata.h"

#include <algorithm>
#include <QDateTime>
#include <QMetaMethod>

namespace velmo::prey {

namespace {

/// Whether the creature looks different now.
bool advance(const TPreyMonsterInfo& monster, qint64 time)
{
    if (!monster.appearance)
        return false;
    const auto before = monster.appearance->getCurrentSpriteInfo();
    monster.appearance->advanceToTimestamp(time);
    return !appearances::isEqualSpriteInfo(before, monster.appearance->getCurrentSpriteInfo());
}

quint16 raceIdOf(const QString& name)
{
    const auto& monsters = cyclopedia::staticMonsters();
    const auto found = std::ranges::find_if(
        monsters, [&](const auto& monster) { return monster.name.compare(name, Qt::CaseInsensitive) == 0; });
    return found == monsters.end() ? 0 : found->raceId;
}

}

quint32 timeOfFreeListReroll(qint64 secondsUntilThen)
{
    return secondsUntilThen > 0 ? quint32(QDateTime::currentSecsSinceEpoch() + secondsUntilThen) : 0;
}

qint64 secondsUntil(quint32 time)
{
    return std::max<qint64>(0, qint64(time) - QDateTime::currentSecsSinceEpoch());
}

void THuntingSlot::setListAwaited(bool isAwaited)
{
    isListAwaited = isAwaited;
    emit listAwaitedChanged(isAwaited);
}

void TPreyData::reset()
{
    change(unlockOption, EPreyUnlockOption::None, &TPreyData::unlockOptionChanged);
    change(bonus, {}, &TPreyData::bonusChanged);
    change(monster, {}, &TPreyData::monsterInformationChanged);
    change(monsterList, {}, &TPreyData::monsterListChanged);
    change(monsterRaceList, {}, &TPreyData::monsterRaceListChanged);
    change(timeLeft, qint64(0), &TPreyData::timeLeftChanged);
}

void TPreyData::advanceAnimations(qint64 time)
{
    // Nobody looks until the preys' dialog or widget is opened.
    static const QMetaMethod iconChanged = QMetaMethod::fromSignal(&TPreyData::monsterIconChanged);
    if (!isSignalConnected(iconChanged))
        return;

    if (advance(monster, time))
        emit monsterIconChanged();
    for (std::size_t index = 0; index < monsterList.size(); ++index) {
        if (advance(monsterList[index], time))
            emit monsterIconInListChanged(int(index));
    }
}

TPreyStorage::TPreyStorage()
{
    for (TPreyId slot = 0; slot < SlotCount; ++slot) {
        preys[slot] = std::make_shared<TPreyData>(slot);
        awaitedSlots.insert(slot);
    }
}

std::set<quint16> TPreyStorage::getActivePreyRaceIds() const
{
    std::set<quint16> races;
    for (const auto& prey : preys) {
        if (prey->state == EPreySlotState::Active)
            races.insert(raceIdOf(prey->monster.name));
    }
    return races;
}

void TPreyStorage::enter(TPreyId slot, bool isComplete, const TContent& content)
{
    if (slot >= SlotCount)
        return;
    TPreyData& prey = *preys[slot];
    prey.reset();
    if (isComplete) {
        prey.change(prey.unlockOption, content.unlockOption, &TPreyData::unlockOptionChanged);
        prey.change(prey.bonus, content.bonus, &TPreyData::bonusChanged);
        prey.change(prey.monster, content.monster, &TPreyData::monsterInformationChanged);
        prey.change(prey.monsterList, content.monsters, &TPreyData::monsterListChanged);
        prey.change(prey.monsterRaceList, content.races, &TPreyData::monsterRaceListChanged);
    }
    prey.enter(isComplete ? content.state : EPreySlotState::Inactive);
    awaitedSlots.erase(slot);
    if (!prey.monsterList.empty())
        prey.setListAwaited(false);
}

void TPreyStorage::setLocked(TPreyId slot, EPreyUnlockOption unlockOption)
{
    enter(slot, unlockOption != EPreyUnlockOption::None, {EPreySlotState::Locked, unlockOption});
}

void TPreyStorage::setInactive(TPreyId slot)
{
    enter(slot, false, {});
}

void TPreyStorage::setActive(TPreyId slot, const TPreyBonus& bonus, const TPreyMonsterInfo& monster)
{
    enter(slot, bonus.type != EPreyBonusType::None,
          {.state = EPreySlotState::Active, .bonus = bonus, .monster = monster});
}

void TPreyStorage::setSelection(TPreyId slot, const std::vector<TPreyMonsterInfo>& monsters)
{
    enter(slot, !monsters.empty(), {.state = EPreySlotState::Selection, .monsters = monsters});
}

void TPreyStorage::setSelectionChangeMonster(TPreyId slot, const TPreyBonus& bonus,
                                             const std::vector<TPreyMonsterInfo>& monsters)
{
    enter(slot, !monsters.empty() && bonus.type != EPreyBonusType::None,
          {.state = EPreySlotState::SelectionChangeMonster, .bonus = bonus, .monsters = monsters});
}

void TPreyStorage::setListSelection(TPreyId slot, const std::vector<quint16>& races)
{
    enter(slot, !races.empty(), {.state = EPreySlotState::ListSelection, .races = races});
}

void TPreyStorage::setWildcardSelection(TPreyId slot, const TPreyBonus& bonus, const std::vector<quint16>& races)
{
    enter(slot, !races.empty() && bonus.type != EPreyBonusType::None,
          {.state = EPreySlotState::WildcardSelection, .bonus = bonus, .races = races});
}

void TPreyStorage::setTimeUntilFreeListReroll(TPreyId slot, qint64 seconds)
{
    if (slot < SlotCount)
        preys[slot]->change(preys[slot]->freeListRerollTime, timeOfFreeListReroll(seconds),
                            &TPreyData::timeUntilFreeListRerollChanged);
}

void TPreyStorage::setTimeLeft(TPreyId slot, qint64 seconds)
{
    if (slot < SlotCount)
        preys[slot]->change(preys[slot]->timeLeft, seconds, &TPreyData::timeLeftChanged);
}

void TPreyStorage::setAutomaticExtendType(TPreyId slot, EPreyAutomaticExtendType type)
{
    if (slot < SlotCount)
        preys[slot]->change(preys[slot]->automaticExtendType, type, &TPreyData::automaticExtendTypeChanged);
}

void TPreyStorage::setHuntingTaskRaces(const std::set<quint16>& races)
{
    for (const auto& prey : preys)
        prey->change(prey->huntingTaskRaces, races, &TPreyData::huntingTaskRacesChanged);
}

void TPreyStorage::setListRerollPrice(int price)
{
    if (std::exchange(listRerollPrice, price) != price)
        emit listRerollPriceChanged();
}

void TPreyStorage::setBonusRerollPrice(int price)
{
    if (std::exchange(bonusRerollPrice, price) == price)
        return;
    emit bonusRerollPriceChanged();
    emit bonusRerollPossibleChanged();
}

void TPreyStorage::setChoosePreyPrice(int price)
{
    if (std::exchange(choosePreyPrice, price) == price)
        return;
    emit choosePreyPriceChanged();
    emit choosePreyPossibleChanged();
}

void TPreyStorage::setPreyWildcardAmount(int amount)
{
    if (std::exchange(wildcards, amount) == amount)
        return;
    emit preyWildcardAmountChanged();
    emit bonusRerollPossibleChanged();
    emit choosePreyPossibleChanged();
}

void TPreyStorage::advanceAnimations(qint64 time)
{
    for (const auto& prey : preys)
        prey->advanceAnimations(time);
}

}
