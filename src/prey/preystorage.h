#pragma once

#include <array>
#include <memory>
#include <QObject>
#include <set>
#include <vector>

namespace velmo::appearances {
class TAppearanceInstance;
}

namespace velmo::prey {

/// Of the preys and, separately, of the hunting tasks.
using TPreyId = quint8;
inline constexpr TPreyId SlotCount = 3;

enum class EPreySlotState {
    Locked,
    Inactive,
    Active,
    /// The player chooses from a short list; in the second case he keeps the bonus that he has.
    Selection,
    SelectionChangeMonster,
    /// The same with a long list.
    ListSelection,
    WildcardSelection
};

enum class EPreyBonusType { DamageBoost, DamageReduction, BonusXp, ImprovedLoot, None };
enum class EPreyUnlockOption { PremiumOrStore, Store, None };
/// What happens when the bonus runs out.
enum class EPreyAutomaticExtendType { NotExtending, BonusReroll, LockPrey };

struct TPreyBonus {
    EPreyBonusType type = EPreyBonusType::None;
    /// In percent.
    quint16 value = 0;
    /// Stars, at most 10.
    quint8 grade = 0;

    bool operator==(const TPreyBonus&) const = default;
};

struct TPreyMonsterInfo {
    QString name;
    std::shared_ptr<appearances::TAppearanceInstance> appearance;

    bool operator==(const TPreyMonsterInfo&) const = default;
};

/// When the free list comes that the server promises after so many seconds: in seconds since 1970, 0 for now.
quint32 timeOfFreeListReroll(qint64 secondsUntilThen);
/// 0 when it has come.
qint64 secondsUntil(quint32 time);

/// What preys and hunting tasks have in common: the player chooses a creature from a list, and can ask for a new one.
/// Now and then that is free.
class THuntingSlot : public QObject {
    Q_OBJECT

public:
    explicit THuntingSlot(TPreyId slot) : slot(slot) {}

    const TPreyId slot;
    quint32 getTimeOfFreeListReroll() const { return freeListRerollTime; }
    /// The free list may be the one that is on its way.
    bool isNextListFree() const { return !isListAwaited && secondsUntil(freeListRerollTime) == 0; }
    /// True from the request until a list is there, or the server refuses. Announced also when it was so before.
    void setListAwaited(bool isAwaited);

signals:
    void listAwaitedChanged(bool isAwaited);

protected:
    quint32 freeListRerollTime = 0;

private:
    bool isListAwaited = false;
};

/// One prey slot as the server has described it last. Only TPreyStorage changes it, but for the list that is awaited.
class TPreyData : public THuntingSlot {
    Q_OBJECT

public:
    using THuntingSlot::THuntingSlot;

    EPreySlotState getState() const { return state; }
    EPreyUnlockOption getUnlockOption() const { return unlockOption; }
    /// In seconds of hunting.
    qint64 getTimeLeft() const { return timeLeft; }
    const TPreyBonus& getBonus() const { return bonus; }
    const TPreyMonsterInfo& getMonsterInformation() const { return monster; }
    const std::vector<TPreyMonsterInfo>& getMonsterList() const { return monsterList; }
    const std::vector<quint16>& getMonsterRaceList() const { return monsterRaceList; }
    EPreyAutomaticExtendType getAutomaticExtendType() const { return automaticExtendType; }
    /// Races that are wanted in a hunting task, too.
    const std::set<quint16>& getHuntingTaskRaces() const { return huntingTaskRaces; }

signals:
    void stateChanged();
    void unlockOptionChanged();
    void timeLeftChanged();
    void timeUntilFreeListRerollChanged();
    void automaticExtendTypeChanged();
    void bonusChanged();
    void monsterInformationChanged();
    void monsterListChanged();
    void monsterRaceListChanged();
    void monsterIconChanged();
    void monsterIconInListChanged(int index);
    void huntingTaskRacesChanged();

private:
    friend class TPreyStorage;

    template <typename Value>
    void change(Value& member, const Value& value, void (TPreyData::*changed)())
    {
        if (member == value)
            return;
        member = value;
        emit(this->*changed)();
    }
    /// The first step into every state.
    void reset();
    void enter(EPreySlotState newState) { change(state, newState, &TPreyData::stateChanged); }
    void advanceAnimations(qint64 time);

    EPreySlotState state = EPreySlotState::Inactive;
    EPreyUnlockOption unlockOption = EPreyUnlockOption::None;
    qint64 timeLeft = 0;
    TPreyBonus bonus;
    TPreyMonsterInfo monster;
    std::vector<TPreyMonsterInfo> monsterList;
    std::vector<quint16> monsterRaceList;
    EPreyAutomaticExtendType automaticExtendType = EPreyAutomaticExtendType::NotExtending;
    std::set<quint16> huntingTaskRaces;
};

/// The character's prey slots, what changes of them cost, and his wildcards. The server keeps all of it; this is the
/// client's copy. A state whose list or bonus is missing counts as inactive, and unknown slots are ignored.
class TPreyStorage : public QObject {
    Q_OBJECT

public:
    TPreyStorage();

    /// The slots stay the same objects.
    const std::array<std::shared_ptr<TPreyData>, SlotCount>& getPreyData() const { return preys; }
    /// Until then nobody knows what the player may do.
    bool hasReceivedAllSlots() const { return awaitedSlots.empty(); }
    /// 0 stands for a creature that the tables don't know.
    std::set<quint16> getActivePreyRaceIds() const;

    void setLocked(TPreyId slot, EPreyUnlockOption unlockOption);
    void setInactive(TPreyId slot);
    void setActive(TPreyId slot, const TPreyBonus& bonus, const TPreyMonsterInfo& monster);
    void setSelection(TPreyId slot, const std::vector<TPreyMonsterInfo>& monsters);
    void setSelectionChangeMonster(TPreyId slot, const TPreyBonus& bonus,
                                   const std::vector<TPreyMonsterInfo>& monsters);
    void setListSelection(TPreyId slot, const std::vector<quint16>& races);
    void setWildcardSelection(TPreyId slot, const TPreyBonus& bonus, const std::vector<quint16>& races);

    /// In seconds from now.
    void setTimeUntilFreeListReroll(TPreyId slot, qint64 seconds);
    /// In seconds of hunting.
    void setTimeLeft(TPreyId slot, qint64 seconds);
    void setAutomaticExtendType(TPreyId slot, EPreyAutomaticExtendType type);
    void setHuntingTaskRaces(const std::set<quint16>& races);

    // In gold, the others in wildcards.
    int getListRerollPrice() const { return listRerollPrice; }
    void setListRerollPrice(int price);
    int getBonusRerollPrice() const { return bonusRerollPrice; }
    void setBonusRerollPrice(int price);
    int getChoosePreyPrice() const { return choosePreyPrice; }
    void setChoosePreyPrice(int price);

    int getPreyWildcardAmount() const { return wildcards; }
    void setPreyWildcardAmount(int amount);
    bool isBonusRerollPossible() const { return wildcards >= bonusRerollPrice; }
    bool isChoosePreyPossible() const { return wildcards >= choosePreyPrice; }

    /// Once per frame, in milliseconds of the session's clock.
    void advanceAnimations(qint64 time);

signals:
    void listRerollPriceChanged();
    void bonusRerollPriceChanged();
    void bonusRerollPossibleChanged();
    void choosePreyPriceChanged();
    void choosePreyPossibleChanged();
    void preyWildcardAmountChanged();

private:
    /// What a state brings along.
    struct TContent {
        EPreySlotState state = EPreySlotState::Inactive;
        EPreyUnlockOption unlockOption = EPreyUnlockOption::None;
        TPreyBonus bonus = {};
        TPreyMonsterInfo monster = {};
        std::vector<TPreyMonsterInfo> monsters = {};
        std::vector<quint16> races = {};
    };
    void enter(TPreyId slot, bool isComplete, const TContent& content);

    std::array<std::shared_ptr<TPreyData>, SlotCount> preys;
    std::set<TPreyId> awaitedSlots;
    int listRerollPrice = 0;
    int bonusRerollPrice = 0;
    int choosePreyPrice = 0;
    int wildcards = 0;
};

}
