#include "world/subjects/belongings.h"

#include "world/subjects/containers.h"
#include "world/subjects/walking.h"

#include <ranges>

namespace localworld {

namespace {

enum class EResource : quint8 { Bank, Cash };

constexpr std::pair<const char*, int> Coins[] = {{"crystal coin", 10000}, {"platinum coin", 100}, {"gold coin", 1}};

TObjectPointer entryOf(const TObjects& objects, int index)
{
    return index < std::ssize(objects) ? objects[size_t(index)] : nullptr;
}

TObjectPointer findOffTheMap(TRequest& request, const TPlace& place)
{
    TPlayer& player = request.player;
    const int holder = place.position.y;
    const int index = place.position.z;
    if (place.isAnywhere())
        return firstOfType(player.carried(), place.typeId);
    if (holder == TPlace::FoundInDepot || holder == TPlace::FoundInInbox)
        return entryOf(player.client.found[size_t(holder - TPlace::FoundInDepot)], index);
    if (holder < TPlace::FirstContainer)
        return player.worn(ESlot(holder));
    const auto open = player.client.containers.find(holder - TPlace::FirstContainer);
    if (open == player.client.containers.end())
        return nullptr;
    // Slots count from the beginning of the page, or of the whole container.
    const int first = open->second.firstIndex;
    return entryOf(contentOf(request.world, open->second), index < first ? first + index : index);
}

void reportEquipment(TWorld&, TPlayer& player)
{
    for (int slot = int(ESlot::Head); slot <= int(ESlot::StoreInbox); ++slot) {
        const TObjectPointer object = player.worn(ESlot(slot));
        const QByteArray record = object ? object->record() : QByteArray();
        if (std::exchange(player.client.lastReports[{EToClient::SetInventory, slot}], record) != record)
            player.send(message(object ? EToClient::SetInventory : EToClient::DeleteInventory).u8(slot).raw(record));
    }
}

void reportCounts(TWorld& world, TPlayer& player)
{
    // By type and liquid.
    std::map<std::pair<int, int>, int> counts;
    for (const TObjectPointer& object : player.carried())
        counts[{object->type->id, object->type->isLiquid ? object->amount : 0}] += object->pieces();
    auto out = message(EToClient::PlayerInventory).u16(counts.size());
    for (const auto& [kind, count] : counts)
        out.u16(kind.first).u8(kind.second).u16(count);
    player.report(out);
    for (const auto& [resource, gold] :
         {std::pair(EResource::Bank, player.bankBalance), {EResource::Cash, cashOf(world, player)}})
        player.report(message(EToClient::ResourceBalance).u8(resource).u64(gold), quint32(resource));
}

void tellNames(TRequest& request)
{
    const int count = request.in.u8();
    auto out = message(EToClient::ObjectInfo).u8(count);
    for (int index = 0; index < count; ++index) {
        const int typeId = request.in.u16();
        const TObjectType* const type = request.world.scenery.findType(typeId);
        out.u16(typeId).u8(request.in.u8()).text(type ? type->name : QString());
    }
    request.player.send(out);
}

}

TObjectPointer findObject(TRequest& request, const TPlace& place)
{
    const auto fits = [&](const TObjectPointer& object) {
        return object && (place.typeId == 0 || object->type->id == place.typeId);
    };
    if (!place.isOnMap()) {
        const TObjectPointer object = findOffTheMap(request, place);
        return fits(object) ? object : nullptr;
    }
    // Somebody may have stepped onto the field while the message was on its way.
    const TField& field = request.world.fields[place.position];
    const TObjectPointer object = field.objectAt(place.stackPosition);
    return fits(object) ? object : firstOfType(field.objects, place.typeId);
}

TObjectPointer reachObject(TRequest& request, const TPlace& place)
{
    const TObjectPointer object = findObject(request, place);
    const TObjectType* const called = place.isAnywhere() ? request.world.scenery.findType(place.typeId) : nullptr;
    refuseUnless(object != nullptr, called ? QString("You have no %1.").arg(called->name) : "It is not there.");
    if (const auto& field = object->outermost().field)
        approach(request, *field);
    refuseUnless(isWithinReach(request.player, *object), "It is not there.");
    return object;
}

bool isWithinReach(const TPlayer& player, const TObject& object)
{
    const TObject& outermost = object.outermost();
    return outermost.wearer == &player || (outermost.field && outermost.field->isNear(player.position));
}

const TObjectType& readType(TRequest& request)
{
    const TObjectType* const type = request.world.scenery.findType(request.in.u16());
    refuseUnless(type != nullptr);
    return *type;
}

void useUp(TWorld& world, TPlayer& player, TObject& object)
{
    const TObjectType& type = *object.type;
    world.take(object, 1);
    for (const auto& hook : world.usedUp)
        hook(player, type);
}

void noteLoot(TWorld& world, TPlayer& player, const TObject& object, int pieces)
{
    if (!object.outermost().type->thing->has("corpse"))
        return;
    for (const auto& hook : world.looted)
        hook(player, *object.type, pieces);
}

bool pileOnto(TWorld& world, TObject& pile, TObject& object)
{
    if (pile.type != object.type || !pile.type->isCumulative)
        return false;
    const int pieces = std::min(object.amount, TObject::LargestPile - pile.amount);
    if (pieces > 0)
        world.change(pile, *pile.type, pile.amount + pieces);
    object.amount -= pieces;
    return object.amount == 0;
}

void putInto(TWorld& world, TObject& container, const TObjectPointer& object)
{
    if (std::ranges::none_of(container.content, [&](const auto& pile) { return pileOnto(world, *pile, *object); }))
        container.put(object);
}

TObject* roomIn(TObject* container, const TObjectType& type, int pieces)
{
    for (const TObjectPointer& object : container ? container->withContent() : TObjects()) {
        if (object->type->isContainer && object->hasRoomFor(type, pieces))
            return object.get();
    }
    return nullptr;
}

bool give(TWorld& world, TPlayer& player, const TObjects& objects)
{
    bool isCarried = true;
    QString hint;
    for (const TObjectPointer& object : objects) {
        const TObjectPointer backpack = player.worn(ESlot::Back);
        const bool isBearable = object->weight() <= player.freeCapacity();
        if (TObject* const container = roomIn(backpack.get(), *object->type, object->pieces());
            container && isBearable) {
            putInto(world, *container, object);
            if (container != backpack.get() && isCarried)
                hint = QString("Look into the %1 inside your %2.").arg(container->type->name, backpack->type->name);
        } else if (!backpack && object->type->slot == ESlot::Back && isBearable) {
            player.wear(ESlot::Back, object);
        } else {
            world.lay(object, player.position);
            isCarried = false;
            hint = "Look at your feet: you can't carry more.";
        }
    }
    if (!hint.isEmpty())
        // The status line belongs to whatever comes next.
        player.tell(ETextMode::Event, hint);
    return isCarried;
}

bool give(TWorld& world, TPlayer& player, const TObjectPointer& object)
{
    return give(world, player, TObjects{object});
}

bool give(TWorld& world, TPlayer& player, const TObjectType& type, int pieces)
{
    return give(world, player, {{.type = &type, .amount = pieces}});
}

bool give(TWorld& world, TPlayer& player, const std::vector<TPortion>& portions)
{
    TObjects objects;
    for (const auto& [type, amount, percent] : portions) {
        const int pile = type->isCumulative ? TObject::LargestPile : 1;
        for (int pieces = amount; pieces > 0; pieces -= pile)
            objects.push_back(TObject::make(*type, std::min(pieces, pile)));
    }
    return give(world, player, objects);
}

int takePieces(TWorld& world, const TObjects& objects, const TObjectType& type, int pieces)
{
    int taken = 0;
    for (const TObjectPointer& object : objects) {
        if (object->type == &type && object->content.empty() && taken < pieces)
            taken += world.take(*object, pieces - taken)->pieces();
    }
    return taken;
}

qint64 cashOf(TWorld& world, const TPlayer& player)
{
    std::map<int, int> counts = countByType(player.carried());
    qint64 gold = 0;
    for (const auto& [name, worth] : Coins)
        gold += qint64(counts[world.scenery.type(name).id]) * worth;
    return gold;
}

void pay(TWorld& world, TPlayer& player, qint64 gold)
{
    refuseUnless(gold <= cashOf(world, player) + player.bankBalance, "You don't have enough money.");
    // The small coins go first; the last coin may be too large.
    for (const auto& [name, worth] : Coins | std::views::reverse) {
        const int wanted = int((std::max<qint64>(0, gold) + worth - 1) / worth);
        gold -= qint64(takePieces(world, player.carried(), world.scenery.type(name), wanted)) * worth;
    }
    if (gold > 0)
        player.bankBalance -= gold;
    else
        earn(world, player, -gold);
}

void earn(TWorld& world, TPlayer& player, qint64 gold)
{
    for (const auto& [name, worth] : Coins) {
        give(world, player, world.scenery.type(name), int(gold / worth));
        gold %= worth;
    }
}

void addBelongings(TWorld& world)
{
    world.reports.insert(world.reports.end(), {reportEquipment, reportCounts});
    world.on(EFromClient::GetObjectInfo, tellNames);
    world.on(EFromClient::RequestResourceBalance, [](TRequest& request) {
        request.player.client.lastReports.erase({EToClient::ResourceBalance, request.in.u8()});
    });
}

}
