#include "appearances/appearancesfile.h"
#include "game/playerdata.h"
#include "market/marketstorage.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using namespace velmo;
using namespace velmo::market;
using testing::ElementsAre;

namespace {

constexpr auto Buy = EMarketOfferKind::Buy;
constexpr auto Sell = EMarketOfferKind::Sell;

class MarketStorage : public testing::Test {
protected:
    enum EType : quint16 { Sword = 1, Berry, Coin, Unknown = 99 };

    static std::shared_ptr<appearances::TAppearancesManager> appearances()
    {
        TAppearancesFile file;
        file.addObject(Sword);
        file.addObject(Berry).mutable_flags()->set_cumulative(true);
        file.addObject(Coin).mutable_flags()->set_cumulative(true);
        file.message.mutable_special_meaning_appearance_ids()->set_velmo_coin_id(Coin);
        return file.load();
    }

    static TMarketOffer offer(quint32 end, quint32 amount, quint32 price, EMarketOfferKind kind = Sell)
    {
        return {.id = {end, 0}, .kind = kind, .objectTypeId = Berry, .amount = amount, .piecePrice = price};
    }

    static std::vector<quint32> pricesOf(const std::vector<TMarketOffer>& offers)
    {
        std::vector<quint32> prices;
        for (const TMarketOffer& offer : offers)
            prices.push_back(offer.piecePrice);
        return prices;
    }

    std::shared_ptr<game::TPlayerData> player = std::make_shared<game::TPlayerData>();
    TMarketStorage market{appearances(), player};
};

}

TEST_F(MarketStorage, KeepsOffersOfOneTargetUpToDateAndBestFirst)
{
    market.setOffers(Berry, {{offer(1, 5, 10, Buy), offer(2, 5, 30, Buy), offer(3, 0, 99, Buy)},
                             {offer(4, 5, 50), offer(6, 7, 40), offer(5, 5, 40)}});
    EXPECT_THAT(pricesOf(market.getOffers().buyOffers), ElementsAre(30, 10));
    EXPECT_THAT(pricesOf(market.getOffers().sellOffers), ElementsAre(40, 40, 50));
    EXPECT_EQ(market.getOffers().sellOffers[0].id.terminationTimestamp, 5u) << "the one that ends first";

    market.setOffers(Berry, {{offer(1, 0, 10, Buy), offer(9, 0, 1, Buy)}, {offer(6, 3, 40), offer(7, 1, 20)}});
    EXPECT_THAT(pricesOf(market.getOffers().buyOffers), ElementsAre(30));
    EXPECT_THAT(pricesOf(market.getOffers().sellOffers), ElementsAre(20, 40, 40, 50));
    EXPECT_EQ(market.getOffers().sellOffers[2].amount, 3u);

    market.setOwnOffers({{}, {offer(8, 1, 70), offer(9, 1, 60)}});
    EXPECT_THAT(pricesOf(market.getOwnOffers().sellOffers), ElementsAre(70, 60)) << "as the server has them";
    market.setOffers(Berry, {{}, {offer(4, 5, 50)}});
    EXPECT_THAT(pricesOf(market.getOffers().sellOffers), ElementsAre(50)) << "another list was shown meanwhile";
}

TEST_F(MarketStorage, LimitsAnOfferByGoodsGoldAndFee)
{
    market.setObjectCounts({{Sword, 3000}, {Berry, 70000}});
    const struct {
        qint64 gold;
        EType type;
        EMarketOfferKind kind;
        quint32 price, expected;
    } cases[] = {
        {100'000, Sword, Sell, 10, 2000}, {100'000, Berry, Sell, 10, 64000}, {100'000, Berry, Sell, 20'000, 49'999},
        {19, Berry, Sell, 1, 0},          {20, Berry, Sell, 1, 1901},        {100'000, Unknown, Sell, 1, 0},
        {100'000, Berry, Sell, 0, 0},     {1000, Berry, Buy, 10, 98},        {1020, Berry, Buy, 10, 100},
        {1019, Berry, Buy, 10, 99},       {20, Berry, Buy, 10, 0},           {1LL << 32, Berry, Buy, 1, 64000},
        {-5, Berry, Buy, 1, 0},
    };
    for (const auto& c : cases) {
        player->setBankGoldBalance(c.gold);
        EXPECT_EQ(market.getMaximumOfferAmount(c.type, c.kind, c.price), c.expected)
            << c.gold << " gold, type " << c.type << ", price " << c.price;
    }
}

TEST_F(MarketStorage, TakesCoinsFromTheStoreAndNeverLessThanNone)
{
    QSignalSpy changed(&market, &TMarketStorage::objectCountsChanged);
    market.setObjectCounts({{Coin, 5}});
    EXPECT_EQ(market.getObjectCount(Coin), 0u);
    market.setCoinCount(250);
    market.setCoinCount(250);
    EXPECT_EQ(market.getObjectCount(Coin), 250u);
    EXPECT_EQ(changed.count(), 2);
    market.setCoinCount(-1);
    EXPECT_EQ(market.getObjectCount(Coin), 0u);
}

TEST(MarketStatistics, AddUpBeyondFourBillion)
{
    const TMarketStatistics statistics({{1000, 4'000'000'000, 5'000'000, 7}, {1000, 4'000'000'000, 9, 8}});
    EXPECT_EQ(statistics.averagePrice(), 4'000'000u);
    EXPECT_EQ(statistics.highestPrice, 5'000'000u);
    EXPECT_EQ(statistics.lowestPrice, 7u);
    EXPECT_EQ(TMarketStatistics().averagePrice(), 0u);
}
