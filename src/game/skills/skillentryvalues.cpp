#include "game/skills/skillentryvalues.h"

#include "game/skills/experiencerates.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/timetexts.h"

namespace velmo::game {

using shared::formatNumberWithSeparators;

qint64 remainingExperienceToLevel(quint16 level, qint64 experience)
{
    const qint64 n = level;
    const qint64 needed = 100 * (((n - 6) * n + 17) * n - 12) / 6;
    return needed > experience ? needed - std::max<qint64>(experience, 0) : 0;
}

TSkillsWidgetEntryValues experienceEntryValues(const IPlayerDataProvider& player,
                                               const cyclopedia::IExperiencePerHourProvider* rate)
{
    const qint64 missing = remainingExperienceToLevel(quint16(player.level() + 1), player.experience());
    TSkillsWidgetEntryValues values{.valueString = formatNumberWithSeparators(player.experience()),
                                    .progressBarValue = player.levelPercent() / 100.0};
    if (const auto perHour = rate ? qint64(rate->getExperiencePerHour()) : 0; perHour > 0) {
        values.tooltip = qtTrId("exp_to_levelup_progress_tooltip")
                             .arg(formatNumberWithSeparators(missing), formatNumberWithSeparators(perHour),
                                  shared::formatHoursAndMinutes(60 * missing / perHour));
    } else {
        values.tooltip = qtTrId("exp_to_levelup_tooltip").arg(formatNumberWithSeparators(missing));
    }
    return values;
}

TSkillsWidgetEntryValues skillEntryValues(const IPlayerDataProvider& player, ESkillType type)
{
    const TSkillValue skill = player.skill(type);
    const QString bonuses = loyaltyBonusText(skill.value, skill.baseValue, skill.loyaltyValue);
    const QString progress = qtTrId("skill_progress_tooltip").arg(100 - skill.progressPercent, 0, 'f', 2);
    return {formatNumberWithSeparators(skill.value), bonuses.isEmpty() ? progress : bonuses + '\n' + progress,
            valueColorOf(skill.value, skill.loyaltyValue), skill.progressPercent / 100, QColor(0, 192, 0)};
}

QString skillIconSource(ESkillType type)
{
    using enum ESkillType;
    constexpr ESkillType Cells[] = {FistFighting, Experience,  DistanceFighting, MagicLevel, SwordFighting,
                                    ClubFighting, AxeFighting, Shielding,        Fishing};

    const auto* const cell = std::ranges::find(Cells, type);
    return cell == std::end(Cells) ? QString() : velmo::shared::skillIconImageUrl(int(cell - Cells));
}

TSkillsWidgetEntryData::EValueColorType valueColorOf(int value, int base)
{
    using enum TSkillsWidgetEntryData::EValueColorType;
    if (value < base)
        return value == 0 ? MODIFIER_ZERO : MODIFIER_NEGATIVE;
    return value > base ? MODIFIER_POSITIVE : DEFAULT;
}

QString loyaltyBonusText(int value, int baseValue, int loyaltyValue)
{
    if (value == baseValue)
        return {};

    const auto plusOf = [](int bonus) { return QString(bonus > 0 ? "+" : ""); };
    QString text = formatNumberWithSeparators(value) + " = " + formatNumberWithSeparators(baseValue);
    if (const int bonus = value - loyaltyValue)
        text += ' ' + plusOf(bonus) + formatNumberWithSeparators(bonus);
    if (const int bonus = loyaltyValue - baseValue)
        text += qtTrId("loyalty_bonus").arg(plusOf(bonus), formatNumberWithSeparators(bonus), QString());
    return text;
}

}
