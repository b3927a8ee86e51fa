#include "gamewindow/store/qmltransactionhistory.h"
#include "store/storeprotocolmessagehandler.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::protobuf::protocol;
using namespace velmo::store;

namespace {

using T = TStoreProtocolMessageHandler;

class StoreProtocolMessageHandler : public testing::Test {
protected:
    StoreProtocolMessageHandler()
    {
        QObject::connect(&handler, &T::sendRequestStoreCategories, [this] { sent += "categories"; });
        QObject::connect(&handler, &T::sendRequestStoreOffers, [this](const auto& message) {
            const StoreOpenParameters& place = message.parameters();
            sent += QString("%1 %2%3").arg(
                QString::number(place.action()),
                QString::fromStdString(place.category_and_filter().category() + place.action_text()),
                place.second_option() == 1 ? " again" : "");
        });
    }

    void receiveCategory(const char* name)
    {
        GameserverMessageStoreCategories message;
        message.add_categories()->set_name(name);
        handler.handleStoreCategoriesMessage(message);
    }

    void receiveOffers(const char* category, const char* filter = "")
    {
        GameserverMessageStoreOffers message;
        message.set_category_name(category);
        message.set_selected_filter(filter);
        StoreOffer* offer = message.add_offers();
        offer->set_name("Health Potion");
        offer->add_quantities()->set_offer_id(7);
        handler.handleStoreOffersMessage(message);
    }

    void receiveSuccess()
    {
        GameserverMessageStoreSuccess message;
        message.set_message_type(0);
        handler.handleStoreSuccessMessage(message);
    }

    const std::shared_ptr<TStoreStorage> storage = std::make_shared<TStoreStorage>();
    TStoreProtocolMessageHandler handler{storage};
    QStringList sent;
};

}

TEST_F(StoreProtocolMessageHandler, AsksForCategoriesUntilItHasSome)
{
    handler.requestStoreOffers({});
    handler.handleStoreCategoriesMessage({});
    handler.requestStoreOffers({});
    receiveCategory("Potions");
    handler.requestStoreOffers(TStoreOpenParameters::atCategory("Potions"));
    EXPECT_EQ(sent, QStringList({"categories", "0 ", "categories", "0 ", "2 Potions"}));
}

TEST_F(StoreProtocolMessageHandler, RefreshesAfterAPurchaseWhatTheOpenStoreShows)
{
    receiveCategory("Potions");
    receiveOffers("Potions");
    receiveSuccess();
    EXPECT_TRUE(sent.isEmpty());

    handler.setRefreshAfterPurchaseEnabled(true);
    receiveSuccess();
    EXPECT_EQ(sent.takeLast(), "2 Potions again");

    handler.requestStoreOffers(TStoreOpenParameters::atSearch("health"));
    EXPECT_FALSE(handler.isSearchRefreshedAfterPurchase());
    receiveOffers("Search");
    receiveSuccess();
    EXPECT_EQ(sent.takeLast(), "5 health again");
    EXPECT_TRUE(handler.isSearchRefreshedAfterPurchase());

    sent.clear();
    receiveOffers("Home");
    receiveSuccess();
    EXPECT_TRUE(sent.isEmpty());
}

TEST_F(StoreProtocolMessageHandler, SetsTheServersFilterAfterTheOffers)
{
    receiveCategory("Potions");
    QStringList order;
    QObject::connect(storage.get(), &TStoreStorage::offersChanged, [&] { order += "offers"; });
    QObject::connect(&handler, &T::requestOpenStoreDialog, [&] { order += "dialog"; });
    QObject::connect(storage.get(), &TStoreStorage::activeFilterTagChanged, [&] { order += "filter"; });
    receiveOffers("Potions", "healing");
    EXPECT_EQ(order, QStringList({"offers", "dialog", "filter"}));
}

TEST_F(StoreProtocolMessageHandler, KeepsTheOldOffersWhenOneHasAnUnknownNumber)
{
    receiveCategory("Potions");
    receiveOffers("Potions");
    GameserverMessageStoreOffers message;
    message.set_category_name("Potions");
    message.add_offers()->add_quantities()->set_currency_type(9);
    EXPECT_THROW(handler.handleStoreOffersMessage(message), std::runtime_error);
    EXPECT_TRUE(storage->findOfferContaining(7));
}

TEST_F(StoreProtocolMessageHandler, CountsNoCoinsWhileTheBalanceIsInvalid)
{
    GameserverMessageCreditBalance message;
    message.set_with_balance(true);
    message.mutable_balance()->set_total_balance(300);
    message.mutable_balance()->set_confirmed_balance(200);
    handler.handleCreditBalanceMessage(message);
    EXPECT_EQ(storage->getBalance().totalBalance, 300);
    EXPECT_EQ(storage->getBalance().confirmedBalance, 200);

    message.set_with_balance(false);
    handler.handleCreditBalanceMessage(message);
    EXPECT_EQ(storage->getBalance().totalBalance, 0);
    EXPECT_FALSE(storage->getBalance().isValid);
}

TEST_F(StoreProtocolMessageHandler, EndsTheCoinsHistoryWithItsLastPage)
{
    const std::tuple<quint32, quint32, bool> cases[] = {
        {0, 0, false}, {0, 2, true}, {1, 2, false}, {0, 0x80000000, true}, {0xFFFFFFFF, 0xFFFFFFFF, false}};
    for (const auto& [page, count, hasNext] : cases) {
        GameserverMessageTransactionHistory message;
        message.set_current_page(page);
        message.set_page_count(count);
        handler.handleTransactionHistoryMessage(message);
        EXPECT_EQ(TQmlStoreTransactionHistoryPage(storage->getTransactionHistory()).canLoadNextPage(), hasNext)
            << page << " of " << count;
    }
}
