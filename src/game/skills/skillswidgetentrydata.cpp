#include "game/skills/skillswidgetentrydata.h"

#include "shared/text/texts.h"

namespace velmo::game {

namespace {

using enum ESkillType;

struct TCaption {
    ESkillType type;
    const char* key;
};

constexpr TCaption RowCaptions[] = {
    {Level, QT_TRID_NOOP("level")},
    {ExperienceGain, QT_TRID_NOOP("experience_gain")},
    {MagicLevel, QT_TRID_NOOP("magic_level")},
    {HitPoints, QT_TRID_NOOP("hit_points")},
    {Mana, QT_TRID_NOOP("mana")},
    {Speed, QT_TRID_NOOP("speed")},
    {Capacity, QT_TRID_NOOP("capacity")},
    {Shielding, QT_TRID_NOOP("shielding")},
    {DistanceFighting, QT_TRID_NOOP("distance_fighting")},
    {ClubFighting, QT_TRID_NOOP("club_fighting")},
    {SwordFighting, QT_TRID_NOOP("sword_fighting")},
    {AxeFighting, QT_TRID_NOOP("axe_fighting")},
    {FistFighting, QT_TRID_NOOP("fist_fighting")},
    {Fishing, QT_TRID_NOOP("fishing")},
    {Food, QT_TRID_NOOP("food")},
    {SoulPoints, QT_TRID_NOOP("soul_points")},
    {Stamina, QT_TRID_NOOP("stamina")},
    {DailyRemainingTournamentPlaytime, QT_TRID_NOOP("daily_remaining_tournament_playtime_short")},
    {EntireRemainingTournamentPlaytime, QT_TRID_NOOP("entire_remaining_tournament_playtime_short")},
    {OfflineTraining, QT_TRID_NOOP("offline_training")},
    {CriticalHitChance, QT_TRID_NOOP("skill_chance")},
    {CriticalExtraDamage, QT_TRID_NOOP("critical_extra_damage")},
    {LifeLeechChance, QT_TRID_NOOP("skill_chance")},
    {LifeLeechAmount, QT_TRID_NOOP("skill_amount")},
    {ManaLeechChance, QT_TRID_NOOP("skill_chance")},
    {ManaLeechAmount, QT_TRID_NOOP("skill_amount")},
};

constexpr TCaption Headings[] = {
    {CriticalHitChance, QT_TRID_NOOP("critical_hit_caption")},
    {LifeLeechChance, QT_TRID_NOOP("life_leech_caption")},
    {ManaLeechChance, QT_TRID_NOOP("mana_leech_caption")},
};

QString captionOf(ESkillType type, std::span<const TCaption> captions)
{
    const auto found = std::ranges::find(captions, type, &TCaption::type);
    return found == captions.end() ? qtTrId("dummy_unknown") : qtTrId(found->key);
}

}

QString skillsWidgetEntryCaption(ESkillType type)
{
    if (type == Experience)
        return shared::joinWithListSeparator({qtTrId("experience"), qtTrId("experience_short")});
    return captionOf(type, RowCaptions);
}

bool hasProgressBar(ESkillType type)
{
    return type == Level || type == MagicLevel || (type >= Shielding && type <= Fishing) || type == Stamina ||
           type == OfflineTraining;
}

QString TSkillsWidgetEntryData::getCaption() const
{
    return separatorType == NONE ? skillsWidgetEntryCaption(type) : captionOf(type, Headings);
}

QString TSkillsWidgetEntryData::getTooltipHeading() const
{
    if (iconSource.isEmpty())
        return {};
    return (type == Experience ? qtTrId("experience") : getCaption()) + ' ' + valueString;
}

void TSkillsWidgetEntryData::setValues(const TSkillsWidgetEntryValues& values)
{
    auto own = std::tie(valueString, tooltip, valueStringColor, progressBarValue, progressBarColor);
    const auto next = std::tie(values.valueString, values.tooltip, values.valueStringColor, values.progressBarValue,
                               values.progressBarColor);
    if (own == next)
        return;
    own = next;
    emit changed();
}

}
