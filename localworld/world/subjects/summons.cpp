#include "world/subjects/summons.h"

#include "world/subjects/inhabitants.h"

namespace localworld {

TCreature& summon(TWorld& world, TPlayer& master, const QString& race)
{
    constexpr int MostAtOnce = 2;
    const std::vector<TCreature*> creatures = world.creatures();
    refuseUnless(std::ranges::count(creatures, &master, &TCreature::master) < MostAtOnce,
                 "No more than two follow you.");
    return spawn(world, race, master.position, &master);
}

void dismiss(TWorld& world, TCreature& creature)
{
    if (!creature.isInWorld)
        return;
    world.showEffect(creature.position, "Smoke");
    world.lift(creature);
}

void addSummons(TWorld& world)
{
    world.leaving.push_back([](TWorld& world, TPlayer& player) {
        for (TCreature* creature : world.creatures()) {
            if (creature->master == &player)
                dismiss(world, *creature);
        }
    });
}

}
