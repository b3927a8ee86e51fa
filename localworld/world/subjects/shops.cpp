#include "world/subjects/shops.h"

#include "shared/numbers.h"
#include "world/subjects/belongings.h"
#include "world/subjects/hunting.h"
#include "world/subjects/looking.h"

#include <ranges>

namespace localworld {

namespace {

/// Prices in the trader's currency; 0 for what he doesn't do.
struct TWare {
    const TObjectType* type = nullptr;
    int price = 0;
    int pays = 0;
};

constexpr int PriceOfBackpack = 20;

/// He wants what the hunting tasks pay, all others gold.
bool takesTokens(const TCreature& trader)
{
    return trader.rule->has("tokens");
}

/// The things name their traders, but for what is sold for tokens.
std::vector<TWare> waresOf(const TScenery& scenery, const TCreature& trader)
{
    if (takesTokens(trader)) {
        std::vector<TWare> wares;
        for (const TThing& ware : scenery.rules.all("tokenware"))
            wares.push_back({&scenery.type(ware.name), ware.value("tokens").toInt()});
        return wares;
    }
    const QString shop = trader.rule->value("shop");
    const QString mark = "npcsaledata=" + (shop.isEmpty() ? trader.name : shop) + ',';
    std::vector<TWare> wares;
    for (const TThing& thing : scenery.things.all("object")) {
        for (const QString& property : thing.properties) {
            if (property.startsWith(mark))
                wares.push_back({scenery.findType(thing.id), property.section(',', 2, 2).toInt(),
                                 property.section(',', 3, 3).toInt()});
        }
    }
    return wares;
}

TWare readWare(TRequest& request)
{
    const TObjectType& type = readType(request);
    const quint8 offeredPieces = request.in.u8();
    refuseUnless(request.player.client.isShopping, "Nobody trades with you.");
    const std::vector<TWare> wares = waresOf(request.world.scenery, *request.player.client.listener);
    const auto found = std::ranges::find(wares, &type, &TWare::type);
    refuseUnless(found != wares.end() && offeredPieces == type.isCumulative, "That is not traded here.");
    return *found;
}

void giveInBackpacks(TWorld& world, TPlayer& player, const TObjectType& type, int pieces)
{
    const int pile = type.isCumulative ? TObject::LargestPile : 1;
    TObjects backpacks;
    while (pieces > 0) {
        backpacks.push_back(TObject::make(world.scenery.type("backpack")));
        for (; pieces > 0 && !backpacks.back()->isFull(); pieces -= pile)
            backpacks.back()->put(TObject::make(type, std::min(pieces, pile)));
    }
    give(world, player, backpacks);
}

void buy(TRequest& request)
{
    TWorld& world = request.world;
    TPlayer& player = request.player;
    const TWare ware = readWare(request);
    const int pieces = request.in.u8();
    const bool ignoresCapacity = request.in.u8();
    const TObjectPointer backpack = TObject::make(world.scenery.type("backpack"));
    const int slotCount = ware.type->isCumulative ? 1 : pieces;
    const int backpacks = request.in.u8() ? (slotCount + backpack->capacity() - 1) / backpack->capacity() : 0;
    refuseUnless(ware.price > 0 && pieces > 0 && pieces <= TObject::LargestPile);
    refuseUnless(ignoresCapacity ||
                     pieces * ware.type->weight + backpacks * backpack->weight() <= player.freeCapacity(),
                 "That is too heavy for you.");

    const bool isForTokens = takesTokens(*player.client.listener);
    const int price = pieces * ware.price + backpacks * PriceOfBackpack;
    if (isForTokens)
        payTokens(player, price);
    else
        pay(world, player, price);
    if (backpacks > 0)
        giveInBackpacks(world, player, *ware.type, pieces);
    else
        give(world, player, *ware.type, pieces);
    player.tell(ETextMode::Trade,
                QString("You buy %1 x %2 for %3 %4.")
                    .arg(QString::number(pieces), ware.type->name, velmo::shared::formatNumberWithSeparators(price),
                         isForTokens ? "tokens" : "gold"));
}

void sell(TRequest& request)
{
    TPlayer& player = request.player;
    const TWare ware = readWare(request);
    const int wanted = request.in.u8();
    const bool keepsWorn = request.in.u8();
    refuseUnless(ware.pays > 0);
    // What is worn goes last.
    TObjects objects = player.carried();
    std::ranges::reverse(objects);
    std::erase_if(objects, [&](const TObjectPointer& object) { return keepsWorn && object->wearer; });
    const int pieces = takePieces(request.world, objects, *ware.type, wanted);
    refuseUnless(pieces > 0, "You have none to sell.");
    earn(request.world, player, pieces * ware.pays);
    player.tell(ETextMode::Trade, QString("You sell %1 x %2 for %3 gold.")
                                      .arg(QString::number(pieces), ware.type->name,
                                           velmo::shared::formatNumberWithSeparators(pieces * ware.pays)));
}

void reportGoods(TWorld& world, TPlayer& player)
{
    constexpr int MostCounted = 255;
    if (!player.client.isShopping)
        return;
    const std::map<int, int> counts = countByType(player.carried());
    const int types = std::min(int(counts.size()), MostCounted);
    auto out = message(EToClient::PlayerGoods).u64(cashOf(world, player)).u8(types);
    for (const auto& [typeId, count] : counts | std::views::take(types))
        out.u16(typeId).u8(std::min(count, MostCounted));
    player.report(out);
    constexpr quint8 TradersPoints = 60;
    if (player.client.listener && takesTokens(*player.client.listener)) {
        const int tokens = player.account->record<TPreyPurse>().tokens;
        player.report(message(EToClient::ResourceBalance).u8(TradersPoints).u32(tokens), TradersPoints);
    }
}

}

void openShop(TWorld& world, TPlayer& player)
{
    const TCreature& trader = *player.client.listener;
    const std::vector<TWare> wares = waresOf(world.scenery, trader);
    auto out = message(EToClient::NpcOffer).text(trader.name);
    if (takesTokens(trader))
        out.u16(0).text("Task Tokens").u16(wares.size());
    else
        out.u16(world.scenery.type("gold coin").id).text({}).u16(wares.size());
    for (const auto& [type, price, pays] : wares)
        out.u16(type->id).u8(type->isCumulative).text(type->name).u32(type->weight).u32(price).u32(pays);
    player.send(out);
    player.client.isShopping = true;
    player.client.lastReports.erase({EToClient::PlayerGoods, 0});
}

void closeShop(TPlayer& player)
{
    if (std::exchange(player.client.isShopping, false))
        player.send(message(EToClient::CloseNpcTrade));
}

void addShops(TWorld& world)
{
    world.on(EFromClient::BuyObject, buy);
    world.on(EFromClient::SellObject, sell);
    world.on(EFromClient::LookNpcTrade, [](TRequest& request) {
        request.player.tell(ETextMode::Look, describe(request.world, *TObject::make(*readWare(request).type)));
    });
    world.on(EFromClient::CloseNpcTrade, [](TRequest& request) { request.player.client.isShopping = false; });
    world.reports.push_back(reportGoods);
}

}
