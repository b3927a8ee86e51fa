#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/market.pb.h"
#include "velmoprotobuf/protocol/servercontainers.pb.h"
#include "world/subjects/belongings.h"
#include "world/subjects/depot.h"

using namespace localworld;

namespace {

constexpr int OwnOffers = 0xFFFE;
constexpr int OwnHistory = 0xFFFF;

void browse(TPeer& peer, int target)
{
    GameclientMessageMarketBrowse message;
    message.set_type_id(quint32(target));
    peer.send(message);
}

void accept(TPeer& peer, const MarketOffer& offer, int amount)
{
    GameclientMessageMarketAccept message;
    *message.mutable_offer_id() = offer.offer_id();
    message.set_amount(quint32(amount));
    peer.send(message);
}

/// How many the open market says that the player can offer.
int sellable(TPeer& peer, const TObjectType& type)
{
    const auto market = peer.last<GameserverMessageMarketEnter>();
    for (const auto& entry : market.available_items()) {
        if (int(entry.type_id()) == type.id)
            return int(entry.count());
    }
    return 0;
}

}

TEST_F(LivingWorld, TheMarketTellsEverybodyWhatBecomesOfTheOffersHeSees)
{
    constexpr int Sell = 1, Price = 7, Pieces = 3;
    TPeer brenna(world, "Brenna");
    const TObjectType& axe = world.scenery.type("battle axe");
    const auto axes = [&] { return countByType(depotOf(world, brenna.player).everythingInside())[axe.id]; };
    const int before = axes();
    for (int i = 0; i < Pieces; ++i)
        putInto(world, depotOf(world, brenna.player), TObject::make(axe, 1));
    for (TPeer* const peer : {&aldric, &brenna}) {
        peer->goTo(world.creature("Orla Penn")->position);
        peer->say("market");
        browse(*peer, axe.id);
    }

    aldric.forget();
    GameclientMessageMarketCreate creation;
    creation.set_offer_kind(Sell);
    creation.set_type_id(quint32(axe.id));
    creation.set_amount(Pieces);
    creation.set_price(Price);
    brenna.send(creation);
    const auto news = aldric.last<GameserverMessageMarketBrowse>();
    ASSERT_EQ(news.second_offer_list_size(), 1);
    const MarketOffer offer = news.second_offer_list(0);
    EXPECT_EQ(offer.amount(), Pieces);

    // Two parts that are sold at once stay two in the history.
    const qint64 gold = brenna.player.bankBalance;
    browse(brenna, OwnOffers);
    accept(aldric, offer, 1);
    EXPECT_EQ(brenna.last<GameserverMessageMarketBrowse>().second_offer_list(0).amount(), Pieces - 1);
    browse(brenna, OwnHistory);
    accept(aldric, offer, Pieces - 1);
    const auto sold = brenna.last<GameserverMessageMarketBrowse>();
    EXPECT_EQ(sold.browse_type(), OwnHistory);
    EXPECT_EQ(sold.second_offer_list(0).amount(), Pieces - 1);
    browse(brenna, OwnHistory);
    const auto history = brenna.last<GameserverMessageMarketBrowse>();
    ASSERT_EQ(history.second_offer_list_size(), 2);
    EXPECT_NE(history.second_offer_list(0).offer_id().counter(), history.second_offer_list(1).offer_id().counter());
    EXPECT_EQ(brenna.player.bankBalance, gold + Pieces * Price);
    EXPECT_EQ(axes(), before);
    EXPECT_THAT(brenna.texts(), testing::HasSubstr("Market: you have sold 2 battle axes for 14 gold."));
    EXPECT_THAT(aldric.texts(), testing::HasSubstr("Market: you have bought a battle axe for 7 gold."));
    browse(aldric, OwnHistory);
    EXPECT_EQ(aldric.last<GameserverMessageMarketBrowse>().first_offer_list_size(), 2);
}

TEST_F(LivingWorld, OffersOfVillagersAreNearTheUsualPrice)
{
    aldric.goTo(world.creature("Orla Penn")->position);
    aldric.say("market");
    for (const TThing& goods : world.scenery.rules.all("goods")) {
        SCOPED_TRACE(goods.name.toStdString());
        aldric.forget();
        browse(aldric, world.scenery.type(goods.name).id);
        quint64 trades = 0, gold = 0;
        const auto details = aldric.last<GameserverMessageMarketDetail>();
        for (const auto& day : details.second_statistics()) {
            trades += day.statistic_1();
            gold += day.statistic_2();
        }
        // What is further away, clients mark as a bad offer.
        const quint64 average = gold / trades, quarter = std::max<quint64>(average / 4, 1);
        EXPECT_EQ(average, goods.value("price").toULongLong()) << "as the encyclopedia says";
        const auto offers = aldric.last<GameserverMessageMarketBrowse>();
        for (const MarketOffer& offer : offers.first_offer_list())
            EXPECT_GT(offer.piece_price(), average - quarter);
        const auto isDear = [&](const MarketOffer& offer) { return offer.piece_price() >= average + quarter; };
        EXPECT_LE(std::ranges::count_if(offers.second_offer_list(), isDear), 1) << "some have one at twice the price";
    }
}

TEST_F(LivingWorld, WhatLiesInTheStashIsSoldAfterWhatLiesInTheDepot)
{
    constexpr int Sell = 1, Stashed = 1200, InDepot = 5;
    const TObjectType& arrow = world.scenery.type("arrow");
    TObject& depot = depotOf(world, aldric.player);
    takePieces(world, depot.everythingInside(), arrow, 10'000);
    putInto(world, depot, TObject::make(arrow, InDepot));
    aldric.goTo(world.creature("Orla Penn")->position);
    aldric.say("market");
    const auto owned = [&] { return sellable(aldric, arrow); };
    const auto sell = [&](int pieces) {
        GameclientMessageMarketCreate creation;
        creation.set_offer_kind(Sell);
        creation.set_type_id(quint32(arrow.id));
        creation.set_amount(quint32(pieces));
        creation.set_price(3);
        aldric.send(creation);
    };
    ASSERT_EQ(owned(), Stashed + InDepot);
    sell(Stashed + InDepot + 1);
    EXPECT_EQ(owned(), Stashed + InDepot) << "more than he has";
    sell(100);
    EXPECT_EQ(owned(), Stashed + InDepot - 100);
    EXPECT_EQ(aldric.player.stash[arrow.id], Stashed + InDepot - 100);
    sell(Stashed + InDepot - 100);
    EXPECT_EQ(owned(), 0);
    EXPECT_FALSE(aldric.player.stash.contains(arrow.id));
}

TEST_F(LivingWorld, ABackpackIsSoldOnlyWhenItIsEmpty)
{
    const TObjectType& backpack = world.scenery.type("green backpack");
    TObject& depot = depotOf(world, aldric.player);
    const TObjectPointer filled = TObject::make(backpack, 1);
    putInto(world, *filled, TObject::make(world.scenery.type("bread"), 1));
    putInto(world, depot, filled);
    putInto(world, depot, TObject::make(backpack, 1));
    aldric.goTo(world.creature("Orla Penn")->position);
    aldric.say("market");
    EXPECT_EQ(sellable(aldric, backpack), 1);
}

TEST_F(LivingWorld, ByADepotTheMenuOfAThingOpensTheMarket)
{
    const auto isOpen = [&] { return !aldric.all<GameserverMessageMarketEnter>().empty(); };
    EXPECT_FALSE(aldric.last<GameserverMessageSpecialContainersAvailable>().second_available());
    browse(aldric, world.scenery.type("battle axe").id);
    EXPECT_FALSE(isOpen());
    aldric.goTo(*onMap("depot chest")->field + QPoint(0, 1));
    EXPECT_TRUE(aldric.last<GameserverMessageSpecialContainersAvailable>().second_available());
    browse(aldric, world.scenery.type("battle axe").id);
    EXPECT_TRUE(isOpen());
}
