#include "world/subjects/inhabitants.h"

#include "world/marks.h"
#include "world/subjects/bestiary.h"
#include "world/subjects/walking.h"

namespace localworld {

namespace {

void settle(TWorld& world, TCreature& creature, const QString& name, const TThing& outfit, const TPosition& home)
{
    const TThingTable& rules = world.scenery.rules;
    const bool isMonster = creature.kind != ECreatureKind::Person;
    creature.name = name;
    creature.rule = rules.findOrNull(isMonster ? "monster" : "person", isMonster ? outfit.name : name);
    if (const TThing* const boss = isMonster ? rules.findOrNull("boss", name) : nullptr)
        creature.rule = boss;
    creature.outfit.look = outfit.id;
    creature.home = home;
    creature.speed = creature.number("speed", 90);
    creature.maxHealth = creature.number("health", 60);
    revive(world, creature);
}

void stroll(TWorld& world, TCreature& creature)
{
    if (creature.target || !creature.path.empty() || world.now() < creature.nextStrollTime)
        return;
    creature.nextStrollTime = world.now() + world.between(1200, 4000);
    const int range = creature.number("range", creature.kind == ECreatureKind::Monster ? 4 : 0);
    if (!creature.position.isNear(creature.home, range + 1))
        walkTowards(world, creature, creature.home);
    else if (const QPoint step = Steps[world.between(0, StraightSteps - 1)];
             (creature.position + step).isNear(creature.home, range) &&
             likesToStepOn(world, creature, creature.position + step))
        creature.path = {step};
    walkOn(world, creature);
}

/// Null when none comes this time.
const TThing* rareGuestOf(TWorld& world, const TCreature& creature)
{
    constexpr int ReturnsForOneGuest = 8;
    const TMapDistrict* const district =
        world.scenery.map.districtAt({creature.home.x, creature.home.y, creature.home.z});
    for (const TThing& race : world.scenery.rules.all("monster")) {
        if (district && listed(race, "insteadof").contains(creature.resident) &&
            listed(race, "rare").contains(district->name))
            return world.between(1, ReturnsForOneGuest) == 1 ? &race : nullptr;
    }
    return nullptr;
}

/// What nobody sees stands still.
void letStroll(TWorld& world)
{
    if (world.isStill)
        return;
    for (TCreature* creature : world.creatures()) {
        if (creature->commander())
            continue;
        const std::vector<TPlayer*> spectators = world.spectators(creature->position);
        // Clients lead a player to where somebody stood when he was clicked, so who waits for him stays there.
        const auto standsStillFor = [&](const TPlayer* player) {
            return player->client.listener == creature || speechMark(*player, *creature) == ESpeechMark::WaitsForPlayer;
        };
        if (!spectators.empty() && std::ranges::none_of(spectators, standsStillFor))
            stroll(world, *creature);
    }
}

}

TCreature& spawn(TWorld& world, const QString& race, const TPosition& field, TPlayer* master)
{
    const TThingTable& things = world.scenery.things;
    const TThing* const boss = things.findOrNull("boss", race);
    TCreature& creature = world.addCreature();
    creature.kind = master ? ECreatureKind::Summon : ECreatureKind::Monster;
    creature.master = master;
    settle(world, creature, race, things.find("outfit", boss ? boss->content : race), field);
    return creature;
}

void comeBack(TWorld& world, TCreature& creature)
{
    if (!world.isLively || creature.resident.isEmpty())
        return revive(world, creature);
    const TThing* const guest = rareGuestOf(world, creature);
    const QString& race = guest ? guest->name : creature.resident;
    settle(world, creature, race, world.scenery.things.find("outfit", race), creature.home);
}

void revive(TWorld& world, TCreature& creature)
{
    creature.id = world.newCreatureId();
    creature.health = creature.maxHealth;
    world.place(creature, freeFieldNear(world, creature.home));
}

void addInhabitants(TWorld& world)
{
    for (const TMapPerson& person : world.scenery.map.persons()) {
        const TThing& outfit = world.scenery.things.find("outfit", person.outfit);
        const bool isMonster = outfit.has("race") && !world.scenery.rules.findOrNull("person", person.name);
        TCreature& creature = world.addCreature();
        creature.kind = isMonster ? ECreatureKind::Monster : ECreatureKind::Person;
        if (isMonster && person.name == outfit.name)
            creature.resident = outfit.name;
        settle(world, creature, person.name, outfit, TPosition::of(person.position));
    }
    world.every(4 * TWorld::Beat, [&world] { letStroll(world); });
}

}
