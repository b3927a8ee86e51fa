#include "world/subjects/belongings.h"
#include "world/subjects/honours.h"
#include "world/subjects/quests.h"
#include "world/subjects/walking.h"

namespace localworld {

namespace {

constexpr int QuestOfTheFerry = 3;
constexpr int Fare = 5;
/// From the corner of the map.
constexpr QPoint Pier(76, 57), Island(95, 77), BoatOfTheIsland(94, 77);

TPosition onTheMap(const TWorld& world, QPoint field)
{
    field += world.scenery.map.area().topLeft();
    return {field.x(), field.y(), TLocalMap::GroundFloor};
}

}

/// Old Tam sails once he has his ferry back. For the way home a rowing boat lies on the beach.
void addFerry(TWorld& world)
{
    world.topics.push_back([&world](TPlayer& player, const TCreature& person, const QString& word) -> QString {
        if (person.name != "Old Tam" || word != "sail" || !hasFinishedQuest(player, QuestOfTheFerry))
            return {};
        pay(world, player, Fare);
        noteDeed(player, "sail");
        teleport(world, player, onTheMap(world, Island));
        return "Hold on to something. Not to me.";
    });
    world.uses.push_back([&world](TRequest& request, TObject& object) {
        const bool isBoatHome = object.type->name == "rowing boat" && object.field == onTheMap(world, BoatOfTheIsland);
        if (isBoatHome)
            teleport(world, request.player, onTheMap(world, Pier));
        return isBoatHome;
    });
}

}
