#pragma once

#include "cyclopedia/cyclopediatypes.h"

#include <memory>
#include <optional>
#include <QString>
#include <vector>

namespace velmo::appearances {
class TAppearanceInstance;
class TAppearanceInstanceFactory;
class TOutfitAppearanceInstance;
}

namespace velmo::cyclopedia {

/// By its name, which is also its caption.
using TMonsterClassificationID = QString;

/// A class of the bestiary, and how much of it the player knows.
struct TMonsterClassificationSummary {
    TMonsterClassificationID name = {};
    int totalMonsters = 0;
    int knownMonsters = 0;

    bool operator==(const TMonsterClassificationSummary&) const = default;
};

/// A charm. It is unlocked with bonus points and then works against the one race that it is assigned to.
struct TMonsterBonusEffect {
    quint8 id = 0;
    QString name = {};
    QString description = {};
    int kind = 1;
    /// In bonus points.
    quint16 unlockCost = 0;
    bool isUnlocked = false;
    /// 0 while it isn't assigned.
    TMonsterRaceID assignedRace = 0;
    /// In gold.
    quint32 removalCost = 0;
};

enum class EMonsterAttack { None, Melee, Ranged };
enum class EDropCount { Unknown, One, Several };

struct TMonsterLoot {
    /// 0 for loot that is still a secret.
    quint16 typeId = 0;
    QString name = {};
    EDropCount dropCount = EDropCount::Unknown;
    /// From 0 for common to 4 for very rare.
    int rarity = 0;
    bool isSpecialEventOnly = false;
    std::shared_ptr<appearances::TAppearanceInstance> appearance = {};
};

struct TMonsterSensitivity {
    int element = 0;
    /// Of the damage, in percent: 0 for an immune race, less for one that it heals.
    qint16 value = 0;
};

// What the player finds out about a race, stage by stage.

struct TMonsterRaceDetails1 {
    /// From 0 for harmless to 5 for challenging.
    int difficulty = 0;
    /// From 0 for common to 3 for very rare.
    int occurrence = 0;
    std::vector<TMonsterLoot> loot = {};
};

struct TMonsterRaceDetails2 {
    quint16 bonusPointsOnUnlock = 0;
    EMonsterAttack attack = EMonsterAttack::None;
    bool isSpellcaster = false;
    quint32 hitpoints = 0;
    quint32 experience = 0;
    quint16 speed = 0;
    quint16 armor = 0;
};

struct TMonsterRaceDetails3 {
    std::vector<TMonsterSensitivity> sensitivities = {};
    std::vector<QString> locations = {};
};

struct TMonsterRaceDetails4 {
    bool isBonusEffectAssigned = false;
    bool canAssignBonusEffect = false;
    TMonsterBonusEffect bonusEffect = {};
};

/// A race of the bestiary. The player finds out its details by killing it.
struct TMonsterRace {
    enum EUnlockState { Unknown, FirstStage, SecondStage, ThirdStage, FullyUnlocked };

    TMonsterRaceID id = 0;
    /// Only told with the details of a single race.
    TMonsterClassificationID classification = {};
    QString name = {};
    int unlockState = Unknown;
    quint32 totalKills = 0;
    quint16 killsForDetails1 = 0;
    quint16 killsForDetails2 = 0;
    quint16 killsForFullUnlock = 0;
    /// Empty for a race that the static data don't know.
    std::shared_ptr<appearances::TOutfitAppearanceInstance> appearance = {};
    std::optional<TMonsterRaceDetails1> details1 = {};
    std::optional<TMonsterRaceDetails2> details2 = {};
    std::optional<TMonsterRaceDetails3> details3 = {};
    std::optional<TMonsterRaceDetails4> details4 = {};
};

/// How a race looks in the bestiary; empty for one that the static data don't know.
std::shared_ptr<appearances::TOutfitAppearanceInstance>
createMonsterRaceAppearanceInstance(TMonsterRaceID race, const appearances::TAppearanceInstanceFactory& factory);

/// As the player reads it, also when the race is unknown.
QString monsterRaceName(TMonsterRaceID race);

}
