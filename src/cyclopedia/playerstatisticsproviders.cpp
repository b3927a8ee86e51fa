#include "cyclopedia/playerstatisticsproviders.h"

#include "game/skillvalue.h"

namespace velmo::cyclopedia {

using game::ESkillType;
using game::TSkillValue;

namespace {

/// As the message numbers them.
constexpr std::pair<ESkillType, int> SkillNumbers[] = {
    {ESkillType::MagicLevel, 1},    {ESkillType::Shielding, 6},     {ESkillType::DistanceFighting, 7},
    {ESkillType::ClubFighting, 9},  {ESkillType::SwordFighting, 8}, {ESkillType::AxeFighting, 10},
    {ESkillType::FistFighting, 11}, {ESkillType::Fishing, 13},
};

using TCombatMessage = TCombatPlayerStatisticsProvider::TMessage;
constexpr struct {
    ESkillType type;
    const protobuf::protocol::SkillInfo& (TCombatMessage::*value)() const;
} CombatSkills[] = {
    {ESkillType::CriticalHitChance, &TCombatMessage::critical_hit_chance},
    {ESkillType::CriticalExtraDamage, &TCombatMessage::critical_extra_damage},
    {ESkillType::LifeLeechChance, &TCombatMessage::life_leech_chance},
    {ESkillType::LifeLeechAmount, &TCombatMessage::life_leech_amount},
    {ESkillType::ManaLeechChance, &TCombatMessage::mana_leech_chance},
    {ESkillType::ManaLeechAmount, &TCombatMessage::mana_leech_amount},
};

}

TGeneralPlayerStatisticsProvider::TGeneralPlayerStatisticsProvider(const TMessage& message) : message(message)
{
    gainFactors = {.baseRate = message.xp_base_rate() / 100.0,
                   .lowLevelBonus = message.xp_low_level_bonus() / 100.0,
                   .storeBoost = message.xp_store_boost() / 100.0,
                   .huntingFactor = message.xp_hunting_factor() / 100.0,
                   .tournamentBonus = message.xp_tournament_bonus() / 100.0};
}

TSkillValue TGeneralPlayerStatisticsProvider::speed() const
{
    TSkillValue speed = game::readSkillValue(message.speed());
    speed.loyaltyValue = speed.baseValue;
    return speed;
}

TSkillValue TGeneralPlayerStatisticsProvider::skill(ESkillType type) const
{
    for (const auto& [knownType, number] : SkillNumbers) {
        if (knownType != type)
            continue;
        for (const auto& entry : message.skills())
            if (entry.skill_type() == number)
                return game::readSkillValue(entry.skill());
    }
    return {};
}

TSkillValue TCombatPlayerStatisticsProvider::skill(ESkillType type) const
{
    for (const auto& skill : CombatSkills)
        if (skill.type == type)
            return game::readSkillValue((message.*skill.value)());
    return {};
}

}
