#include "world/subjects/outfits.h"

#include "world/world.h"

namespace localworld {

std::map<int, QString> outfitChoices(const TScenery& scenery, const QString& kind)
{
    std::map<int, QString> result;
    for (const TThing& choice : scenery.rules.all(kind))
        result[scenery.things.find("outfit", choice.name).id] = choice.name;
    return result;
}

namespace {

/// Of the messages about outfits; the others are for the store and for hirelings.
constexpr int OwnCharacter = 0;
constexpr int BothAddons = 3;

void offer(TRequest& request)
{
    constexpr int Owned = 0;
    TPlayer& player = request.player;
    refuseUnless(request.in.u8() == OwnCharacter);
    auto out = message(EToClient::Outfit).raw(player.outfit.record());
    out.u16(player.mount.look).raw(player.mount.colourRecord()).u16(player.summonLook);

    const auto looks = outfitChoices(request.world.scenery, "look");
    out.u16(looks.size());
    for (const auto& [look, name] : looks)
        out.u16(look).text(name).u8(BothAddons).u8(Owned);
    for (const char* kind : {"mount", "summon"}) {
        const auto companions = outfitChoices(request.world.scenery, kind);
        out.u16(companions.size());
        for (const auto& [look, name] : companions)
            out.u16(look).text(name).u8(Owned);
    }
    player.send(out.u8(OwnCharacter).u8(player.isMounted));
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
    refuseUnless(outfitChoices(request.world.scenery, "look").contains(outfit.look));
    player.outfit = outfit;
    player.mount = outfitChoices(request.world.scenery, "mount").contains(mount.look) ? mount : TOutfit();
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

void addOutfits(TWorld& world)
{
    world.on(EFromClient::GetOutfit, offer);
    world.on(EFromClient::SetOutfit, dress);
    world.on(EFromClient::Mount, ride);
}

}
