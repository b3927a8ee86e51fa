#include "gamewindow/dialogwindow.h"
#include "gamewindow/store/storepurchaseflow.h"
#include "store/storedescriptionmanager.h"
#include "store/storeprotocolmessagehandler.h"
#include "store/storestorage.h"
#include "testsession.h"
#include "velmoprotobuf/protocol/store.pb.h"

using namespace velmo;
using namespace velmo::protobuf::protocol;
using config::EClientOption;
using gamewindow::TStorePurchaseFlow;
using store::TOfferID;
using store::TStoreProtocolMessageHandler;

namespace {

constexpr TOfferID Potion = 7;
constexpr TOfferID NewName = 8;

/// A store with a potion and a new name for the character.
class StorePurchaseFlow : public DialogWindow {
protected:
    StorePurchaseFlow()
    {
        session->storeStorage = std::make_shared<store::TStoreStorage>();
        session->storeProtocolMessageHandler = std::make_shared<TStoreProtocolMessageHandler>(session->storeStorage);
        QObject::connect(session->storeProtocolMessageHandler.get(), &TStoreProtocolMessageHandler::sendBuyStoreOffer,
                         [this](const auto& message) { bought.push_back(message.offer_id()); });
        flow.setGameSession(session);

        session->storeStorage->addCategory({.name = "Things"});
        receiveOffers(35);
    }

    void receiveOffers(quint32 price)
    {
        GameserverMessageStoreOffers offers;
        offers.set_category_name("Things");
        for (const TOfferID id : {Potion, NewName}) {
            StoreOffer* offer = offers.add_offers();
            offer->set_name("Offer");
            offer->set_flag_8(id == NewName);
            StoreOfferQuantityConfiguration* const quantity = offer->add_quantities();
            quantity->set_offer_id(id);
            quantity->set_price(price);
        }
        handler().handleStoreOffersMessage(offers);
    }

    TStoreProtocolMessageHandler& handler() { return *session->storeProtocolMessageHandler; }
    void askBeforeBuying(bool ask) { options->setBoolOption(EClientOption::StoreAskBeforeBuyingProducts, ask); }
    void fail() { emit handler().requestPurchaseErrorNotification("Sold out."); }

    const std::shared_ptr<TTestSession> session = std::make_shared<TTestSession>();
    TStorePurchaseFlow flow{nullptr, std::make_shared<store::TStoreDescriptionManager>(), options, view.engine(),
                            window.root()};
    std::vector<TOfferID> bought;
};

}

TEST_F(StorePurchaseFlow, BuysOnceHoweverOftenThePlayerClicks)
{
    askBeforeBuying(false);
    for (int i = 0; i < 3; ++i)
        flow.buyOffer(Potion);
    EXPECT_EQ(bought, std::vector{Potion});

    fail();
    flow.buyOffer(Potion);
    EXPECT_EQ(bought, (std::vector{Potion, Potion}));
}

TEST_F(StorePurchaseFlow, NewsOfOtherThingsAreNoAnswerAndStayUntilTheyAreRead)
{
    askBeforeBuying(false);
    flow.buyOffer(Potion);
    emit handler().requestInformationNotification("The store closes at midnight.");
    flow.buyOffer(Potion);
    EXPECT_EQ(bought, std::vector{Potion});

    QTest::keyClick(&view, Qt::Key_Return);
    emit handler().requestInformationNotification("The store closes at midnight.");
    flow.endWaiting();
    ASSERT_NE(visibleContent(), nullptr);
    EXPECT_EQ(visibleContent()->property("message"), "The store closes at midnight.");
}

TEST_F(StorePurchaseFlow, CanBuyAgainAfterAConnectionThatTookTheAnswerAlong)
{
    askBeforeBuying(false);
    flow.buyOffer(Potion);
    flow.setGameSession(nullptr);
    flow.buyOffer(Potion);
    flow.setGameSession(session);
    flow.buyOffer(Potion);
    EXPECT_EQ(bought.size(), 2u);
}

TEST_F(StorePurchaseFlow, SendsNothingUnlessThePlayerConfirms)
{
    askBeforeBuying(true);
    flow.buyOffer(Potion);
    EXPECT_TRUE(bought.empty());
    QTest::keyClick(&view, Qt::Key_Escape);
    EXPECT_TRUE(bought.empty());
}

TEST_F(StorePurchaseFlow, AsksAboutThePriceThatIsPaid)
{
    askBeforeBuying(true);
    flow.buyOffer(Potion);
    const auto asks = [this] { return visibleContent() && visibleContent()->findChild<QObject*>("buy"); };
    receiveOffers(35);
    EXPECT_TRUE(asks()) << "the same price";
    receiveOffers(140);
    EXPECT_FALSE(asks());
    EXPECT_EQ(visibleContent()->property("message"), qtTrId("store_offer_changed"));
}

TEST_F(StorePurchaseFlow, AnnouncesAnOfferThatNeedsANameAndBuysItAfterTheConfirmation)
{
    askBeforeBuying(false);
    flow.buyOffer(NewName);
    EXPECT_EQ(bought, std::vector{NewName});
    emit handler().requestCharacterNameChangeInputDialog(NewName);
    EXPECT_EQ(bought.size(), 1u);
}
