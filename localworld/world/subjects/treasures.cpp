#include "world/subjects/belongings.h"

namespace localworld {

namespace {

constexpr const char* Treasures[] = {"25 gold coin, white pearl", "40 gold coin, small ruby",
                                     "15 gold coin, piece of amber, 2 health potion"};

/// The chests that a character has found.
struct TFinds {
    std::set<TPosition> chests;
};

/// Each chest of the map holds a little something, once for each character.
bool fillChest(TRequest& request, TObject& object)
{
    if (object.type->name != "chest" || !object.field)
        return false;
    const TPosition place = *object.field;
    const TScenery& scenery = request.world.scenery;
    const bool isOfMap = std::ranges::any_of(scenery.map.objects({place.x, place.y, place.z}),
                                             [&](const auto& planned) { return planned.id == object.type->id; });
    if (isOfMap && request.player.record<TFinds>().chests.insert(place).second) {
        for (const TPortion& find : scenery.portions(Treasures[size_t(place.x + place.y) % std::size(Treasures)]))
            putInto(request.world, object, TObject::make(*find.type, find.amount));
    }
    return false;
}

}

void addTreasures(TWorld& world)
{
    world.uses.insert(world.uses.begin(), fillChest);
}

}
