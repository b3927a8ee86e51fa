#include "world/subjects/condition.h"

#include "shared/numbers.h"
#include "world/subjects/boost.h"

namespace localworld {

int levelPercent(const TPlayer& player)
{
    const qint64 begin = TPlayer::experienceOfLevel(player.level);
    return int(100 * (player.experience - begin) / (TPlayer::experienceOfLevel(player.level + 1) - begin));
}

int experienceRate(const TPlayer& player)
{
    return player.account->wasAwayForLong ? 150 : 100;
}

namespace {

void reportVitals(TWorld& world, TPlayer& player)
{
    constexpr int NoBonus = 0, UsualRate = 100, StaminaMinutes = 2400, TrainingMinutes = 600;
    const auto& boost = player.record<TExperienceBoost>();
    const int manaShield = player.is(EState::ManaShield) ? player.mana : 0;
    auto out = message(EToClient::PlayerDataCurrent).u16(player.health).u16(player.maxHealth);
    out.u32(player.freeCapacity()).u64(player.experience).u16(player.level).u8(levelPercent(player));
    out.u16(experienceRate(player)).u16(NoBonus).u16(boost.percent(world)).u16(UsualRate);
    out.u16(player.mana).u16(player.maxMana).u8(player.soul).u16(StaminaMinutes).u16(player.baseSpeed());
    out.u16(player.foodSeconds).u16(TrainingMinutes).u16(boost.secondsLeft(world)).u8(!boost.isActive(world));
    player.report(out.u16(manaShield).u16(manaShield > 0 ? player.maxMana : 0));
}

void reportSkills(TWorld&, TPlayer& player)
{
    constexpr int CriticalAndLeechSkills = 6;
    auto out = message(EToClient::PlayerSkills);
    for (const TSkill& skill : player.skills)
        out.u16(player.levelOf(skill)).u16(skill.level).u16(skill.level).u16(skill.percent * 100);
    for (int skill = 0; skill < CriticalAndLeechSkills; ++skill)
        out.u16(0).u16(0);
    player.report(out.u32(player.capacity()).u32(player.capacity()));
}

void reportStates(TWorld& world, TPlayer& player)
{
    std::erase_if(player.states, [&](const auto& state) { return state.second <= world.now(); });
    const bool isProtected = world.fields[player.position].isProtected();
    if (isProtected)
        player.states[EState::Protected] = world.now() + 1;

    quint32 mask = 0;
    for (const auto& [state, end] : player.states)
        mask |= 1u << int(state);
    player.report(message(EToClient::PlayerState).u32(mask));
    const QString rest = isProtected ? "You rest here, and recover twice as fast." : "";
    player.report(message(EToClient::RestingAreaState).u8(isProtected).u8(isProtected).text(rest));
}

void keepSpeed(TWorld& world, TPlayer& player)
{
    const int speed = player.baseSpeed() + (player.is(EState::Hasted) ? 120 : 0) + (player.isMounted ? 20 : 0);
    if (std::exchange(player.speed, speed) != speed)
        world.show(player.position,
                   message(EToClient::CreatureSpeed).u32(player.id).u16(player.baseSpeed()).u16(speed));
}

/// Only the fed and the resting recover.
void recover(TWorld& world, TPlayer& player, int seconds)
{
    const int points = (player.foodSeconds > 0 ? 1 : 0) + (player.is(EState::Protected) ? 1 : 0);
    const int before = player.healthPercent();
    player.foodSeconds = std::max(0, player.foodSeconds - seconds);
    player.health = std::min(player.maxHealth, player.health + points * seconds);
    player.mana = std::min(player.maxMana, player.mana + 2 * points * seconds);
    if (player.healthPercent() != before)
        world.showHealth(player);
}

void addExperience(TWorld& world, TPlayer& player, int experience)
{
    constexpr int White = 215;
    player.experience += experience;
    auto out = message(EToClient::Text).u8(ETextMode::Experience).position(player.position).u32(experience).u8(White);
    player.send(
        out.text(QString("You earn %1 experience.").arg(velmo::shared::formatNumberWithSeparators(experience))));
    while (player.experience >= TPlayer::experienceOfLevel(player.level + 1)) {
        player.setLevel(player.level + 1);
        player.tell(ETextMode::Event, QString("You have reached level %1.").arg(player.level));
        player.announce(EEvent::LevelUp);
        world.showHealth(player);
        world.showEffect(player.position, "Level Up");
    }
}

}

void beginState(TWorld& world, TPlayer& player, EState state, int seconds)
{
    player.states[state] = world.now() + seconds * 1000;
}

bool isInSharingRange(const TPlayer& player, const TPlayer& other)
{
    constexpr int SharingRange = 30;
    return (other.position - player.position).manhattanLength() <= SharingRange;
}

void earnExperience(TWorld& world, TPlayer& player, int experience)
{
    std::vector<TPlayer*> sharers = {&player};
    if (const TPlayer* const leader = player.party.leader; leader && leader->party.sharesExperience) {
        sharers = world.players();
        std::erase_if(sharers, [&](const TPlayer* other) {
            return other->party.leader != leader || !isInSharingRange(player, *other);
        });
    }
    for (TPlayer* sharer : sharers)
        addExperience(world, *sharer, std::max(1, experience / int(sharers.size())));
}

void practise(TWorld& world, TPlayer& player, ESkill which)
{
    TSkill& skill = player.skill(which);
    skill.percent += std::max(1, 100 / (skill.level + 5));
    if (skill.percent < 100)
        return;
    skill = {skill.level + 1, 0};
    player.tell(ETextMode::LogText, QString("You have got better at %1.").arg(SkillNames[size_t(which)]));
    player.announce(EEvent::SkillUp);
    world.showEffect(player.position, "Skill Up");
}

void addCondition(TWorld& world)
{
    constexpr int SecondsBetweenRecoveries = 3;
    // As clients reckon: a boost adds to the world's rate.
    world.experienceFactors.push_back([&world](const TPlayer& killer, const TCreature&) {
        return (experienceRate(killer) + const_cast<TPlayer&>(killer).record<TExperienceBoost>().percent(world)) /
               100.0;
    });
    world.lootFactors.push_back([](const TPlayer& killer, const TCreature&) { return experienceRate(killer) / 100.0; });
    world.reports.insert(world.reports.end(), {reportStates, reportVitals, reportSkills, keepSpeed});
    world.every(SecondsBetweenRecoveries * 1000, [&world] {
        for (TPlayer* player : world.players())
            recover(world, *player, SecondsBetweenRecoveries);
    });
}

}
