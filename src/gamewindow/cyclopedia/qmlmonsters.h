#pragma once

#include "config/renderer.h"
#include "cyclopedia/monsterrace.h"
#include "qmlcomponents/objectlook.h"

#include <QObject>
#include <QVariant>

namespace velmo::appearances {
class IAppearanceInstanceSpriteInfo;
}

/// What the documents of the bestiary read. The objects are made of what the server has told, and replaced when it
/// tells something new. Looks move, and the marks of worth follow the prices.
namespace velmo::gamewindow {

class TQmlMonsterClassificationSummary : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(uint totalMonsters READ totalMonsters CONSTANT)
    Q_PROPERTY(uint knownMonsters READ knownMonsters CONSTANT)
    Q_PROPERTY(QString imageSource READ imageSource CONSTANT)

public:
    explicit TQmlMonsterClassificationSummary(cyclopedia::TMonsterClassificationSummary summary)
        : summary(std::move(summary))
    {
    }

    QString name() const { return summary.name; }
    uint totalMonsters() const { return uint(summary.totalMonsters); }
    uint knownMonsters() const { return uint(summary.knownMonsters); }
    QString imageSource() const;

private:
    const cyclopedia::TMonsterClassificationSummary summary;
};

class TQmlLoot : public QObject {
    Q_OBJECT
    Q_PROPERTY(int appearanceTypeID READ appearanceTypeID CONSTANT)
    Q_PROPERTY(velmo::qmlcomponents::TObjectLook look MEMBER look CONSTANT)
    Q_PROPERTY(bool isEmpty READ isEmpty CONSTANT)
    Q_PROPERTY(bool isSecretOrUnknown READ isSecretOrUnknown CONSTANT)
    Q_PROPERTY(bool isSpecialEventOnly READ isSpecialEventOnly CONSTANT)
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString dropCountString READ dropCountString CONSTANT)
    Q_PROPERTY(QString lootvalueImageSourceUnderItem MEMBER lootvalueImageSourceUnderItem NOTIFY lootvalueChanged)
    Q_PROPERTY(QString lootvalueImageSourceOverItem MEMBER lootvalueImageSourceOverItem NOTIFY lootvalueChanged)

public:
    /// A cell that only fills its row.
    explicit TQmlLoot(QObject* parent) : QObject(parent) {}
    TQmlLoot(cyclopedia::TMonsterLoot loot, QObject* parent);

    int appearanceTypeID() const { return loot.typeId; }
    bool isEmpty() const { return empty; }
    bool isSecretOrUnknown() const { return loot.typeId == 0; }
    bool isSpecialEventOnly() const { return loot.isSpecialEventOnly; }
    QString name() const { return loot.name; }
    QString dropCountString() const;

    void setLootvalueImages(const QString& underItem, const QString& overItem);

signals:
    void lootvalueChanged();

private:
    const bool empty = true;
    const cyclopedia::TMonsterLoot loot;
    const qmlcomponents::TObjectLook look;
    QString lootvalueImageSourceUnderItem;
    QString lootvalueImageSourceOverItem;
};

/// All loot of one rarity, in whole rows.
class TQmlLootOfRarity : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString rarityString READ rarityString CONSTANT)
    Q_PROPERTY(QString rarityTooltip READ rarityTooltip CONSTANT)
    Q_PROPERTY(QList<QObject*> lootItems READ lootItems CONSTANT)
    Q_PROPERTY(int lootRows READ lootRows CONSTANT)
    Q_PROPERTY(int lootColumns READ lootColumns CONSTANT)

public:
    static constexpr int Columns = 15;

    TQmlLootOfRarity(int rarity, const std::vector<cyclopedia::TMonsterLoot>& allLoot, QObject* parent);

    QString rarityString() const;
    QString rarityTooltip() const;
    QList<QObject*> lootItems() const { return {items.begin(), items.end()}; }
    int lootRows() const { return int(items.size()) / Columns; }
    int lootColumns() const { return Columns; }

    const std::vector<TQmlLoot*>& getItems() const { return items; }

private:
    const int rarity;
    std::vector<TQmlLoot*> items;
};

/// How much of an element's damage reaches a race.
class TQmlMonsterSensitivity : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString elementName READ elementName CONSTANT)
    Q_PROPERTY(QString elementIcon READ elementIcon CONSTANT)
    Q_PROPERTY(bool isKnown READ isKnown CONSTANT)
    Q_PROPERTY(int value READ value CONSTANT)
    Q_PROPERTY(double fillPercentage READ fillPercentage CONSTANT)
    Q_PROPERTY(QString readableSensitivity READ readableSensitivity CONSTANT)

public:
    TQmlMonsterSensitivity(int element, std::optional<qint16> value, QObject* parent)
        : QObject(parent), element(element), sensitivity(value)
    {
    }

    QString elementName() const;
    QString elementIcon() const;
    bool isKnown() const { return sensitivity.has_value(); }
    int value() const { return sensitivity.value_or(0); }
    /// A third each for what heals the creature, for less and for more damage than usual.
    double fillPercentage() const;
    QString readableSensitivity() const;

private:
    const int element;
    const std::optional<qint16> sensitivity;
};

/// A card of the bestiary, or the page of a creature.
class TQmlMonsterRace : public QObject {
    Q_OBJECT
    Q_PROPERTY(uint raceID READ raceID CONSTANT)
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString classification READ classification CONSTANT)
    Q_PROPERTY(bool hasAppearanceInstance READ hasAppearanceInstance CONSTANT)
    Q_PROPERTY(
        QVariant monsterAppearanceInstance READ monsterAppearanceInstance NOTIFY monsterAppearanceInstanceChanged)
    Q_PROPERTY(bool graphicEffectsSupported READ graphicEffectsSupported CONSTANT)
    Q_PROPERTY(int unlockStage READ unlockStage CONSTANT)
    Q_PROPERTY(QString unlockState READ unlockState CONSTANT)
    Q_PROPERTY(bool isUnknown READ isUnknown CONSTANT)
    Q_PROPERTY(bool hasDetails1 READ hasDetails1 CONSTANT)
    Q_PROPERTY(bool isFullyUnlocked READ isFullyUnlocked CONSTANT)
    Q_PROPERTY(uint totalKills READ totalKills CONSTANT)
    Q_PROPERTY(uint details1Kills READ details1Kills CONSTANT)
    Q_PROPERTY(uint details2Kills READ details2Kills CONSTANT)
    Q_PROPERTY(uint details3Kills READ details3Kills CONSTANT)
    Q_PROPERTY(int killsToNextStage READ killsToNextStage CONSTANT)
    Q_PROPERTY(int monsterDifficulty READ monsterDifficulty CONSTANT)
    Q_PROPERTY(QString monsterDifficultyString READ monsterDifficultyString CONSTANT)
    Q_PROPERTY(int monsterRarity READ monsterRarity CONSTANT)
    Q_PROPERTY(QString monsterRarityString READ monsterRarityString CONSTANT)
    Q_PROPERTY(bool isVeryRare READ isVeryRare CONSTANT)
    Q_PROPERTY(QList<QObject*> monsterLoot READ monsterLoot CONSTANT)
    Q_PROPERTY(bool isMeleeAttacker READ isMeleeAttacker CONSTANT)
    Q_PROPERTY(bool isRangedAttacker READ isRangedAttacker CONSTANT)
    Q_PROPERTY(bool doesNotAttack READ doesNotAttack CONSTANT)
    Q_PROPERTY(bool isSpellcaster READ isSpellcaster CONSTANT)
    Q_PROPERTY(QString hitpointsString READ hitpointsString CONSTANT)
    Q_PROPERTY(QString experienceString READ experienceString CONSTANT)
    Q_PROPERTY(QString speedString READ speedString CONSTANT)
    Q_PROPERTY(QString armorString READ armorString CONSTANT)
    Q_PROPERTY(QString bonusPointsOnUnlockString READ bonusPointsOnUnlockString CONSTANT)
    Q_PROPERTY(QList<QObject*> monsterSensitivities READ monsterSensitivities CONSTANT)
    Q_PROPERTY(QString monsterLocations READ monsterLocations CONSTANT)
    Q_PROPERTY(QString bonusEffectName READ bonusEffectName CONSTANT)
    Q_PROPERTY(QString bonusEffectDescription READ bonusEffectDescription CONSTANT)
    Q_PROPERTY(QString bonusEffectIcon READ bonusEffectIcon CONSTANT)
    Q_PROPERTY(QStringList availableBonusEffects READ availableBonusEffects CONSTANT)
    Q_PROPERTY(bool bonusEffectSelectionEnabled READ bonusEffectSelectionEnabled CONSTANT)
    Q_PROPERTY(bool bonusEffectAssigned READ bonusEffectAssigned CONSTANT)
    Q_PROPERTY(QString unassignCostString READ unassignCostString CONSTANT)
    Q_PROPERTY(bool canAffordCurrentlySelectedEffectUnassignment READ canAffordCurrentlySelectedEffectUnassignment
                   NOTIFY canAffordCurrentlySelectedEffectUnassignmentChanged)
    Q_PROPERTY(bool canAssignAnotherEffect READ canAssignAnotherEffect CONSTANT)

public:
    using TSpriteInfo = std::shared_ptr<const appearances::IAppearanceInstanceSpriteInfo>;

    /// Of the charms, those that could be assigned; none for a card.
    explicit TQmlMonsterRace(cyclopedia::TMonsterRace race,
                             std::vector<cyclopedia::TMonsterBonusEffect> assignableEffects = {});

    void setSpriteInfo(const TSpriteInfo& spriteInfo);
    void setCanAffordUnassignment(bool canAfford);
    const cyclopedia::TMonsterRace& getRace() const { return race; }
    const std::vector<TQmlLootOfRarity*>& getLoot() const { return loot; }
    const std::vector<cyclopedia::TMonsterBonusEffect>& getAssignableEffects() const { return assignableEffects; }

    uint raceID() const { return race.id; }
    QString name() const { return race.name; }
    QString classification() const { return race.classification; }
    bool hasAppearanceInstance() const { return !sprite.isNull(); }
    QVariant monsterAppearanceInstance() const { return sprite; }
    /// The software renderer knows none.
    bool graphicEffectsSupported() const { return !config::isSoftwareRendererChosen(); }

    /// How many of the three stages are reached.
    int unlockStage() const { return std::max(0, race.unlockState - 1); }
    QString unlockState() const;
    bool isUnknown() const { return race.unlockState == cyclopedia::TMonsterRace::Unknown; }
    bool hasDetails1() const { return race.unlockState >= cyclopedia::TMonsterRace::SecondStage; }
    bool isFullyUnlocked() const { return race.unlockState == cyclopedia::TMonsterRace::FullyUnlocked; }
    uint totalKills() const { return race.totalKills; }
    uint details1Kills() const { return race.killsForDetails1; }
    uint details2Kills() const { return race.killsForDetails2; }
    uint details3Kills() const { return race.killsForFullUnlock; }

    /// 0 when there is none.
    int killsToNextStage() const;

    int monsterDifficulty() const { return race.details1 ? race.details1->difficulty : 1; }
    QString monsterDifficultyString() const;
    int monsterRarity() const { return race.details1 ? race.details1->occurrence : 0; }
    QString monsterRarityString() const;
    bool isVeryRare() const;
    QList<QObject*> monsterLoot() const { return {loot.begin(), loot.end()}; }

    bool isMeleeAttacker() const { return attacksBy(cyclopedia::EMonsterAttack::Melee); }
    bool isRangedAttacker() const { return attacksBy(cyclopedia::EMonsterAttack::Ranged); }
    bool doesNotAttack() const { return attacksBy(cyclopedia::EMonsterAttack::None); }
    bool isSpellcaster() const { return race.details2 && race.details2->isSpellcaster; }
    // These say that the value is unknown until the server has told it.
    QString hitpointsString() const;
    QString experienceString() const;
    QString speedString() const;
    QString armorString() const;
    QString bonusPointsOnUnlockString() const;

    QList<QObject*> monsterSensitivities() const { return {sensitivities.begin(), sensitivities.end()}; }
    QString monsterLocations() const;

    QString bonusEffectName() const { return assignedEffect().name; }
    QString bonusEffectDescription() const { return assignedEffect().description; }
    QString bonusEffectIcon() const;
    QStringList availableBonusEffects() const;
    bool bonusEffectSelectionEnabled() const;
    bool bonusEffectAssigned() const { return race.details4 && race.details4->isBonusEffectAssigned; }
    QString unassignCostString() const;
    bool canAffordCurrentlySelectedEffectUnassignment() const { return canAffordUnassignment; }
    bool canAssignAnotherEffect() const;

signals:
    void monsterAppearanceInstanceChanged();
    void canAffordCurrentlySelectedEffectUnassignmentChanged();

private:
    bool attacksBy(cyclopedia::EMonsterAttack attack) const { return race.details2 && race.details2->attack == attack; }
    template <typename TNumber>
    QString numberOf(TNumber cyclopedia::TMonsterRaceDetails2::*number) const;
    cyclopedia::TMonsterBonusEffect assignedEffect() const;

    const cyclopedia::TMonsterRace race;
    const std::vector<cyclopedia::TMonsterBonusEffect> assignableEffects;
    std::vector<TQmlLootOfRarity*> loot;
    std::vector<TQmlMonsterSensitivity*> sensitivities;
    /// As an AppearanceInstanceSpriteViewer takes it.
    QVariant sprite;
    bool canAffordUnassignment = false;
};

/// Wraps a picture, which may be missing, for an AppearanceInstanceSpriteViewer.
QVariant spriteForQml(const std::shared_ptr<const appearances::IAppearanceInstanceSpriteInfo>& spriteInfo);

}
