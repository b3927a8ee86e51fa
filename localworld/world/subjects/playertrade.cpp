#include "world/subjects/playertrade.h"

#include "world/subjects/belongings.h"
#include "world/subjects/looking.h"
#include "world/subjects/walking.h"

namespace localworld {

namespace {

constexpr int TradingRange = 2;
constexpr size_t MostObjects = 100;

TObjects offerOf(const TPlayer& player)
{
    const TObjectPointer offer = player.trade.offer.lock();
    return offer && isWithinReach(player, *offer) ? offer->withContent() : TObjects();
}

QByteArray offerRecord(const TPlayer& player)
{
    const TObjects objects = offerOf(player);
    TByteWriter out;
    out.text(player.name).u8(objects.size());
    for (const TObjectPointer& object : objects)
        out.raw(object->record());
    return out;
}

bool hasOffered(const TPlayer& player)
{
    return !player.trade.shown.isEmpty();
}

void endTrade(TPlayer& player, const QString& reason)
{
    if (!player.trade.partner)
        return;
    for (TPlayer* side : {player.trade.partner, &player}) {
        side->trade = {};
        side->send(message(EToClient::CloseTrade));
        side->tell(ETextMode::Trade, reason);
    }
}

void offer(TRequest& request)
{
    TPlayer& player = request.player;
    const TObjectPointer object = reachObject(request, TPlace::read(request.in));
    TPlayer* const partner = request.world.player(request.in.u32());
    refuseUnless(partner && partner != &player, "Choose another player to trade with.");
    if (!partner->position.isNear(player.position, TradingRange)) {
        // Away from what lies on the ground, he could no longer offer it.
        refuseUnless(object->outermost().wearer == &player, "Go closer to trade.");
        approach(request, partner->position);
    }
    refuseUnless(object->type->isTakeable && !object->isFixed && object->withContent().size() <= MostObjects,
                 "You can't trade that.");
    refuseUnless(!hasOffered(player) && (!partner->trade.partner || partner->trade.partner == &player),
                 "One of you is trading already.");
    const TObjectPointer other = partner->trade.offer.lock();
    refuseUnless(!other || !(other->isInside(*object) || object->isInside(*other)), "That is part of the other offer.");
    if (player.trade.partner != partner)
        endTrade(player, "The trade is off.");

    player.trade.partner = partner;
    partner->trade.partner = &player;
    player.trade.offer = object;
    player.trade.shown = offerRecord(player);
    player.send(message(EToClient::OwnOffer).raw(player.trade.shown));
    if (!hasOffered(*partner))
        return partner->tell(
            ETextMode::Trade,
            player.name +
                " wants to trade with you. Choose \"Trade with ...\" in the menu of one of your things, then " +
                player.name + ".");
    player.send(message(EToClient::CounterOffer).raw(partner->trade.shown));
    partner->send(message(EToClient::CounterOffer).raw(player.trade.shown));
}

/// Nobody gets anything else than what he has seen.
bool isIntact(const TPlayer& player)
{
    return player.position.isNear(player.trade.partner->position, TradingRange) &&
           (!hasOffered(player) || player.trade.shown == offerRecord(player));
}

void accept(TRequest& request)
{
    TWorld& world = request.world;
    TPlayer& player = request.player;
    TPlayer* const partner = player.trade.partner;
    refuseUnless(partner && hasOffered(player) && hasOffered(*partner) && isIntact(player) && isIntact(*partner));
    if (std::exchange(player.trade.hasAccepted, true))
        return;
    if (!partner->trade.hasAccepted)
        return partner->tell(ETextMode::Trade, player.name + " accepts the trade. Do you?");
    const TObjectPointer own = world.take(*player.trade.offer.lock());
    const TObjectPointer other = world.take(*partner->trade.offer.lock());
    give(world, player, other);
    give(world, *partner, own);
    endTrade(player, "The trade is done.");
}

}

TObjectPointer readOfferedObject(TRequest& request)
{
    const TPlayer* const side = request.in.u8() ? request.player.trade.partner : &request.player;
    const TObjects objects = side ? offerOf(*side) : TObjects();
    const size_t index = request.in.u8();
    refuseUnless(index < objects.size(), "It is not there.");
    return objects[index];
}

void addPlayerTrade(TWorld& world)
{
    world.on(EFromClient::TradeObject, offer);
    world.on(EFromClient::AcceptTrade, accept);
    world.on(EFromClient::RejectTrade, [](TRequest& request) { endTrade(request.player, "The trade is off."); });
    world.on(EFromClient::LookTrade, [](TRequest& request) {
        request.player.tell(ETextMode::Look, describe(request.world, *readOfferedObject(request)));
    });
    world.leaving.push_back([](TWorld&, TPlayer& player) { endTrade(player, "The trade is off."); });
    world.reports.push_back([](TWorld&, TPlayer& player) {
        if (player.trade.partner && !isIntact(player))
            endTrade(player, "The trade is off.");
    });
}

}
