#include "world/subjects/belongings.h"
#include "world/subjects/walking.h"
#include "world/view.h"

namespace localworld {

namespace {

/// In place of a container's slot: into the container around it.
constexpr int UpwardsSlot = 254;
constexpr int ThrowingRange = 8;

/// Null where no window is open, or one that shows a field.
TObjectPointer containerIn(const TPlayer& player, int window)
{
    const auto open = player.client.containers.find(window);
    return open == player.client.containers.end() ? nullptr : open->second.object.lock();
}

/// So many pieces of an object on their way to another place. Nothing changes unless all of it is possible.
class TMove {
public:
    TMove(TRequest& request, TObject& object, int pieces)
        : request(request)
        , world(request.world)
        , player(request.player)
        , object(object)
        , pieces(std::min(pieces, object.pieces()))
    {
        refuseUnless(object.type->isMovable && !object.isFixed, "You can't move that.");
        refuseUnless(pieces > 0, {});
    }

    void toField(TPosition position)
    {
        refuseUnless(position.isNear(player.position, ThrowingRange) &&
                         world.fields.isInSight(player.position, position),
                     "You can't throw it there.");
        for (const TObjectPointer& lying : TObjects(world.fields[position].objects)) {
            if (isDealtWith(world.drops, request, object, pieces, *lying))
                return;
            if (const auto end = otherEndOf(*lying); end && end->z > position.z)
                position = freeFieldNear(world, *end);
        }
        refuseUnless(world.fields[position].takesObjects(), "There is no room for it.");
        if (object.field == position)
            return;
        const TObjects lying = world.fields[position].looseObjects();
        const TObjectPointer taken = world.take(object, pieces);
        if (lying.empty() || !pileOnto(world, *lying.front(), *taken))
            world.lay(taken, position);
    }

    void toSlot(ESlot slot)
    {
        const TObjectPointer worn = player.worn(slot);
        if (worn.get() == &object)
            return;
        if (worn && worn->type->isContainer) {
            // Who drags a backpack out of the worn one wants to wear it.
            refuseUnless(object.container != worn.get() || object.type->slot != slot,
                         QString("Lay it down and take off your %1 first.").arg(worn->type->name));
            return intoContainer(*worn, nullptr);
        }
        const bool takesAnything = slot == ESlot::Belt || slot == ESlot::Weapon || slot == ESlot::Shield;
        refuseUnless(takesAnything || (slot != ESlot::None && slot == object.type->slot), "You can't wear it there.");
        checkCarrying(player);
        noteLoot(world, player, object, pieces);

        const TObjectPointer taken = world.take(object, pieces);
        if (worn && worn->type == taken->type && worn->type->isCumulative) {
            if (!pileOnto(world, *worn, *taken))
                give(world, player, taken);
            return;
        }
        if (worn)
            world.take(*worn);
        player.wear(slot, taken);
        if (worn)
            give(world, player, worn);
    }

    void toWindow(int window, const TPosition& destination)
    {
        if (request.receiver && request.receiver != containerIn(player, window)) {
            refuseUnless(isWithinReach(player, *request.receiver), "It is not there.");
            return intoContainer(*request.receiver, nullptr);
        }
        const auto open = player.client.containers.find(window);
        refuseUnless(open != player.client.containers.end());
        if (open->second.browsedField)
            return toField(*open->second.browsedField);
        const TObjectPointer container = open->second.object.lock();
        refuseUnless(container != nullptr);
        if (destination.z == UpwardsSlot && container->container)
            return intoContainer(*container->container, nullptr);

        const TObjectPointer onto = findObject(request, {destination});
        if (onto.get() == &object || (onto && isDealtWith(world.drops, request, object, pieces, *onto)))
            return;
        if (onto && onto->type->isContainer)
            intoContainer(*onto, nullptr);
        else
            intoContainer(*container, onto.get());
    }

private:
    void checkCarrying(const TPlayer& carrier) const
    {
        refuseUnless(object.type->isTakeable, "You can't pick that up.");
        const int weight = pieces < object.pieces() ? pieces * object.type->weight : object.weight();
        refuseUnless(object.outermost().wearer == &carrier || weight <= carrier.freeCapacity(),
                     "That is too heavy for you.");
    }

    void intoContainer(TObject& container, TObject* pile)
    {
        refuseUnless(!container.isInside(object), "Nothing fits into itself.");
        refuseUnless(object.type->isTakeable, "You can't pick that up.");
        refuseUnless(&container != player.locker.get() && &container != player.worn(ESlot::StoreInbox).get(),
                     "You can't put anything there.");
        if (const TPlayer* const carrier = container.outermost().wearer)
            checkCarrying(*carrier);

        // Within one container piles only join where the player wants it, so that he can split them.
        const bool isReordering = object.container == &container;
        const bool fitsOntoPile = pile && pile->type == object.type && pile->type->isCumulative &&
                                  pile->amount + pieces <= TObject::LargestPile;
        const bool hasRoom = isReordering ? pieces == object.pieces() || !container.isFull()
                                          : container.hasRoomFor(*object.type, pieces);
        refuseUnless(hasRoom || fitsOntoPile, "The container is full.");
        if (container.outermost().wearer == &player)
            noteLoot(world, player, object, pieces);
        const TObjectPointer taken = world.take(object, pieces);
        if (pile && pileOnto(world, *pile, *taken))
            return;
        if (isReordering)
            container.put(taken);
        else
            putInto(world, container, taken);
    }

    TRequest& request;
    TWorld& world;
    TPlayer& player;
    TObject& object;
    const int pieces;
};

void push(TRequest& request, const TPosition& from, const TPosition& to)
{
    TWorld& world = request.world;
    refuseUnless(!world.fields[from].creatures.empty(), "Nobody is there.");
    approach(request, from);
    TCreature& creature = *world.fields[from].creatures.back();
    refuseUnless(creature.kind != ECreatureKind::Person && to.isNear(from) && isFree(world, to),
                 "There is no room for that.");
    creature.path = {to - from};
    walkOn(world, creature);
}

void moveObject(TRequest& request)
{
    const TPlace source = TPlace::read(request.in);
    const TPosition to = TPosition::read(request.in);
    if (source.typeId == TView::TurnedCreature)
        return push(request, source.position, to);

    if (to.x == TPlace::OffTheMap && !request.receiver)
        request.receiver = containerIn(request.player, to.y - TPlace::FirstContainer);
    const TObjectPointer object = reachObject(request, source);
    TMove move(request, *object, request.in.u8());
    if (to.x != TPlace::OffTheMap)
        move.toField(to);
    else if (to.y >= TPlace::FirstContainer)
        move.toWindow(to.y - TPlace::FirstContainer, to);
    else
        move.toSlot(ESlot(to.y));
}

/// Puts it on, or takes it off.
void equip(TRequest& request)
{
    TPlayer& player = request.player;
    const TObjectType& type = readType(request);
    const TObjectPointer object = firstOfType(player.carried(), type.id);
    refuseUnless(object && type.slot != ESlot::None && type.slot != ESlot::Back);
    const TObjectPointer worn = player.worn(type.slot);
    const TObjectPointer backpack = player.worn(ESlot::Back);
    // What comes out of the backpack leaves its place to what was worn.
    const bool hasRoom =
        !worn || &object->outermost() == backpack.get() || roomIn(backpack.get(), *worn->type, worn->pieces());
    refuseUnless(hasRoom, "There is no room for it.");
    if (object == worn)
        give(request.world, player, request.world.take(*object));
    else
        TMove(request, *object, object->pieces()).toSlot(type.slot);
}

}

void addMoving(TWorld& world)
{
    world.on(EFromClient::MoveObject, moveObject);
    world.on(EFromClient::EquipObject, equip);
}

}
