#include "container/objectappearanceinstanceinfostorage.h"
#include "dailyreward/dailyrewardprotocolmessagehandler.h"
#include "eventually.h"
#include "game/playerdata.h"
#include "market/marketprotocolmessagehandler.h"
#include "market/marketstorage.h"
#include "played/playedgame.h"
#include "store/storeprotocolmessagehandler.h"
#include "world/subjects/belongings.h"
#include "world/subjects/depot.h"
#include "world/worldserver.h"

#include <gtest/gtest.h>
#include <random>

using namespace localworld;
using velmo::market::EMarketOfferKind;
using velmo::market::TMarketOffer;

namespace {

/// Above the villagers' prices for the goods below, so that a price tells whose offer it is.
constexpr int HighestOfVillagers = 100'000;
constexpr char Gold[] = "gold", Coin[] = "transferable velmo coin", Axe[] = "battle axe", Potion[] = "mana potion",
               Reward[] = "fury potion";
constexpr const char* Goods[] = {Coin, Axe, Potion};

/// Gold, coins and pieces of some goods, wherever they lie.
using TFortune = std::map<std::string, qint64>;
using TFortunes = std::array<TFortune, 2>;

/// Two players who buy, offer, accept, cancel and collect at random, one deed after the other.
struct Trading : testing::Test {
    struct TTrader {
        const char* name;
        TPlayer* player = nullptr;
        TPlayedGame game{};

        velmo::game::IGameSession& session() const { return *game.session; }
    };
    /// Does something and says what it changes; that may be nothing.
    using TDeed = void (Trading::*)(int who, TFortunes& fortunes);

    Trading()
    {
        server.listen(TWorldServer::EConnectionType::Protected);
        server.listen(TWorldServer::EConnectionType::Unprotected);
        server.world.isStill = true;
        for (TTrader& trader : traders) {
            trader.game.playIn(server, trader.name);
            trader.player = server.world.character(trader.name);
            trader.player->bankBalance = 1'000'000'000;
            for (const auto& [thing, pieces] : {std::pair(Axe, 1), {Axe, 1}, {Axe, 1}, {Potion, 100}, {Potion, 60}})
                putInto(server.world, depotOf(server.world, *trader.player), TObject::make(type(thing), pieces));
            openMarket(trader);
        }
    }

    int any(int count) { return int(dice() % quint32(count)); }
    const TObjectType& type(const char* name) const { return server.world.scenery.type(name); }

    /// Offers are shown only to those who ask for the market.
    void openMarket(const TTrader& trader)
    {
        for (const auto& listen : server.world.heard)
            listen({*trader.player, *server.world.creature("Orla Penn"), "market"});
    }
    void enter(TTrader& trader)
    {
        trader.game.playIn(server, trader.name);
        openMarket(trader);
    }

    int piecesIn(const TObjects& objects, const char* thing) const { return countByType(objects)[type(thing).id]; }
    int stored(const TTrader& trader, const char* thing)
    {
        return piecesIn(depotOf(server.world, *trader.player).everythingInside(), thing);
    }

    TFortunes fortunes()
    {
        TFortunes all;
        for (int who = 0; who < 2; ++who) {
            TPlayer& player = *traders[who].player;
            all[who] = {{Gold, cashOf(server.world, player) + player.bankBalance}, {Coin, player.account->coins}};
            const TObjects inbox = player.worn(ESlot::StoreInbox)->everythingInside();
            for (const char* thing : {Axe, Potion, Reward})
                all[who][thing] =
                    piecesIn(player.carried(), thing) + piecesIn(inbox, thing) + stored(traders[who], thing);
        }
        return all;
    }

    bool clientKnowsAll(const TTrader& trader)
    {
        const auto counts = trader.session().getObjectAppearanceInstanceInfoStorage();
        const auto carriesAll = [&](const char* thing) {
            return counts->getInventoryCount(velmo::container::TObjectKey{.typeId = quint16(type(thing).id)}) ==
                   piecesIn(trader.player->carried(), thing);
        };
        const auto storesAll = [&](const char* thing) {
            return int(trader.session().getMarketStorage()->getObjectCount(quint16(type(thing).id))) ==
                   stored(trader, thing);
        };
        // Told by the market only, with the first thing that is done there.
        const bool knowsDepot = !trader.session().getMarketStorage()->getObjectCounts().empty();
        const auto& coins = trader.session().getStoreStorage()->getBalance();
        return trader.session().getPlayerData()->totalGoldBalance() ==
                   cashOf(server.world, *trader.player) + trader.player->bankBalance &&
               coins.totalBalance == trader.player->account->coins &&
               coins.confirmedBalance == trader.player->account->transferableCoins &&
               std::ranges::all_of(std::array{Axe, Potion, Reward}, carriesAll) &&
               (!knowsDepot || std::ranges::all_of(std::array{Axe, Potion}, storesAll));
    }

    // Deeds

    void buyInStore(int who, TFortunes& fortunes)
    {
        constexpr int TwentyPotions = 1104;
        traders[who].session().getStoreProtocolMessageHandler()->buyStoreOffer(TwentyPotions);
        fortunes[who][Coin] -= 3;
        fortunes[who][Potion] += 20;
    }

    void offer(int who, TFortunes& fortunes)
    {
        const char* const thing = Goods[any(3)];
        const int amount = thing == Coin ? 20 : thing == Axe ? 1 : 1 + any(30);
        const int price = HighestOfVillagers + int(running.size());
        const auto kind = EMarketOfferKind(any(2));
        const bool isAnonymous = any(2) == 0;
        traders[who].session().getMarketProtocolMessageHandler()->createOffer(kind, quint16(type(thing).id), amount,
                                                                              price, isAnonymous);
        if (kind == EMarketOfferKind::Sell && thing != Coin && stored(traders[who], thing) < amount)
            return;
        fortunes[who][Gold] -= velmo::market::marketFee(amount, price);
        if (kind == EMarketOfferKind::Sell)
            fortunes[who][thing] -= amount;
        else
            fortunes[who][Gold] -= qint64(amount) * price;
        running.push_back({who, price, isAnonymous});
    }

    void accept(int who, TFortunes& fortunes)
    {
        const char* const thing = Goods[any(3)];
        const auto storage = traders[who].session().getMarketStorage();
        const auto handler = traders[who].session().getMarketProtocolMessageHandler();
        storage->reset();
        handler->browseMarket(quint16(type(thing).id));
        const auto offered = [&] {
            std::vector<TMarketOffer> offers = storage->getOffers().buyOffers;
            const auto& sales = storage->getOffers().sellOffers;
            offers.insert(offers.end(), sales.begin(), sales.end());
            return offers;
        };
        ASSERT_TRUE(eventually([&] { return !offered().empty(); }));
        const std::vector<TMarketOffer> offers = offered();
        const TMarketOffer& chosen = offers[any(int(offers.size()))];
        const int amount = thing == Coin ? 20 : 1;
        const qint64 price = qint64(amount) * chosen.piecePrice;
        handler->acceptOffer(chosen.id, amount);

        const int owner = ownerOf(chosen);
        const int sign = chosen.kind == EMarketOfferKind::Sell ? 1 : -1;
        if (owner == who || (sign < 0 && thing != Coin && stored(traders[who], thing) < amount))
            return;
        fortunes[who][Gold] -= sign * price;
        fortunes[who][thing] += sign * amount;
        if (owner < 0)
            return;
        // The other party's share was set aside when the offer was made.
        if (sign > 0)
            fortunes[owner][Gold] += price;
        else
            fortunes[owner][thing] += amount;
    }

    /// -1 for a villager.
    int ownerOf(const TMarketOffer& offer) const
    {
        for (int who = 0; who < 2; ++who) {
            if (offer.characterName == traders[who].name)
                return who;
        }
        const auto found = std::ranges::find_if(running, [&](const TRunningOffer& own) {
            return own.isAnonymous && offer.characterName.isEmpty() && quint32(own.price) == offer.piecePrice;
        });
        return found == running.end() ? -1 : found->owner;
    }

    void cancel(int who, TFortunes& fortunes)
    {
        const auto storage = traders[who].session().getMarketStorage();
        const auto handler = traders[who].session().getMarketProtocolMessageHandler();
        QSignalSpy answered(storage.get(), &velmo::market::TMarketStorage::marketOwnOffersChanged);
        storage->reset();
        handler->browseOwnOffers();
        ASSERT_TRUE(eventually([&] { return !answered.isEmpty(); }));
        const auto& own = storage->getOwnOffers();
        const auto& offers = own.sellOffers.empty() ? own.buyOffers : own.sellOffers;
        if (offers.empty())
            return;
        const TMarketOffer chosen = offers[any(int(offers.size()))];
        handler->cancelOffer(chosen.id);
        if (chosen.kind == EMarketOfferKind::Buy)
            fortunes[who][Gold] += qint64(chosen.totalPrice());
        else
            fortunes[who][server.world.scenery.findType(chosen.objectTypeId)->name.toStdString()] += chosen.amount;
    }

    void collect(int who, TFortunes& fortunes)
    {
        // Only the first trader's next reward offers it.
        if (who != 0)
            return;
        traders[who].session().getDailyRewardProtocolMessageHandler()->collectDailyReward(
            true, {{quint16(type(Reward).id), 9}});
        if (fortunes[who][Reward] == 0)
            fortunes[who][Reward] += 9;
    }

    struct TRunningOffer {
        int owner;
        int price;
        bool isAnonymous;
    };

    TWorldServer server;
    std::array<TTrader, 2> traders{{{"Aldric"}, {"Garrick"}}};
    std::vector<TRunningOffer> running;
    std::mt19937 dice{7};
};

}

TEST_F(Trading, AddsUpWhateverIsBoughtOfferedAndCutOff)
{
    constexpr int Steps = 40;
    constexpr std::pair<const char*, TDeed> Deeds[] = {{"buys in the store", &Trading::buyInStore},
                                                       {"offers", &Trading::offer},
                                                       {"offers", &Trading::offer},
                                                       {"accepts", &Trading::accept},
                                                       {"accepts", &Trading::accept},
                                                       {"cancels", &Trading::cancel},
                                                       {"collects", &Trading::collect}};
    for (int step = 0; step < Steps && !HasFailure(); ++step) {
        const int who = any(2);
        const auto& [name, deed] = Deeds[any(int(std::size(Deeds)))];
        SCOPED_TRACE(testing::Message() << "step " << step << ": " << traders[who].name << ' ' << name);

        const TFortunes before = fortunes();
        TFortunes after = before;
        (this->*deed)(who, after);
        if (step % 5 == 4) {
            // The request may have left or not, and have been answered or not; it is never done by halves or twice.
            if (const int turns = any(4); turns > 0)
                QTest::qWait(turns * 5);
            if (any(2) == 0) {
                server.goDown();
                ASSERT_TRUE(server.comeBack());
                enter(traders[1 - who]);
            }
            enter(traders[who]);
            const TFortunes now = fortunes();
            EXPECT_TRUE(now == before || now == after) << testing::PrintToString(now);
        } else {
            EXPECT_TRUE(eventually([&] { return fortunes() == after; }))
                << testing::PrintToString(fortunes()) << " instead of " << testing::PrintToString(after);
        }
        for (const TTrader& trader : traders)
            EXPECT_TRUE(eventually([&] { return clientKnowsAll(trader); })) << trader.name;
    }
}
