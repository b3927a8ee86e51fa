#pragma once

#include <chrono>
#include <QtGlobal>

namespace velmo::game {

/// The skills, and with them the other rows of the skills widget.
enum class ESkillType {
    Experience = 1,
    Level = 2,
    ExperienceGain = 3,
    MagicLevel = 4,
    HitPoints = 6,
    Mana = 7,
    Speed = 8,
    Capacity = 9,
    Shielding = 10,
    DistanceFighting = 11,
    ClubFighting = 12,
    SwordFighting = 13,
    AxeFighting = 14,
    FistFighting = 15,
    Fishing = 16,
    Food = 17,
    SoulPoints = 18,
    Stamina = 19,
    DailyRemainingTournamentPlaytime = 20,
    EntireRemainingTournamentPlaytime = 21,
    OfflineTraining = 22,
    CriticalHitChance = 23,
    CriticalExtraDamage = 24,
    LifeLeechChance = 25,
    LifeLeechAmount = 26,
    ManaLeechChance = 27,
    ManaLeechAmount = 28
};

struct TSkillValue {
    /// With all bonuses.
    quint16 value = 0;
    quint16 baseValue = 0;
    /// The base value with the bonus for loyalty.
    quint16 loyaltyValue = 0;
    /// Towards the next base value.
    double progressPercent = 0;

    bool operator==(const TSkillValue&) const = default;
};

/// What the rate at which the character gains experience is made of; 1 is a hundred percent.
struct TExperienceGainFactors {
    double baseRate = 1;
    double lowLevelBonus = 0;
    double storeBoost = 0;
    double huntingFactor = 1;
    double tournamentBonus = 0;

    bool operator==(const TExperienceGainFactors&) const = default;
};

/// Which of its two limits a tournament sets.
enum class ETournamentPlaytimeType { DailyOnly, EntireOnly, DailyAndEntire };

/// The values of a character, for those who only show them.
class IPlayerDataProvider {
public:
    virtual ~IPlayerDataProvider() = default;

    virtual quint16 hitPoints() const = 0;
    virtual quint16 maxHitPoints() const = 0;
    virtual quint16 mana() const = 0;
    virtual quint16 maxMana() const = 0;
    virtual quint8 soulPoints() const = 0;
    virtual TSkillValue speed() const = 0;
    virtual qint64 experience() const = 0;
    virtual quint16 level() const = 0;
    virtual quint8 levelPercent() const = 0;
    virtual const TExperienceGainFactors& experienceGainFactors() const = 0;
    /// All three in hundredths of what is shown.
    virtual qint32 freeCapacity() const = 0;
    virtual qint32 capacity() const = 0;
    virtual qint32 baseCapacity() const = 0;
    /// For a type that is only a row of the skills widget, TPlayerData throws std::out_of_range; others give zeros.
    virtual TSkillValue skill(ESkillType type) const = 0;
    virtual std::chrono::minutes stamina() const = 0;
    /// 0 when the character is hungry.
    virtual std::chrono::seconds food() const = 0;
    virtual std::chrono::minutes offlineTraining() const = 0;

    virtual ETournamentPlaytimeType tournamentPlaytimeType() const = 0;
    virtual std::chrono::seconds dailyRemainingTournamentPlaytime() const = 0;
    virtual std::chrono::seconds entireRemainingTournamentPlaytime() const = 0;
    virtual void setTournamentPlaytime(ETournamentPlaytimeType type, std::chrono::seconds daily,
                                       std::chrono::seconds entire) = 0;

    virtual std::chrono::seconds storeXpBoostRemaining() const = 0;
    virtual bool storeXpBoostButtonVisible() const = 0;
};

}
