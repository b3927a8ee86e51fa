#include "world/subjects/outfits.h"

#include "world/storecatalog.h"

namespace localworld {

std::map<int, QString> outfitChoices(const TScenery& scenery, const QString& kind)
{
    std::map<int, QString> result;
    for (const TThing& choice : scenery.rules.all(kind))
        result[scenery.things.find("outfit", choice.name).id] = choice.name;
    return result;
}

namespace {

/// What the messages about outfits are for. The dialogs that they open have numbers of their own.
enum ERequest { OwnCharacter = 0, TryOutfit = 1, TryMount = 3 };
enum class EDialog : quint8 { Select, TryOutfit, TryMount };

constexpr int BothAddons = 3;

/// What an account has bought, and what its characters wore when they came.
struct TWardrobe {
    std::set<int> looks;
};

void writeAvailability(TByteWriter& out, TPlayer& player, int look)
{
    enum EAvailability { Owned, SoldInStore };

    if (owns(player, look))
        out.u8(Owned);
    else
        out.u8(SoldInStore).u32(offerOf(look)->thing->id);
}

void offer(TRequest& request)
{
    TPlayer& player = request.player;
    TOutfit outfit = player.outfit;
    TOutfit mount = player.mount;
    EDialog dialog = EDialog::Select;
    switch (request.in.u8()) {
    case OwnCharacter:
        break;
    case TryOutfit:
        dialog = EDialog::TryOutfit;
        outfit.look = request.in.u16();
        outfit.addons = BothAddons;
        break;
    case TryMount:
        dialog = EDialog::TryMount;
        mount.look = request.in.u16();
        break;
    default:
        refuseUnless(false);
    }

    auto out = message(EToClient::Outfit).raw(outfit.record());
    out.u16(mount.look).raw(mount.colourRecord()).u16(player.summonLook);

    const auto looks = outfitChoices(request.world.scenery, "look");
    out.u16(looks.size());
    for (const auto& [look, name] : looks)
        writeAvailability(out.u16(look).text(name).u8(BothAddons), player, look);
    for (const char* kind : {"mount", "summon"}) {
        const auto companions = outfitChoices(request.world.scenery, kind);
        out.u16(companions.size());
        for (const auto& [look, name] : companions)
            writeAvailability(out.u16(look).text(name), player, look);
    }
    player.send(out.u8(dialog).u8(player.isMounted));
}

TOutfit readLookAndColours(TByteReader& in)
{
    return {in.u16(), {in.u8(), in.u8(), in.u8(), in.u8()}};
}

void dress(TRequest& request)
{
    TPlayer& player = request.player;
    refuseUnless(request.in.u8() == OwnCharacter);
    TOutfit outfit = readLookAndColours(request.in);
    outfit.addons = request.in.u8() & BothAddons;
    const TOutfit mount = readLookAndColours(request.in);
    refuseUnless(outfitChoices(request.world.scenery, "look").contains(outfit.look) && owns(player, outfit.look));
    player.outfit = outfit;
    player.mount = outfitChoices(request.world.scenery, "mount").contains(mount.look) && owns(player, mount.look)
                       ? mount
                       : TOutfit();
    player.isMounted = player.isMounted && player.mount.look != 0;
    player.summonLook = request.in.u16();
    request.world.showLook(player);
}

void ride(TRequest& request)
{
    const bool mounts = request.in.u8();
    refuseUnless(!mounts || request.player.mount.look != 0, "You have no mount. Choose one with your outfit.");
    request.player.isMounted = mounts;
    request.world.showLook(request.player);
}

}

const TStoreOffer* offerOf(int look)
{
    return TStoreCatalog::instance().find(
        [&](const TStoreOffer& offer) { return offer.look(TScenery::instance()) == look; });
}

bool owns(TPlayer& player, int look)
{
    return !offerOf(look) || player.account->record<TWardrobe>().looks.contains(look);
}

void own(TPlayer& player, int look)
{
    player.account->record<TWardrobe>().looks.insert(look);
}

void disguise(TWorld& world, TPlayer& player, int look, int seconds)
{
    player.illusion = look;
    player.illusionEnd = world.now() + seconds * 1000;
    world.showLook(player);
}

void addOutfits(TWorld& world)
{
    // Nobody has to give back what he wears.
    world.entered.push_back([](TWorld&, TPlayer& player) {
        own(player, player.outfit.look);
        own(player, player.mount.look);
    });
    world.reports.push_back([](TWorld& world, TPlayer& player) {
        if (player.illusion && world.now() >= player.illusionEnd) {
            player.illusion.reset();
            world.showLook(player);
        }
    });
    world.on(EFromClient::GetOutfit, offer);
    world.on(EFromClient::SetOutfit, dress);
    world.on(EFromClient::Mount, ride);
}

}
