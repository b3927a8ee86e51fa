#include "gamewindow/prey/preyrenderinfo.h"

#include "appearances/appearanceinstance.h"
#include "appearances/appearanceinstancespriteinfowrapper.h"
#include "cyclopedia/staticdata.h"
#include "input/gameactions.h"
#include "shared/text/texts.h"
#include "shared/text/timetexts.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using namespace input;
using prey::EPreyBonusType;
using prey::EPreySlotState;
using prey::TPreyData;

namespace {

constexpr int Minute = 60;
/// What the bars measure against, in seconds.
constexpr double LongestBonus = 7200, LongestWaitForList = 72000;

struct TBonusTexts {
    const char* image;
    const char* name;
    const char* description;
};

/// In the order of EPreyBonusType.
constexpr TBonusTexts BonusTexts[] = {
    {"damage-boost", QT_TRID_NOOP("prey_bonus_type_damage_boost"), QT_TRID_NOOP("prey_bonus_description_damage_boost")},
    {"damage-reduction", QT_TRID_NOOP("prey_bonus_type_damage_reduction"),
     QT_TRID_NOOP("prey_bonus_description_damage_reduction")},
    {"improved-xp", QT_TRID_NOOP("prey_bonus_type_bonus_xp"), QT_TRID_NOOP("prey_bonus_description_bonus_xp")},
    {"improved-loot", QT_TRID_NOOP("prey_bonus_type_improved_loot"),
     QT_TRID_NOOP("prey_bonus_description_improved_loot")},
    {"none", QT_TRID_NOOP("prey_bonus_type_name_none"), QT_TRID_NOOP("prey_bonus_description_name_none")},
};

const TBonusTexts& textsOf(const TPreyData& data)
{
    return BonusTexts[int(data.getBonus().type)];
}

QVariant iconOf(const prey::TPreyMonsterInfo& monster)
{
    if (!monster.appearance)
        return {};
    return QVariant::fromValue(std::make_shared<appearances::TAppearanceInstanceSpriteInfoWrapper>(
        appearances::TAppearanceInstanceSpriteInfoWrapper{monster.appearance->getCurrentSpriteInfo()}));
}

}

QString preyRerollTimeText(qint64 seconds)
{
    if (seconds == 0)
        return shared::joinWithListSeparator(
            {qtTrId("prey_list_reroll_is_free"), qtTrId("prey_list_reroll_is_free_short")});
    if (seconds > Minute)
        return shared::formatHoursMinutes(seconds);
    return shared::joinWithListSeparator(
        {qtTrId("time_less_than_one_minute"), qtTrId("time_less_than_one_minute_short")});
}

double preyRerollProgress(qint64 seconds)
{
    return double(seconds) / LongestWaitForList;
}

QVariant TListRerollEntryInfo::monsterIcon() const
{
    return iconOf(monster);
}

TPreyRenderInfo::TPreyRenderInfo(std::shared_ptr<TPreyData> preyData) : data(std::move(preyData))
{
    if (!data)
        throw std::invalid_argument("PreyRenderInfo created without PreyData");

    using T = TPreyRenderInfo;
    const auto follow = [this](auto signal, auto reaction) { connect(data.get(), signal, this, reaction); };
    follow(&TPreyData::listAwaitedChanged, [this](bool isAwaited) {
        awaitsList = isAwaited;
        emit timeUntilFreeListRerollChanged();
    });
    follow(&TPreyData::stateChanged, &T::stateChanged);
    follow(&TPreyData::unlockOptionChanged, &T::unlockOptionChanged);
    follow(&TPreyData::timeLeftChanged, &T::timeLeftChanged);
    follow(&TPreyData::timeUntilFreeListRerollChanged, &T::timeUntilFreeListRerollChanged);
    follow(&TPreyData::automaticExtendTypeChanged, &T::automaticExtendTypeChanged);
    follow(&TPreyData::bonusChanged, &T::bonusChanged);
    follow(&TPreyData::monsterInformationChanged, &T::monsterChanged);
    follow(&TPreyData::monsterIconChanged, &T::monsterChanged);
    follow(&TPreyData::monsterListChanged, &T::onMonsterListChanged);
    follow(&TPreyData::monsterIconInListChanged, &T::onMonsterIconInListChanged);
    follow(&TPreyData::monsterRaceListChanged, &T::onMonsterRaceListChanged);
    follow(&TPreyData::huntingTaskRacesChanged, &T::onMonsterRaceListChanged);
    onMonsterRaceListChanged();
    onMonsterListChanged();
}

bool TPreyRenderInfo::isInactive() const
{
    const EPreySlotState state = data->getState();
    return state == EPreySlotState::Inactive || state == EPreySlotState::Selection ||
           state == EPreySlotState::ListSelection;
}

bool TPreyRenderInfo::isGridSelecting() const
{
    return data->getState() == EPreySlotState::Selection || data->getState() == EPreySlotState::SelectionChangeMonster;
}

bool TPreyRenderInfo::isBestiarySelecting() const
{
    return data->getState() == EPreySlotState::ListSelection || data->getState() == EPreySlotState::WildcardSelection;
}

QString TPreyRenderInfo::timeLeft() const
{
    const qint64 seconds = data->getTimeLeft();
    return seconds <= 0       ? QString()
           : seconds < Minute ? qtTrId("time_less_than_one_minute")
                              : shared::formatHoursMinutes(seconds);
}

double TPreyRenderInfo::timeLeftProgress() const
{
    return double(data->getTimeLeft()) / LongestBonus;
}

QString TPreyRenderInfo::bonusIcon() const
{
    return QString("/images/prey-bonus-%1.png").arg(textsOf(*data).image);
}

QString TPreyRenderInfo::bonusIconSmall() const
{
    return QString("/images/prey-bonus-%1-small.png").arg(textsOf(*data).image);
}

QString TPreyRenderInfo::bonusValueText() const
{
    const prey::TPreyBonus& bonus = data->getBonus();
    return bonus.type == EPreyBonusType::None ? QStringLiteral("+??%") : QString("+%1%").arg(bonus.value);
}

QString TPreyRenderInfo::bonusGradeText() const
{
    constexpr QChar FilledStar(0x2605), EmptyStar(0x2606);
    const int filled = std::min(bonusGrade(), MaximumBonusGrade);
    return QString(filled, FilledStar) + QString(MaximumBonusGrade - filled, EmptyStar);
}

QString TPreyRenderInfo::bonusTypeText() const
{
    return qtTrId(textsOf(*data).name);
}

QString TPreyRenderInfo::preyDescription() const
{
    const QString text = qtTrId(textsOf(*data).description);
    return data->getBonus().type == EPreyBonusType::None ? text : text.arg(data->getBonus().value);
}

QVariant TPreyRenderInfo::monsterIcon() const
{
    return iconOf(data->getMonsterInformation());
}

QString TPreyRenderInfo::timeToFreeListReroll() const
{
    return preyRerollTimeText(prey::secondsUntil(data->getTimeOfFreeListReroll()));
}

double TPreyRenderInfo::timeToFreeListRerollProgress() const
{
    return preyRerollProgress(prey::secondsUntil(data->getTimeOfFreeListReroll()));
}

QString TPreyRenderInfo::automaticExtendTypeText() const
{
    const auto type = automaticPreyExtendType();
    return QString("%1: %2").arg(type == BONUS_REROLL ? qtTrId("prey_auto_reroll")
                                 : type == LOCK_PREY  ? qtTrId("prey_lock_prey")
                                                      : qtTrId("prey_auto_extend"),
                                 type == NOT_EXTENDING ? qtTrId("disabled") : qtTrId("enabled"));
}

void TPreyRenderInfo::confirmGridPreyCreatureClicked(int index)
{
    emit publishGameAction(makeGameAction<TGameActionSelectPreyMonsterFromList>(data->slot, index));
}

void TPreyRenderInfo::confirmBestiaryPreyCreatureClicked(int raceId)
{
    emit publishGameAction(makeGameAction<TGameActionSelectPreyMonsterFromBestiary>(data->slot, raceId));
}

void TPreyRenderInfo::unlockPermanentlyClicked()
{
    constexpr int PreySlotOffer = 0;
    emit publishGameAction(
        makeGameAction<TGameActionOpenStore>(store::TStoreOpenParameters::atOfferType(PreySlotOffer)));
}

void TPreyRenderInfo::unlockWithPermiumClicked()
{
    emit publishGameAction(makeGameAction<TGameActionOpenStore>(store::TStoreOpenParameters::atPremiumTime()));
}

void TPreyRenderInfo::autoExtendPreydClicked(int type)
{
    emit requestChangeAutoExtendType(data->slot, type == BONUS_REROLL || type == LOCK_PREY ? type : NOT_EXTENDING);
}

void TPreyRenderInfo::onMonsterListChanged()
{
    TQmlRows<TListRerollEntryInfo> entries;
    for (const prey::TPreyMonsterInfo& monster : data->getMonsterList())
        entries.push_back(std::make_unique<TListRerollEntryInfo>(monster));
    showRows(listEntries, std::move(entries), this, &TPreyRenderInfo::listRerollDataChanged);
}

void TPreyRenderInfo::onMonsterIconInListChanged(int index)
{
    if (size_t(index) < listEntries.size())
        emit listEntries[size_t(index)]->monsterIconChanged();
}

void TPreyRenderInfo::onMonsterRaceListChanged()
{
    std::vector<TBestiarySelectionInfo> entries;
    for (const quint16 race : data->getMonsterRaceList())
        entries.push_back({race, shared::capitalizeWords(cyclopedia::findStaticMonsterInformation(race).name),
                           data->getHuntingTaskRaces().contains(race)});
    allRaces.setEntries(std::move(entries));
}

}
