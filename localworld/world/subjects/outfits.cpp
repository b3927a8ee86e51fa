#include "world/world.h"

namespace localworld {

namespace {

/// Of the messages about outfits; the others are for the store and for hirelings.
constexpr int OwnCharacter = 0;
constexpr int BothAddons = 3;

/// The outfits that the rules offer as "look" or as "mount", by their numbers.
std::map<int, QString> choices(const TScenery& scenery, const QString& kind)
{
    std::map<int, QString> result;
    for (const TThing& choice : scenery.rules.all(kind))
        result[scenery.things.find("outfit", choice.name).id] = choice.name;
    return result;
}

void offer(TRequest& request)
{
    constexpr int Owned = 0, NoSummon = 0;
    TPlayer& player = request.player;
    refuseUnless(request.in.u8() == OwnCharacter);
    auto out = message(EToClient::Outfit).raw(player.outfit.record());
    out.u16(player.mount.look).raw(player.mount.colourRecord()).u16(NoSummon);

    const auto looks = choices(request.world.scenery, "look");
    out.u16(looks.size());
    for (const auto& [look, name] : looks)
        out.u16(look).text(name).u8(BothAddons).u8(Owned);
    const auto mounts = choices(request.world.scenery, "mount");
    out.u16(mounts.size());
    for (const auto& [look, name] : mounts)
        out.u16(look).text(name).u8(Owned);
    player.send(out.u16(NoSummon).u8(OwnCharacter).u8(player.isMounted));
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
    refuseUnless(choices(request.world.scenery, "look").contains(outfit.look));
    player.outfit = outfit;
    if (choices(request.world.scenery, "mount").contains(mount.look))
        player.mount = mount;
    else
        player.isMounted = false;
    request.world.showLook(player);
}

void ride(TRequest& request)
{
    request.player.isMounted = request.in.u8();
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
