#include "game/skills/skillswidgetentryupdater.h"

#include "game/premiumtimestorage.h"
#include "game/skills/skillentryvalues.h"
#include "shared/numbers.h"
#include "shared/text/timetexts.h"

#include <cmath>

namespace velmo::game {

using namespace std::chrono_literals;
using shared::formatNumberWithSeparators;
using std::chrono::minutes;
using std::chrono::seconds;
using TValues = TSkillsWidgetEntryValues;

namespace {

constexpr minutes FullStamina = 42h;
/// Above this a premium player gains more experience; up to LowStamina everybody gains less.
constexpr minutes BonusStamina = 39h;
constexpr minutes LowStamina = 14h;
constexpr minutes FullOfflineTraining = 12h;
constexpr int UsualGainRate = 100;

QString clockFace(seconds time)
{
    return shared::formatHoursMinutes(time.count());
}

QString worded(minutes time)
{
    return shared::formatHoursAndMinutes(time.count());
}

TValues supplyValues(int current, int maximum, ESkillType type)
{
    const QString value = formatNumberWithSeparators(current);
    return {value, qtTrId("x_of_y_foos_left_tooltips")
                       .arg(value, formatNumberWithSeparators(maximum), skillsWidgetEntryCaption(type))};
}

TValues capacityValues(const IPlayerDataProvider& player)
{
    const int total = player.capacity() / 100;
    const int base = player.baseCapacity() / 100;
    TValues values = supplyValues(std::max(player.freeCapacity(), 0) / 100, total, ESkillType::Capacity);
    values.valueStringColor = player.freeCapacity() == 0 ? TSkillsWidgetEntryData::MODIFIER_ZERO
                                                         : valueColorOf(player.capacity(), player.baseCapacity());
    if (total != base)
        values.tooltip.prepend(loyaltyBonusText(total, base, base) + '\n');
    return values;
}

TValues foodValues(seconds food)
{
    const QString rest = qtTrId("time_minutes_and_seconds").arg(food / 1min).arg((food % 1min).count());
    return {clockFace(food), food > 0s ? qtTrId("food_tooltip").arg(rest) : qtTrId("food_hungry_tooltip")};
}

TValues staminaValues(minutes stamina)
{
    const char* const key = stamina > BonusStamina ? QT_TRID_NOOP("stamina_left_premium_tooltip")
                            : stamina > LowStamina ? QT_TRID_NOOP("stamina_left_tooltip")
                                                   : QT_TRID_NOOP("stamina_left_malus_tooltip");
    return {.valueString = clockFace(stamina),
            .tooltip = stamina > 0min ? qtTrId(key).arg(worded(stamina)) : qtTrId("no_stamina_left_tooltip"),
            .progressBarValue = 1.0 * stamina / FullStamina,
            .progressBarColor = stamina > BonusStamina ? Qt::green
                                : stamina > LowStamina ? QColor(192, 96, 0)
                                                       : Qt::red};
}

/// To the nearest minute, unlike the time of an XP boost, which is rounded up.
TValues playtimeValues(seconds time, const QString& tooltip)
{
    const QString value = clockFace(time + 30s);
    return {value, tooltip.arg(value, shared::formatDurationShort(time.count()))};
}

/// A chance and its amount share a tooltip.
TValues combatBonusValues(const IPlayerDataProvider& player, ESkillType type)
{
    constexpr const char* Tooltips[] = {QT_TRID_NOOP("crit_damage_tooltip"), QT_TRID_NOOP("life_leech_tooltip"),
                                        QT_TRID_NOOP("mana_leech_tooltip")};
    const int pair = (int(type) - int(ESkillType::CriticalHitChance)) / 2;
    const int chance = int(ESkillType::CriticalHitChance) + 2 * pair;
    const auto text = [&](int number) { return formatNumberWithSeparators(player.skill(ESkillType(number)).value); };

    const TSkillValue skill = player.skill(type);
    return {text(int(type)) + '%', qtTrId(Tooltips[pair]).arg(text(chance), text(chance + 1)),
            valueColorOf(skill.value, skill.baseValue)};
}

/// In percent. The bonus of a tournament can be below 0.
quint16 experienceGainRate(const TExperienceGainFactors& factors)
{
    const double sum = factors.baseRate + factors.lowLevelBonus + factors.storeBoost + factors.tournamentBonus;
    return quint16(std::clamp(sum * factors.huntingFactor * 100 + 0.5, 0.0, 65535.0));
}

TValues experienceGainValues(const IPlayerDataProvider& player, bool isPremium)
{
    const TExperienceGainFactors& factors = player.experienceGainFactors();
    const auto percent = [](double factor) { return formatNumberWithSeparators(std::llround(factor * 100)); };
    const quint16 rate = experienceGainRate(factors);

    QString tooltip =
        qtTrId("xp_gain_default_tooltip").arg(formatNumberWithSeparators(rate), percent(factors.baseRate));
    if (factors.tournamentBonus != 0)
        tooltip += qtTrId("xp_gain_tournament_tooltip")
                       .arg(factors.tournamentBonus > 0 ? "+" : "", percent(factors.tournamentBonus));
    if (factors.lowLevelBonus > 0)
        tooltip += qtTrId("xp_gain_lowlevel_tooltip").arg(percent(factors.lowLevelBonus));
    if (const seconds rest = player.storeXpBoostRemaining(); rest > 0s && factors.storeBoost == 0)
        tooltip += qtTrId("xp_gain_storeboost_paused_tooltip");
    else if (rest > 0s)
        tooltip += qtTrId("xp_gain_storeboost_running_tooltip").arg(percent(factors.storeBoost), clockFace(rest + 59s));

    const QString huntingFactor = QString::number(factors.huntingFactor, 'g', 2);
    const minutes bonusTime = isPremium ? std::max(0min, player.stamina() - BonusStamina) : 0min;
    if (factors.huntingFactor > 1)
        tooltip += qtTrId("xp_gain_hunting_bonus_tooltip").arg(huntingFactor, clockFace(bonusTime));
    else if (factors.huntingFactor < 1)
        tooltip += qtTrId("xp_gain_hunting_malus_tooltip").arg(huntingFactor);
    return {formatNumberWithSeparators(rate) + '%', tooltip, valueColorOf(rate, UsualGainRate)};
}

}

void TSkillsWidgetEntryUpdater::updateEntry(TSkillsWidgetEntryData& row)
{
    if (!playerData)
        return;

    const ESkillType type = row.getType();
    switch (row.getSeparatorType()) {
    case TSkillsWidgetEntryData::NONE:
        break;
    case TSkillsWidgetEntryData::CAPTION:
        return row.setValues({.tooltip = valuesOf(type).tooltip});
    case TSkillsWidgetEntryData::XP_BOOST_BUTTON:
        return row.setShowButton(playerData->storeXpBoostButtonVisible());
    default:
        return;
    }

    row.setChangeHighlight(false);
    row.setValues(valuesOf(type));
    row.setIconSource(skillIconSource(type));
    if (type == ESkillType::ExperienceGain)
        row.setChangeHighlight(gainChangeTracker.update(experienceGainRate(playerData->experienceGainFactors())));
}

TValues TSkillsWidgetEntryUpdater::valuesOf(ESkillType type) const
{
    using enum ESkillType;

    const IPlayerDataProvider& player = *playerData;
    switch (type) {
    case Experience:
        return experienceEntryValues(player, experiencePerHourProvider.get());
    case Level:
        return {.valueString = formatNumberWithSeparators(player.level()),
                .tooltip = qtTrId("skill_progress_tooltip").arg(100 - player.levelPercent()),
                .progressBarValue = player.levelPercent() / 100.0};
    case ExperienceGain:
        return experienceGainValues(player, premiumStatusProvider && premiumStatusProvider->isPremium());
    case HitPoints:
        return supplyValues(player.hitPoints(), player.maxHitPoints(), type);
    case Mana:
        return supplyValues(player.mana(), player.maxMana(), type);
    case Speed: {
        const TSkillValue speed = player.speed();
        return {formatNumberWithSeparators(speed.value),
                loyaltyBonusText(speed.value, speed.baseValue, speed.loyaltyValue),
                valueColorOf(speed.value, speed.baseValue)};
    }
    case Capacity:
        return capacityValues(player);
    case Food:
        return foodValues(player.food());
    case SoulPoints:
        return {formatNumberWithSeparators(player.soulPoints()), qtTrId("inventory_soulpoints_tooltip")};
    case Stamina:
        return staminaValues(player.stamina());
    case DailyRemainingTournamentPlaytime:
        return playtimeValues(player.dailyRemainingTournamentPlaytime(),
                              qtTrId("tournament_playtime_tooltip_daily_playtime_part"));
    case EntireRemainingTournamentPlaytime:
        return playtimeValues(player.entireRemainingTournamentPlaytime(),
                              qtTrId("tournament_playtime_tooltip_entire_playtime_part"));
    case OfflineTraining:
        return {.valueString = clockFace(player.offlineTraining()),
                .tooltip = qtTrId("offline_training_left_tooltip").arg(worded(player.offlineTraining())),
                .progressBarValue = 1.0 * player.offlineTraining() / FullOfflineTraining};
    default:
        if (type >= CriticalHitChance && type <= ManaLeechAmount)
            return combatBonusValues(player, type);
        return hasProgressBar(type) ? skillEntryValues(player, type) : TValues();
    }
}

}
