#include "world/subjects/belongings.h"

#include <set>

namespace localworld {

namespace {

/// What turning a thing leads to, from the last to the first again.
constexpr const char* Sides[] = {"throne", "throne from the left", "throne from behind", "throne from the right"};

/// Players unwrap furniture out of kits and wrap it again: "throne kit" is what every throne comes from. The furniture
/// that was there before them belongs to the village.
class TFurniture {
public:
    explicit TFurniture(TWorld& world)
    {
        world.on(EFromClient::ToggleWrapState, [this](TRequest& request) {
            const TObjectPointer object = reachObject(request, TPlace::read(request.in));
            if (!unwrap(request.world, *object))
                wrap(request.world, *object);
        });
        world.on(EFromClient::TurnObject, turn);
        world.uses.push_back([this](TRequest& request, TObject& object) { return unwrap(request.world, object); });
    }

private:
    /// False for what is no kit.
    bool unwrap(TWorld& world, TObject& object)
    {
        if (!object.type->thing->has("unwrap"))
            return false;
        refuseUnless(object.field.has_value(), "Put it on the ground first.");
        const TObjectType& furniture = world.scenery.type(object.type->name.section(' ', 0, 0));
        refuseUnless(!furniture.blocksWay || world.fields[*object.field].creatures.empty(), "Somebody is in the way.");
        world.change(object, furniture);
        built.insert(object.weak_from_this());
        return true;
    }

    void wrap(TWorld& world, TObject& object)
    {
        refuseUnless(object.type->thing->has("wrap"));
        refuseUnless(built.erase(object.weak_from_this()) > 0, "That belongs to somebody.");
        world.change(object, world.scenery.type(object.type->name.section(' ', 0, 0) + " kit"));
    }

    static void turn(TRequest& request)
    {
        const TObjectPointer object = reachObject(request, TPlace::read(request.in));
        const auto* const side = std::ranges::find(Sides, object->type->name);
        refuseUnless(side != std::end(Sides), "It looks the same from all sides.");
        const auto* const next = side + 1 == std::end(Sides) ? std::begin(Sides) : side + 1;
        request.world.change(*object, request.world.scenery.type(*next));
    }

    std::set<std::weak_ptr<const TObject>, std::owner_less<>> built;
};

}

void addFurniture(TWorld& world)
{
    world.add<TFurniture>();
}

}
