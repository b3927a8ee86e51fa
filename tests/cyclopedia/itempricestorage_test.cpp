#include "appearances/appearancesfile.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/itempricestorage.h"
#include "game/premiumtimestorage.h"
#include "manualclock.h"
#include "velmoprotobuf/protocol/analyser.pb.h"
#include "velmoprotobuf/protocol/market.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::cyclopedia;
using namespace velmo::protobuf::protocol;

namespace {

struct ItemPrices : testing::Test {
    enum EType : quint16 { Sword = 1, Shell, Platinum, Unknown = 99 };

    static std::shared_ptr<velmo::appearances::TAppearancesManager> appearances()
    {
        TAppearancesFile file;
        auto* sword = file.addObject(Sword).mutable_flags();
        for (const auto& [name, pays, asks] : {std::tuple("Ada", 20, 90), {"Bo", 25, 80}, {"Quest", 500, 500}}) {
            auto* trade = sword->add_npcsaledata();
            trade->set_name(name);
            trade->set_buy_price(pays);
            trade->set_sale_price(asks);
        }
        sword->mutable_npcsaledata(2)->set_currency_quest_flag_display_name("favours");
        file.addObject(Shell).mutable_flags()->mutable_market()->set_trade_as_object_id(Shell);
        file.addObject(Platinum);
        file.message.mutable_special_meaning_appearance_ids()->set_platinum_coin_id(Platinum);
        return file.load();
    }

    std::shared_ptr<velmo::game::TPremiumTimeStorage> premium =
        std::make_shared<velmo::game::TPremiumTimeStorage>(std::make_shared<TManualClock>());
    TItemPriceStorage prices{appearances(), premium};
};

}

TEST_F(ItemPrices, ComeFromTheChosenSourceOrTheOther)
{
    prices.setMarketPrices({{Sword, 60}, {Shell, 7}});
    EXPECT_EQ(prices.getItemValue(Sword), 25u);
    EXPECT_EQ(prices.getWasteValue(Sword), 90u);
    EXPECT_EQ(prices.getItemValue(Shell), 7u);
    EXPECT_EQ(prices.getItemValue(Unknown), 0u);
    EXPECT_EQ(prices.getWasteValue(Platinum), 0u);

    prices.setPrimaryValueSource(Sword, TItemPriceStorage::EValueSource::Market);
    prices.setPrimaryValueSource(Platinum, TItemPriceStorage::EValueSource::Market);
    EXPECT_EQ(prices.getItemValue(Sword), 60u);
    EXPECT_EQ(prices.getItemValue(Platinum), 100u);

    prices.setCustomSalePrice(Sword, 1000);
    EXPECT_EQ(prices.getItemValue(Sword), 60u);
    premium->setPremiumTime(true, 0);
    EXPECT_EQ(prices.formatWithValueColor(Sword, "a sword"), "{#00f000|a sword}");
    EXPECT_EQ(prices.getWasteValue(Sword), 60u);
}

TEST_F(ItemPrices, FallIntoTiers)
{
    premium->setPremiumTime(true, 0);
    for (const auto& [value, tier] : {std::pair(0u, 0), {1u, 1}, {999u, 1}, {1000u, 2}, {999999u, 4}, {~0u, 5}}) {
        prices.setCustomSalePrice(Shell, value);
        EXPECT_EQ(prices.getValueTier(Shell), tier) << value;
    }
}

TEST_F(ItemPrices, AreAskedForOnceInEachSessionUntilTheyCome)
{
    QSignalSpy asked(&prices, &TItemPriceStorage::requestMarketStatistics);
    for (int session = 1; session <= 2; ++session) {
        prices.setMarketWorld("Emberlake");
        prices.getMarketPrice(Shell);
        prices.getMarketPrice(Sword);
        EXPECT_EQ(asked.count(), session);
    }
    prices.setMarketPrices({{Shell, 7}});
    prices.setMarketPrices({{Shell, 8}});
    prices.setMarketWorld("Elsewhere");
    EXPECT_FALSE(prices.hasMarketPrices());
    prices.setMarketWorld("Emberlake");
    EXPECT_EQ(prices.getMarketPrice(Shell), 7u);
    EXPECT_EQ(asked.count(), 2);
}

TEST_F(ItemPrices, ReachThePartyWhenTheMarketHasToldThem)
{
    TCyclopediaStorages storages;
    storages.appearancesManager = appearances();
    storages.itemPrices = std::make_shared<TItemPriceStorage>(storages.appearancesManager, premium);
    TCyclopediaProtocolMessageHandler handler(storages);
    QSignalSpy asked(&handler, &TCyclopediaProtocolMessageHandler::sendMarketStatistics);
    std::vector<quint32> told;
    QObject::connect(&handler, &TCyclopediaProtocolMessageHandler::sendPartyHuntAnalyser, [&](const auto& message) {
        for (const auto& price : message.prices())
            told.push_back(price.price());
    });
    handler.handleWorldEnteredMessage({});
    handler.handleWorldEnteredMessage({});
    EXPECT_EQ(asked.count(), 1);

    constexpr int OwnPrices = 1;
    handler.requestPartyHuntLootType(OwnPrices);
    GameserverMessageMarketStatistics statistics;
    statistics.add_prices()->set_object_type_id(Shell);
    statistics.mutable_prices(0)->set_average_price(7);
    handler.handleMarketStatisticsMessage(statistics);
    handler.handleMarketStatisticsMessage(statistics);
    EXPECT_EQ(told, (std::vector<quint32>{0, 7}));
}

TEST_F(ItemPrices, KeepOnlyWhatIsSoundInAFile)
{
    prices.fromJson({{"primaryLootValueSources",
                      QJsonObject{{"123", "npc"}, {"0", "market"}, {"abc", "market"}, {"456", "market"}}},
                     {"customSalePrices", QJsonObject{{"1", 40}, {"2", "many"}}}});
    EXPECT_EQ(prices.toJson(), (QJsonObject{{"primaryLootValueSources", QJsonObject{{"456", "market"}}},
                                            {"customSalePrices", QJsonObject{{"1", 40}}}}));
}
