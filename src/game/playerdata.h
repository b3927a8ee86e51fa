#pragma once

#include "creatures/creatureproperties.h"
#include "game/iplayerdataprovider.h"

#include <map>
#include <memory>
#include <QTimer>
#include <set>
#include <unordered_set>

namespace velmo::input {
class IGameAction;
}

namespace velmo::game {

/// The conditions in which a character can be, by the server's numbers.
enum class EPlayerState {
    Poisoned,
    Burning,
    Electrified,
    Drunk,
    ManaShield,
    Paralysed,
    Hasted,
    Fighting,
    Drowning,
    Freezing,
    Dazzled,
    Cursed,
    Strengthened,
    ProtectionZoneBlock,
    ProtectionZone,
    Bleeding,
    LesserHex,
    IntenseHex,
    GreaterHex,
    Rooted,
    Feared,
    TaintOfTeleports,
    TaintOfSpawns,
    TaintOfDamage,
    TaintOfResurrection,
    TaintOfDrain,
    LimitedManaShield,
    // These only have a sign; the server tells them in other ways.
    Resting,
    RestingWithBonus,
    Hungry
};

/// How well the character is blessed: the grey, golden and green sign of the inventory.
enum class EBlessingStatus { None, Some, Full };

/// The values of the player's own character. However many of them change in one turn of the event loop,
/// playerDataChanged comes once, after it.
class TPlayerData : public QObject, public IPlayerDataProvider {
    Q_OBJECT

public:
    TPlayerData();

    // Life and mana. A percentage is at most 100, and 0 without a maximum.
    quint16 hitPoints() const override { return life.current; }
    void setHitPoints(quint16 value) { change(life.current, value); }
    quint16 maxHitPoints() const override { return life.maximum; }
    void setMaxHitPoints(quint16 value) { change(life.maximum, value); }
    quint8 hitPointsPercent() const { return life.percent(); }
    quint16 mana() const override { return magic.current; }
    void setMana(quint16 value) { change(magic.current, value); }
    quint16 maxMana() const override { return magic.maximum; }
    void setMaxMana(quint16 value) { change(magic.maximum, value); }
    quint8 manaPercent() const { return magic.percent(); }
    quint16 manaShield() const { return shield.current; }
    void setManaShield(quint16 value) { change(shield.current, value); }
    quint16 maxManaShield() const { return shield.maximum; }
    void setMaxManaShield(quint16 value) { change(shield.maximum, value); }
    quint8 manaShieldPercent() const { return shield.percent(); }
    bool showManaShield() const { return isShieldShown; }
    void setShowManaShield(bool show) { change(isShieldShown, show); }
    quint8 soulPoints() const override { return body.soulPoints; }
    void setSoulPoints(quint8 value) { change(body.soulPoints, value); }

    // Experience
    qint64 experience() const override { return progress.experience; }
    void setExperience(qint64 value);
    quint16 level() const override { return progress.level; }
    void setLevel(quint16 value) { change(progress.level, value); }
    quint8 levelPercent() const override { return progress.levelPercent; }
    void setLevelPercent(quint8 value) { change(progress.levelPercent, value); }
    const TExperienceGainFactors& experienceGainFactors() const override { return progress.gainFactors; }
    void setExperienceGainFactors(const TExperienceGainFactors& factors) { change(progress.gainFactors, factors); }
    std::chrono::seconds storeXpBoostRemaining() const override { return progress.boostRemaining; }
    void setStoreXpBoostRemaining(std::chrono::seconds time) { change(progress.boostRemaining, time); }
    bool storeXpBoostButtonVisible() const override { return progress.isBoostOffered; }
    void setStoreXpBoostButtonVisible(bool visible) { change(progress.isBoostOffered, visible); }
    /// The character has left the beginners' land.
    bool hasReachedMain() const { return progress.hasReachedMain; }
    void setHasReachedMain(bool reached) { change(progress.hasReachedMain, reached); }

    // What it has learned. Vocation and promotion are announced with the next other change.
    creatures::EVocation vocation() const { return learned.vocation; }
    void setVocation(creatures::EVocation value) { learned.vocation = value; }
    bool promoted() const { return learned.isPromoted; }
    void setPromoted(bool value) { learned.isPromoted = value; }
    TSkillValue skill(ESkillType type) const override;
    /// Throws as skill() does.
    void setSkill(ESkillType type, const TSkillValue& value);
    const std::unordered_set<quint8>& knownSpells() const { return learned.spells; }
    void clearKnownSpells();
    void addKnownSpell(quint8 spellId);

    // Its body
    TSkillValue speed() const override { return {body.speed, body.baseSpeed, body.baseSpeed, 0}; }
    void setSpeed(quint16 value) { change(body.speed, value); }
    void setBaseSpeed(quint16 value) { change(body.baseSpeed, value); }
    void setSpeedAndBaseSpeed(quint16 value, quint16 baseValue);
    qint32 freeCapacity() const override { return body.freeCapacity; }
    void setFreeCapacity(qint32 value) { change(body.freeCapacity, value); }
    qint32 capacity() const override { return body.capacity; }
    void setCapacity(qint32 value) { change(body.capacity, value); }
    qint32 baseCapacity() const override { return body.baseCapacity; }
    void setBaseCapacity(qint32 value) { change(body.baseCapacity, value); }
    std::chrono::minutes stamina() const override { return body.stamina; }
    void setStamina(std::chrono::minutes time) { change(body.stamina, time); }
    std::chrono::seconds food() const override { return body.food; }
    void setFood(std::chrono::seconds time) { change(body.food, time); }
    std::chrono::minutes offlineTraining() const override { return body.offlineTraining; }
    void setOfflineTraining(std::chrono::minutes time) { change(body.offlineTraining, time); }
    /// In the server's order.
    const std::vector<EPlayerState>& playerStates() const { return body.states; }
    void setPlayerStates(const std::vector<EPlayerState>& states);
    bool hasPlayerState(EPlayerState state) const;
    bool isFighting() const { return hasPlayerState(EPlayerState::Fighting); }

    // Tactics, in the numbers of config::TTactics

    /// False until the server has told them, or the player has chosen.
    bool areTacticsKnown() const { return tactics.areKnown; }
    int combatMode() const { return tactics.combatMode; }
    void setCombatMode(int mode)
    {
        change(tactics.areKnown, true);
        change(tactics.combatMode, mode);
    }
    bool chaseEnabled() const { return tactics.chase; }
    void setChaseEnabled(bool enabled) { change(tactics.chase, enabled); }
    bool secureModeEnabled() const { return tactics.secureMode; }
    void setSecureModeEnabled(bool enabled) { change(tactics.secureMode, enabled); }
    int pvpMode() const { return tactics.pvpMode; }
    void setPvpMode(int mode) { change(tactics.pvpMode, mode); }
    /// The world lets the player choose a PvP mode.
    bool exportModeButtonEnable() const { return tactics.mayChoosePvpMode; }
    void setExportModeButtonEnable(bool enabled) { change(tactics.mayChoosePvpMode, enabled); }

    // Blessings; each is one bit.
    const std::set<int>& blessings() const { return blessed.blessings; }
    void setBlessings(const std::set<int>& value) { change(blessed.blessings, value); }
    bool hasAdventurersBlessing() const;
    EBlessingStatus blessingStatus() const { return blessed.status; }
    void setBlessingStatus(EBlessingStatus status) { change(blessed.status, status); }

    // Gold
    qint64 bankGoldBalance() const { return gold.bank; }
    void setBankGoldBalance(qint64 amount) { change(gold.bank, amount); }
    qint64 inventoryGoldBalance() const { return gold.inventory; }
    void setInventoryGoldBalance(qint64 amount) { change(gold.inventory, amount); }
    /// Without the guild's.
    qint64 totalGoldBalance() const;
    bool hasGuildBankGoldBalance() const { return gold.guildBank.has_value(); }
    qint64 guildBankGoldBalance() const { return gold.guildBank.value_or(0); }
    void setGuildBankGoldBalance(qint64 amount) { change(gold.guildBank, std::optional(amount)); }

    // What is left of the time to play in a tournament. It counts down by itself between the server's messages.
    ETournamentPlaytimeType tournamentPlaytimeType() const override { return playtime.type; }
    std::chrono::seconds dailyRemainingTournamentPlaytime() const override { return playtime.daily; }
    std::chrono::seconds entireRemainingTournamentPlaytime() const override { return playtime.entire; }
    void setTournamentPlaytime(ETournamentPlaytimeType type, std::chrono::seconds daily,
                               std::chrono::seconds entire) override;
    /// It only counts down during fights.
    bool playtimeReductionOnActiveBattleSign() const { return countsOnlyFights; }
    void setPlaytimeReductionOnActiveBattleSign(bool onlyInFights);

public slots:
    void onAutomaticRemainingTournamentPlaytimeReductionTimerBeat();

signals:
    void playerDataChanged();
    /// At once, but not when there was none before.
    void experienceGainedOrLost(qint64 delta);
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);

private:
    struct TSupply {
        quint16 current = 0;
        quint16 maximum = 0;

        quint8 percent() const { return maximum == 0 ? 0 : quint8(std::min(current * 100 / maximum, 100)); }
    };
    struct TPlaytime {
        ETournamentPlaytimeType type = ETournamentPlaytimeType::DailyOnly;
        std::chrono::seconds daily{};
        std::chrono::seconds entire{};

        bool operator==(const TPlaytime&) const = default;
    };

    /// True when the value is a new one.
    template <typename Value>
    bool change(Value& member, const Value& value)
    {
        if (member == value)
            return false;
        member = value;
        scheduleAnnouncement();
        return true;
    }
    void scheduleAnnouncement();
    void announceChanges();
    void updateCountdown();

    TSupply life;
    TSupply magic;
    TSupply shield;
    bool isShieldShown = false;
    quint8 previousHitPointsPercent = 0;
    struct {
        qint64 experience = 0;
        quint16 level = 0;
        quint8 levelPercent = 0;
        TExperienceGainFactors gainFactors;
        std::chrono::seconds boostRemaining{};
        bool isBoostOffered = false;
        bool hasReachedMain = false;
    } progress;
    struct {
        creatures::EVocation vocation = creatures::EVocation::None;
        bool isPromoted = false;
        std::map<ESkillType, TSkillValue> skills;
        std::unordered_set<quint8> spells;
    } learned;
    struct {
        quint8 soulPoints = 0;
        quint16 speed = 0;
        quint16 baseSpeed = 0;
        qint32 freeCapacity = 0;
        qint32 capacity = 0;
        qint32 baseCapacity = 0;
        std::chrono::minutes stamina{};
        std::chrono::seconds food{};
        std::chrono::minutes offlineTraining{};
        std::vector<EPlayerState> states;
    } body;
    struct {
        bool areKnown = false;
        int combatMode = 2;
        bool chase = true;
        bool secureMode = true;
        int pvpMode = 0;
        bool mayChoosePvpMode = false;
    } tactics;
    struct {
        std::set<int> blessings;
        EBlessingStatus status = EBlessingStatus::None;
    } blessed;
    struct {
        qint64 bank = 0;
        qint64 inventory = 0;
        std::optional<qint64> guildBank;
    } gold;
    TPlaytime playtime;
    bool countsOnlyFights = false;

    QTimer changeTimer;
    QTimer playtimeReductionTimer;
};

}
