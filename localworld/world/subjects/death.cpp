#include "world/subjects/death.h"

#include "things/thingforms.h"
#include "world/marks.h"
#include "world/subjects/blessings.h"
#include "world/subjects/condition.h"
#include "world/subjects/entering.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/summons.h"

namespace localworld {

namespace {

enum class EDeath : quint8 { Regular, OfBeginner, WithoutLoss };

constexpr int SecondsUntilDecay = 600;
constexpr int SecondsUntilReturn = 45;
constexpr int SecondsUntilEarlyReturn = 25;

TObjectPointer layCorpse(TWorld& world, const TObjectType& type, const TPosition& field)
{
    const TObjectPointer corpse = TObject::make(type);
    world.lay(corpse, field);
    world.after(SecondsUntilDecay * 1000, [&world, corpse] { world.take(*corpse); });
    return corpse;
}

/// Returns the names, marked up so that clients can colour them by their worth.
QStringList fillWithLoot(TWorld& world, TObject& corpse, const TCreature& monster, const TPlayer* killer)
{
    const double luck = killer ? product(world.lootFactors, *killer, monster) : 1;
    QStringList names;
    for (const TPortion& portion : world.scenery.portions(monster.rule ? monster.rule->content : QString())) {
        if (!world.chance(int(portion.percent * luck)))
            continue;
        const int amount = world.between(1, portion.amount);
        corpse.put(TObject::make(*portion.type, amount));
        names += QString("{%1|%2}").arg(QString::number(portion.type->id), portion.type->counted(amount));
    }
    return names;
}

void killMonster(TWorld& world, TCreature& monster, TPlayer* killer)
{
    world.lift(monster);
    const TObjectType& remains = *world.scenery.findType(FirstCorpse + monster.outfit.look);
    const TObjectPointer corpse = layCorpse(world, remains, monster.position);
    const QStringList loot = fillWithLoot(world, *corpse, monster, killer);
    if (killer) {
        killer->tell(
            ETextMode::Loot,
            QString("You find on %1: %2.").arg(monster.called(), loot.isEmpty() ? "nothing" : loot.join(", ")));
        const double factor = product(world.experienceFactors, *killer, monster);
        earnExperience(world, *killer, int(monster.number("experience", 10) * factor));
        if (monster.isBoss())
            killer->announce(EEvent::BossKilled);
    }
    for (const auto& hook : world.killed)
        hook({monster, killer, corpse->content});
    if (monster.isVisitor)
        return;
    const int seconds = monster.number("returns", monster.returnsSooner ? SecondsUntilEarlyReturn : SecondsUntilReturn);
    world.after(seconds * 1000, [&world, &monster] {
        comeBack(world, monster);
        world.showEffect(monster.position, "Summoning");
    });
}

void killPlayer(TWorld& world, TPlayer& player, TPlayer* killer)
{
    constexpr int FairFight = 100;
    if (killer && skullOf(player) == ESkull::None)
        ++killer->unjustifiedKills;
    // He has to read of his 0 hit points: nothing is reported to who has left the world.
    world.sendReports();
    player.announce(killer ? EEvent::DeathByPlayer : EEvent::DeathByMonster);
    if (killer)
        killer->announce(EEvent::PlayerKilled);
    layCorpse(world, world.scenery.type("slain player"), player.position);
    leaveWorld(world, player);

    const EDeath kind = player.blessings & BeginnersBlessing ? EDeath::OfBeginner
                        : experienceAtStake(player) == 0     ? EDeath::WithoutLoss
                                                             : EDeath::Regular;
    auto out = message(EToClient::Dead).u8(kind);
    if (kind == EDeath::Regular)
        out.u8(FairFight);
    player.experience -= experienceAtStake(player);
    player.send(out.u8(loseBlessings(world, player)));
    player.send(message(EToClient::PendingStateEntered));

    player.states.clear();
    player.setLevel(player.level);
    player.position = TPosition::of(world.scenery.map.temple());
}

}

void kill(TWorld& world, TCreature& victim, TCreature* killer)
{
    if (!victim.isInWorld)
        return;
    victim.health = 0;
    world.showHealth(victim);
    TPlayer* const killingPlayer = killer ? killer->commander() : nullptr;
    if (TPlayer* const player = victim.asPlayer())
        killPlayer(world, *player, killingPlayer);
    else if (victim.master)
        dismiss(world, victim);
    else
        killMonster(world, victim, killingPlayer);
}

}
