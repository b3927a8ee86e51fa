#include "world/subjects/belongings.h"
#include "world/subjects/containers.h"

#include <bit>

namespace localworld {

namespace {

enum class EContainerAction { Assign, Clear, Open, SetFallback };
/// Beside the categories of the market.
enum ELootCategory { Unsorted = 28, Gold = 30, Default = 31 };

int categoryOf(const TScenery& scenery, const TObjectType& type)
{
    if (QStringList{"gold coin", "platinum coin", "crystal coin"}.contains(type.name))
        return Gold;
    const TThing* const category = scenery.rules.findOrNull("category", type.category);
    return category ? category->id : Unsorted;
}

TObject* containerFor(const TPlayer& player, int category)
{
    for (const TObjectPointer& object : player.carried()) {
        if (object->lootCategories >> category & 1)
            return object.get();
    }
    return nullptr;
}

/// Quick loot: picks up a thing, or what a corpse holds, by preference into the containers that the player has chosen.
class TLoot {
public:
    explicit TLoot(TWorld& world) : world(world)
    {
        world.on(EFromClient::QuickLoot, [this](TRequest& request) { loot(request); });
        world.on(EFromClient::LootContainer, [this](TRequest& request) { manageContainer(request); });
        world.on(EFromClient::QuickLootList, [this](TRequest& request) { setList(request); });
        world.reports.push_back([this](TWorld&, TPlayer& player) { reportContainers(player); });
    }

private:
    struct TSettings {
        bool fallsBackOnBackpack = true;
        /// Else all but the listed types are taken.
        bool takesOnlyListed = false;
        std::set<int> listed;
    };

    void loot(TRequest& request)
    {
        TPlayer& player = request.player;
        const TObjectPointer object = reachObject(request, TPlace::read(request.in));
        if (!object->type->thing->has("corpse")) {
            refuseUnless(object->type->isTakeable && !object->outermost().wearer);
            return pickUpAll(player, {object});
        }
        const bool takesAllCorpses = request.in.u8() && object->field;
        TObjects wanted;
        for (const TObjectPointer& corpse :
             takesAllCorpses ? world.fields[*object->field].looseObjects() : TObjects{object}) {
            std::ranges::copy_if(corpse->content, std::back_inserter(wanted), [&](const TObjectPointer& found) {
                return corpse->type->thing->has("corpse") &&
                       settings[&player].listed.contains(found->type->id) == settings[&player].takesOnlyListed;
            });
        }
        pickUpAll(player, wanted);
    }

    void pickUpAll(TPlayer& player, const TObjects& wanted)
    {
        QStringList names;
        for (const TObjectPointer& object : wanted) {
            const QString name = object->type->counted(object->pieces());
            if (pickUp(player, *object))
                names += name;
        }
        QString text = QString("You pick up %1.").arg(names.isEmpty() ? "nothing" : names.join(", "));
        if (names.size() < std::ssize(wanted))
            text += " You have no room or no strength for the rest.";
        player.tell(ETextMode::Status, text);
    }

    bool pickUp(TPlayer& player, TObject& object)
    {
        TObject* const backpack = settings[&player].fallsBackOnBackpack ? player.worn(ESlot::Back).get() : nullptr;
        for (TObject* chosen : {containerFor(player, categoryOf(world.scenery, *object.type)),
                                containerFor(player, Unsorted), containerFor(player, Default), backpack}) {
            TObject* const container = roomIn(chosen, *object.type, object.pieces());
            if (container && object.weight() <= player.freeCapacity()) {
                noteLoot(world, player, object, object.pieces());
                putInto(world, *container, world.take(object));
                return true;
            }
        }
        return false;
    }

    void manageContainer(TRequest& request)
    {
        TPlayer& player = request.player;
        const auto action = EContainerAction(request.in.u8());
        const int value = request.in.u8();
        if (action == EContainerAction::SetFallback) {
            settings[&player].fallsBackOnBackpack = value != 0;
            return;
        }
        refuseUnless(value > 0 && value <= Default);
        TObject* const before = containerFor(player, value);
        if (action == EContainerAction::Open) {
            refuseUnless(before != nullptr);
            return openContainer(player, *before);
        }
        const TObjectPointer chosen =
            action == EContainerAction::Assign ? findObject(request, TPlace::read(request.in)) : nullptr;
        refuseUnless(action == EContainerAction::Clear ||
                         (chosen && chosen->type->isContainer && chosen->outermost().wearer == &player),
                     "Choose a container that you carry.");
        if (before)
            before->lootCategories &= ~(1u << value);
        if (chosen)
            chosen->lootCategories |= 1u << value;
    }

    void setList(TRequest& request)
    {
        TSettings& own = settings[&request.player];
        own.takesOnlyListed = request.in.u8();
        own.listed.clear();
        for (int count = request.in.u16(); count > 0; --count)
            own.listed.insert(request.in.u16());
    }

    void reportContainers(TPlayer& player)
    {
        std::map<int, int> types;
        for (const TObjectPointer& object : player.carried()) {
            for (quint32 categories = object->lootCategories; categories != 0; categories &= categories - 1)
                types.emplace(std::countr_zero(categories), object->type->id);
        }
        auto out = message(EToClient::LootContainers).u8(settings[&player].fallsBackOnBackpack).u8(types.size());
        for (const auto& [category, typeId] : types)
            out.u8(category).u16(typeId);
        player.report(out);
    }

    TWorld& world;
    std::map<const TPlayer*, TSettings> settings;
};

}

void addLoot(TWorld& world)
{
    world.add<TLoot>();
}

}
