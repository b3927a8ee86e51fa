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
    handler.requestStoreOffers(TStoreOpenParameters::atCategory("Potions", {}));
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
    receiveOffers("Potions");

    handler.requestStoreOffers(TStoreOpenParameters::atSearch("health"));
    receiveOffers("Search");
    EXPECT_FALSE(handler.isSearchRefreshedAfterPurchase());
    receiveSuccess();
    EXPECT_EQ(sent.takeLast(), "5 health again");
    receiveOffers("Search");
    EXPECT_TRUE(handler.isSearchRefreshedAfterPurchase());

    sent.clear();
    receiveOffers("Home");
    receiveSuccess();
    EXPECT_TRUE(sent.isEmpty());
}

TEST_F(StoreProtocolMessageHandler, LeavesThePlayerWhereHeHasGoneDuringAPurchase)
{
    handler.setRefreshAfterPurchaseEnabled(true);
    receiveCategory("Potions");
    receiveOffers("Potions");
    handler.requestStoreOffers(TStoreOpenParameters::atCategory("Runes", {}));
    sent.clear();
    receiveSuccess();
    EXPECT_TRUE(sent.isEmpty());
}

TEST_F(StoreProtocolMessageHandler, LetsOnlyTheAnswerToHisLastActLeadThePlayerAway)
{
    handler.setRefreshAfterPurchaseEnabled(true);
    receiveCategory("Potions");
    receiveCategory("Runes");
    receiveOffers("Potions");

    handler.requestStoreOffers(TStoreOpenParameters::atCategory("Runes", {}));
    EXPECT_EQ(handler.awaitedPage(), "Runes");
    handler.stayOnPage();
    EXPECT_EQ(handler.awaitedPage(), "");
    receiveOffers("Runes");
    EXPECT_EQ(storage->getCurrentCategory()->name, "Potions") << "he has chosen a potion since";

    handler.requestStoreOffers(TStoreOpenParameters::atSearch("sword"));
    handler.requestStoreOffers(TStoreOpenParameters::atCategory("Runes", {}));
    receiveOffers("Search");
    EXPECT_EQ(storage->getCurrentCategory()->name, "Potions");
    receiveOffers("Runes");
    EXPECT_EQ(storage->getCurrentCategory()->name, "Runes");

    handler.requestStoreOffers(TStoreOpenParameters::atSearch("sword"));
    handler.requestStoreOffers(TStoreOpenParameters::atSearch("axe"));
    receiveOffers("Search");
    EXPECT_EQ(storage->getSearchText(), "") << "swords";
    receiveOffers("Search");
    EXPECT_EQ(storage->getSearchText(), "axe");

    receiveOffers("Potions");
    EXPECT_EQ(storage->getCurrentCategory()->name, "Potions") << "the server's own will";
}

TEST_F(StoreProtocolMessageHandler, KeepsTheFilterAndTheOrderOfAPageThatComesAgain)
{
    handler.setRefreshAfterPurchaseEnabled(true);
    receiveCategory("Potions");
    receiveOffers("Potions");
    receiveSuccess();
    storage->setActiveFilterTag("healing");
    storage->setSortOrder(EStoreSortOrder::Name);

    GameserverMessageStoreOffers refreshed;
    refreshed.set_category_name("Potions");
    refreshed.add_filter_tags("healing");
    refreshed.set_category_state(int(EStoreSortOrder::Newness));
    handler.handleStoreOffersMessage(refreshed);
    EXPECT_EQ(storage->getActiveFilterTag(), "healing");
    EXPECT_EQ(storage->getSortOrder(), EStoreSortOrder::Name);
}

TEST_F(StoreProtocolMessageHandler, KeepsTheFilterOfAPurchaseFromTheNextPage)
{
    handler.setRefreshAfterPurchaseEnabled(true);
    receiveCategory("Potions");
    receiveOffers("Potions");
    storage->setFilterTags({"healing"});
    storage->setActiveFilterTag("healing");
    handler.requestStoreOffers(TStoreOpenParameters::atCategory("Potions", {}));
    storage->setKeepActiveFilterTag(true);
    receiveSuccess();

    GameserverMessageStoreOffers nextPage;
    nextPage.set_category_name("Potions");
    nextPage.add_filter_tags("healing");
    handler.handleStoreOffersMessage(nextPage);
    EXPECT_EQ(storage->getActiveFilterTag(), "");
}

TEST_F(StoreProtocolMessageHandler, AsksNothingOfWhoHasLeftTheStore)
{
    int asked = 0;
    QObject::connect(&handler, &T::requestHirelingInputDialog, [&] { ++asked; });
    GameserverMessageRequestPurchaseData question;
    question.set_service_type(10);
    handler.buyStoreOffer(7);
    handler.handleRequestPurchaseDataMessage(question);
    EXPECT_EQ(asked, 1);

    handler.buyStoreOffer(7);
    handler.sendStoreClosedEvent(3);
    handler.handleRequestPurchaseDataMessage(question);
    EXPECT_EQ(asked, 1);

    handler.buyStoreOffer(7);
    handler.sendStoreClosedEvent(3);
    handler.buyStoreOffer(7);
    handler.handleRequestPurchaseDataMessage(question);
    EXPECT_EQ(asked, 2) << "the first answer has never come";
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
