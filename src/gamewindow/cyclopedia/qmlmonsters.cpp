#include "gamewindow/cyclopedia/qmlmonsters.h"

#include "appearances/appearanceinstancespriteinfowrapper.h"
#include "appearances/outfitappearanceinstance.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/gametexts.h"

#include <cmath>
#include <span>

namespace velmo::gamewindow {

using namespace cyclopedia;
using shared::formatNumberWithSeparators;

namespace {

constexpr const char* Difficulties[] = {
    QT_TRID_NOOP("monsters_difficulty_harmless"), QT_TRID_NOOP("monsters_difficulty_trivial"),
    QT_TRID_NOOP("monsters_difficulty_easy"),     QT_TRID_NOOP("monsters_difficulty_medium"),
    QT_TRID_NOOP("monsters_difficulty_hard"),     QT_TRID_NOOP("monsters_difficulty_challenging"),
};
constexpr const char* Occurrences[] = {
    QT_TRID_NOOP("monsters_rarity_common"),
    QT_TRID_NOOP("monsters_rarity_uncommon"),
    QT_TRID_NOOP("monsters_rarity_rare"),
    QT_TRID_NOOP("monsters_rarity_veryrare"),
};

struct TLootRarity {
    const char* name;
    const char* tooltip;
};
constexpr TLootRarity LootRarities[] = {
    {QT_TRID_NOOP("monsters_object_rarity_common"), QT_TRID_NOOP("monsters_object_rarity_common_tooltip")},
    {QT_TRID_NOOP("monsters_object_rarity_uncommon"), QT_TRID_NOOP("monsters_object_rarity_uncommon_tooltip")},
    {QT_TRID_NOOP("monsters_object_rarity_semirare"), QT_TRID_NOOP("monsters_object_rarity_semirare_tooltip")},
    {QT_TRID_NOOP("monsters_object_rarity_rare"), QT_TRID_NOOP("monsters_object_rarity_rare_tooltip")},
    {QT_TRID_NOOP("monsters_object_rarity_veryrare"), QT_TRID_NOOP("monsters_object_rarity_veryrare_tooltip")},
};

/// Physical, earth, fire, death, energy, holy, ice and healing, as the page lists them.
constexpr int ShownElements[] = {0, 2, 1, 6, 3, 5, 4, 7};

QString unknownData()
{
    return qtTrId("monsters_unknown_data");
}

/// "Difficulty: hard"
QString describe(const char* label, std::span<const char* const> names, int value)
{
    return value >= 0 && value < int(names.size()) ? qtTrId(label).arg(qtTrId(names[size_t(value)]))
                                                   : qtTrId("dummy_unknown");
}

}

QVariant spriteForQml(const std::shared_ptr<const appearances::IAppearanceInstanceSpriteInfo>& spriteInfo)
{
    using TWrapper = appearances::TAppearanceInstanceSpriteInfoWrapper;
    return spriteInfo ? QVariant::fromValue(std::make_shared<TWrapper>(TWrapper{spriteInfo})) : QVariant();
}

QString TQmlMonsterClassificationSummary::imageSource() const
{
    return shared::monsterClassificationImageUrl(summary.name);
}

// Loot

TQmlLoot::TQmlLoot(TMonsterLoot monsterLoot, QObject* parent)
    : QObject(parent), empty(false), loot(std::move(monsterLoot)), look(loot.appearance)
{
}

QString TQmlLoot::dropCountString() const
{
    switch (loot.dropCount) {
    case EDropCount::One:
        return qtTrId("monsters_dropcount_one");
    case EDropCount::Several:
        return qtTrId("monsters_dropcount_several");
    default:
        return unknownData();
    }
}

void TQmlLoot::setLootvalueImages(const QString& underItem, const QString& overItem)
{
    lootvalueImageSourceUnderItem = underItem;
    lootvalueImageSourceOverItem = overItem;
    emit lootvalueChanged();
}

TQmlLootOfRarity::TQmlLootOfRarity(int rarity, const std::vector<TMonsterLoot>& allLoot, QObject* parent)
    : QObject(parent), rarity(rarity)
{
    for (const TMonsterLoot& loot : allLoot) {
        if (loot.rarity == rarity)
            items.push_back(new TQmlLoot(loot, this));
    }
    while (items.size() % Columns != 0)
        items.push_back(new TQmlLoot(this));
}

QString TQmlLootOfRarity::rarityString() const
{
    return qtTrId(LootRarities[rarity].name);
}

QString TQmlLootOfRarity::rarityTooltip() const
{
    return qtTrId(LootRarities[rarity].tooltip);
}

// Sensitivities

QString TQmlMonsterSensitivity::elementName() const
{
    return shared::damageTypeText(element);
}

QString TQmlMonsterSensitivity::elementIcon() const
{
    return shared::monsterResistIconPath(element);
}

double TQmlMonsterSensitivity::fillPercentage() const
{
    constexpr double OneThird = 0.33333, TwoThirds = 0.66666;
    if (!sensitivity)
        return 0;
    const double percent = std::clamp<int>(*sensitivity, -200, 200) / 100.0;
    if (percent < 0)
        return -percent / 2 * OneThird;
    return percent <= 1 ? OneThird + percent * OneThird : TwoThirds + (percent - 1) * (1 - TwoThirds);
}

QString TQmlMonsterSensitivity::readableSensitivity() const
{
    if (!sensitivity)
        return unknownData();
    const int value = *sensitivity;
    const QString category = value > 100    ? qtTrId("monsters_sensitivity_weak")
                             : value == 100 ? qtTrId("monsters_sensitivity_neutral")
                             : value > 0    ? qtTrId("monsters_sensitivity_strong")
                             : value == 0   ? qtTrId("monsters_sensitivity_immune")
                                            : qtTrId("monsters_sensitivity_healing");
    return qtTrId("monsters_sensitivity").arg(elementName().toLower(), QString::number(value), category);
}

// Races

TQmlMonsterRace::TQmlMonsterRace(TMonsterRace monsterRace, std::vector<TMonsterBonusEffect> assignableEffects)
    : race(std::move(monsterRace)), assignableEffects(std::move(assignableEffects))
{
    if (race.appearance)
        sprite = spriteForQml(race.appearance->getMovingSpriteInfo());
    if (race.details1) {
        for (int rarity = 0; rarity < int(std::size(LootRarities)); ++rarity) {
            if (std::ranges::count(race.details1->loot, rarity, &TMonsterLoot::rarity) > 0)
                loot.push_back(new TQmlLootOfRarity(rarity, race.details1->loot, this));
        }
    }
    for (const int element : ShownElements) {
        std::optional<qint16> value;
        if (race.details3) {
            const auto& known = race.details3->sensitivities;
            const auto found = std::ranges::find(known, element, &TMonsterSensitivity::element);
            if (found != known.end())
                value = found->value;
        }
        sensitivities.push_back(new TQmlMonsterSensitivity(element, value, this));
    }
}

void TQmlMonsterRace::setSpriteInfo(const TSpriteInfo& spriteInfo)
{
    sprite = spriteForQml(spriteInfo);
    emit monsterAppearanceInstanceChanged();
}

void TQmlMonsterRace::setCanAffordUnassignment(bool canAfford)
{
    if (std::exchange(canAffordUnassignment, canAfford) != canAfford)
        emit canAffordCurrentlySelectedEffectUnassignmentChanged();
}

QString TQmlMonsterRace::unlockState() const
{
    constexpr int Stages = 3;
    return isUnknown() ? unknownData()
                       : qtTrId("monsters_unlock_state")
                             .arg(QString::number(race.unlockState - 1), QString::number(Stages), QString());
}

int TQmlMonsterRace::killsToNextStage() const
{
    for (const uint kills : {details1Kills(), details2Kills(), details3Kills()}) {
        if (kills > totalKills())
            return int(kills - totalKills());
    }
    return 0;
}

QString TQmlMonsterRace::monsterDifficultyString() const
{
    return describe("monsters_difficulty_tooltip", Difficulties, monsterDifficulty());
}

QString TQmlMonsterRace::monsterRarityString() const
{
    return describe("monsters_rarity_tooltip", Occurrences, monsterRarity());
}

bool TQmlMonsterRace::isVeryRare() const
{
    return race.details1 && race.details1->occurrence == int(std::size(Occurrences)) - 1;
}

template <typename TNumber>
QString TQmlMonsterRace::numberOf(TNumber TMonsterRaceDetails2::*number) const
{
    return race.details2 ? formatNumberWithSeparators(*race.details2.*number) : unknownData();
}

QString TQmlMonsterRace::hitpointsString() const
{
    return numberOf(&TMonsterRaceDetails2::hitpoints);
}

QString TQmlMonsterRace::experienceString() const
{
    return numberOf(&TMonsterRaceDetails2::experience);
}

QString TQmlMonsterRace::speedString() const
{
    return numberOf(&TMonsterRaceDetails2::speed);
}

QString TQmlMonsterRace::armorString() const
{
    return numberOf(&TMonsterRaceDetails2::armor);
}

QString TQmlMonsterRace::bonusPointsOnUnlockString() const
{
    return numberOf(&TMonsterRaceDetails2::bonusPointsOnUnlock);
}

QString TQmlMonsterRace::monsterLocations() const
{
    if (!race.details3 || race.details3->locations.empty())
        return unknownData();
    return QStringList(race.details3->locations.begin(), race.details3->locations.end()).join(", ");
}

TMonsterBonusEffect TQmlMonsterRace::assignedEffect() const
{
    return bonusEffectAssigned() ? race.details4->bonusEffect : TMonsterBonusEffect();
}

QString TQmlMonsterRace::bonusEffectIcon() const
{
    return bonusEffectAssigned() ? shared::monsterBonusEffectImageUrl(race.details4->bonusEffect.id) : QString();
}

QStringList TQmlMonsterRace::availableBonusEffects() const
{
    if (!race.details4)
        return {unknownData()};
    if (bonusEffectAssigned())
        return {bonusEffectName()};
    if (assignableEffects.empty())
        return {qtTrId("monsters_no_unlocked_effects")};
    QStringList names;
    for (const TMonsterBonusEffect& effect : assignableEffects)
        names += effect.name;
    return names;
}

bool TQmlMonsterRace::bonusEffectSelectionEnabled() const
{
    return race.details4 && !bonusEffectAssigned() && !assignableEffects.empty();
}

QString TQmlMonsterRace::unassignCostString() const
{
    return bonusEffectAssigned() ? formatNumberWithSeparators(race.details4->bonusEffect.removalCost) : unknownData();
}

bool TQmlMonsterRace::canAssignAnotherEffect() const
{
    return race.details4 && !bonusEffectAssigned() && race.details4->canAssignBonusEffect;
}

}
