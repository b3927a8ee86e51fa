#include "things/spaced.h"
#include "world/subjects/belongings.h"

namespace localworld {

namespace {

/// Which categories of things the tables mean.
const std::map<QString, QStringList> Fitting{{"weapons", {"swords", "axes", "clubs", "distance_weapons", "wands_rods"}},
                                             {"armour", {"armors"}},
                                             {"shields", {"shields"}},
                                             {"helmets", {"helmets_hats"}},
                                             {"boots", {"boots"}},
                                             {"backpacks", {"containers"}}};

/// Binds imbuements to what the players hold and wear.
class TImbuing {
public:
    explicit TImbuing(TWorld& world) : world(world)
    {
        world.uses.push_back([this](TRequest& request, TObject& object) {
            if (object.type->name != "alchemist's table")
                return false;
            begin(request.player);
            return true;
        });
        world.on(EFromClient::ApplyImbuement, Failure, [this](TRequest& request) { apply(request); });
        world.on(EFromClient::ApplyClearingCharm, Failure, [this](TRequest& request) { clear(request); });
    }

private:
    /// Kinds of result messages.
    enum EResult { Success = 0, Failure = 1 };

    /// Takes the first of these things that can be imbued.
    void begin(TPlayer& player)
    {
        for (const ESlot slot : {ESlot::Weapon, ESlot::Shield, ESlot::Body, ESlot::Head, ESlot::Feet, ESlot::Back}) {
            const TObjectPointer object = player.worn(slot);
            if (object && slotsOf(*object) > 0) {
                inWork[&player] = object;
                return refresh(player, *object);
            }
        }
        throw TRefusal{"Hold or wear something that has room for an imbuement."};
    }

    int slotsOf(const TObject& object) const
    {
        const TThing* const goods = world.scenery.rules.findOrNull("goods", object.type->name);
        return goods ? goods->value("slots").toInt() : 0;
    }

    static bool fits(const TThing& imbuement, const TObjectType& type)
    {
        return std::ranges::any_of(imbuement.value("fits").split(','),
                                   [&](const QString& kind) { return Fitting.at(kind).contains(type.category); });
    }

    std::vector<TPortion> sourcesOf(const TThing& imbuement) const
    {
        return world.scenery.portions(spaced(imbuement.value("sources")));
    }

    void write(TByteWriter& out, const TThing& imbuement) const
    {
        const std::vector<TPortion> sources = sourcesOf(imbuement);
        out.u32(imbuement.id).text(imbuement.name).text(imbuement.content);
        out.text(spaced(imbuement.value("category"))).u16(imbuement.value("icon").toInt());
        out.u32(imbuement.value("minutes").toInt() * 60).u8(imbuement.has("premium")).u8(sources.size());
        for (const TPortion& source : sources)
            out.u16(source.type->id).text(source.type->name).u16(source.amount);
        out.u32(imbuement.value("gold").toInt()).u8(imbuement.value("success").toInt());
        out.u32(imbuement.value("safety").toInt());
    }

    void refresh(TPlayer& player, const TObject& object)
    {
        auto out = message(EToClient::ImbuingDialogRefresh).u16(object.type->id).u8(slotsOf(object));
        for (int slot = 0; slot < slotsOf(object); ++slot) {
            const TBinding& binding = object.bindings[slot];
            out.u8(binding.lastsAt(world.now()));
            if (binding.lastsAt(world.now())) {
                write(out, *binding.imbuement);
                out.u32((binding.end - world.now()) / 1000).u32(binding.imbuement->value("clearing").toInt());
            }
        }

        std::vector<const TThing*> offered;
        std::map<int, int> sources;
        for (const TThing& imbuement : world.scenery.rules.all("imbuement")) {
            if (!fits(imbuement, *object.type))
                continue;
            offered.push_back(&imbuement);
            for (const TPortion& source : sourcesOf(imbuement))
                sources[source.type->id] = 0;
        }
        for (const TObjectPointer& carried : player.carried()) {
            if (const auto source = sources.find(carried->type->id); source != sources.end())
                source->second += carried->pieces();
        }
        out.u16(offered.size());
        for (const TThing* imbuement : offered)
            write(out, *imbuement);
        out.u32(sources.size());
        for (const auto& [typeId, count] : sources)
            out.u16(typeId).u16(count);
        player.send(out);
    }

    /// Refuses a slot that the thing doesn't have.
    std::pair<TObjectPointer, TBinding*> readSlot(TRequest& request)
    {
        const TObjectPointer object = inWork[&request.player].lock();
        const int slot = request.in.u8();
        refuseUnless(object && object->outermost().wearer == &request.player && slot < slotsOf(*object),
                     "It is not there.");
        return {object, &object->bindings[slot]};
    }

    void apply(TRequest& request)
    {
        TPlayer& player = request.player;
        const auto [object, slot] = readSlot(request);
        const quint32 id = request.in.u32();
        const bool isSafe = request.in.u8() != 0;
        const auto& imbuements = world.scenery.rules.all("imbuement");
        const auto found = std::ranges::find_if(imbuements, [&](const TThing& one) { return quint32(one.id) == id; });
        refuseUnless(found != imbuements.end() && fits(*found, *object->type) && !slot->lastsAt(world.now()));
        refuseUnless(!found->has("premium") || player.account->isPremium(), "That needs premium.");

        const std::vector<TPortion> sources = sourcesOf(*found);
        for (const TPortion& source : sources) {
            int count = 0;
            for (const TObjectPointer& carried : player.carried())
                count += carried->type == source.type ? carried->pieces() : 0;
            refuseUnless(count >= source.amount, "You need more " + source.type->name + '.');
        }
        const bool succeeds = isSafe || world.chance(found->value("success").toInt());
        const int gold = found->value("gold").toInt();
        pay(world, player, isSafe ? gold + found->value("safety").toInt() : succeeds ? gold : gold / 2);
        for (const TPortion& source : sources)
            takePieces(world, player.carried(), *source.type, source.amount);
        if (succeeds)
            *slot = {&*found, world.now() + qint64(found->value("minutes").toInt()) * 60'000};
        refresh(player, *object);
        player.send(message(EToClient::MessageDialog)
                        .u8(succeeds ? Success : Failure)
                        .text(succeeds ? found->name + " is bound to it."
                                       : QString("It has failed. The sources and half of the gold are lost.")));
    }

    void clear(TRequest& request)
    {
        const auto [object, slot] = readSlot(request);
        // It may have run out while the dialog showed it.
        if (slot->lastsAt(world.now()))
            pay(world, request.player, slot->imbuement->value("clearing").toInt());
        *slot = {};
        refresh(request.player, *object);
    }

    TWorld& world;
    /// What each player imbues, or did last.
    std::map<const TPlayer*, std::weak_ptr<TObject>> inWork;
};

}

void addImbuing(TWorld& world)
{
    world.add<TImbuing>();
}

}
