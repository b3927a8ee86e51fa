#include "game/playerdata.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/store/storeandresourcebalancehelpercontroller.h"
#include "gamewindow/store/storedialogcontroller.h"
#include "store/storedescriptionmanager.h"
#include "store/storeprotocolmessagehandler.h"
#include "store/storestorage.h"
#include "testsession.h"
#include "velmoprotobuf/protocol/store.pb.h"

#include <QQmlContext>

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
class OpenStore : public DialogWindow {
protected:
    OpenStore()
    {
        session->playerData = std::make_shared<game::TPlayerData>();
        session->storeStorage = std::make_shared<store::TStoreStorage>();
        session->storeProtocolMessageHandler = std::make_shared<TStoreProtocolMessageHandler>(session->storeStorage);
        QObject::connect(&handler(), &TStoreProtocolMessageHandler::sendBuyStoreOffer,
                         [this](const auto& message) { bought.push_back(message.offer_id()); });
        session->storeStorage->addCategory({.name = "Things"});
    }

    void receiveOffers(quint32 price = 35, const char* filter = "")
    {
        GameserverMessageStoreOffers offers;
        offers.set_category_name("Things");
        offers.add_filter_tags("magic");
        offers.set_selected_filter(filter);
        for (const TOfferID id : {Potion, NewName}) {
            StoreOffer* offer = offers.add_offers();
            offer->set_name("Offer " + std::to_string(id));
            offer->set_description("magic");
            offer->set_flag_8(id == NewName);
            StoreOfferQuantityConfiguration* const quantity = offer->add_quantities();
            quantity->set_offer_id(id);
            quantity->set_price(price);
            quantity->set_can_be_bought(true);
        }
        handler().handleStoreOffersMessage(offers);
    }

    TStoreProtocolMessageHandler& handler() { return *session->storeProtocolMessageHandler; }
    void askBeforeBuying(bool ask) { options->setBoolOption(EClientOption::StoreAskBeforeBuyingProducts, ask); }
    void fail() { emit handler().requestPurchaseErrorNotification("Sold out."); }

    const std::shared_ptr<TTestSession> session = std::make_shared<TTestSession>();
    std::vector<TOfferID> bought;
};

class StorePurchaseFlow : public OpenStore {
protected:
    StorePurchaseFlow()
    {
        flow.setGameSession(session);
        receiveOffers();
    }

    TStorePurchaseFlow flow{nullptr, std::make_shared<store::TStoreDescriptionManager>(), options, view.engine(),
                            window.root()};
};

class StoreDialog : public OpenStore {
protected:
    StoreDialog()
    {
        view.engine()->rootContext()->setContextProperty("storeAndResourceBalanceHelper", &balances);
        dialog.setGameSession(session);
        askBeforeBuying(false);
        receiveOffers();
    }

    gamewindow::TStoreAndResourceBalanceHelperController balances{nullptr};
    gamewindow::TStoreDialogController dialog{nullptr, options, view.engine(), window.root()};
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

TEST_F(StorePurchaseFlow, PaysThePriceThatWasReadOrNothing)
{
    askBeforeBuying(true);
    const auto buyAfter = [this](quint32 newPrice) {
        flow.buyOffer(Potion);
        receiveOffers(newPrice);
        QMetaObject::invokeMethod(visibleContent()->findChild<QObject*>("buy"), "clicked");
    };
    buyAfter(140);
    EXPECT_TRUE(bought.empty());
    buyAfter(140);
    EXPECT_EQ(bought, std::vector{Potion});
}

TEST_F(StorePurchaseFlow, GivesCoinsOnceAndSaysNothingUntilTheyHaveCome)
{
    int gifts = 0;
    QObject::connect(&handler(), &TStoreProtocolMessageHandler::sendTransferCurrency, [&] { ++gifts; });
    session->storeStorage->setBalance({.confirmedBalance = 100, .isValid = true});
    flow.giveCoinsAway();
    window.find("recipient")->setProperty("text", "Tilda");
    QObject* const gift = window.find("gift");
    QMetaObject::invokeMethod(gift, "clicked");
    QMetaObject::invokeMethod(gift, "clicked");
    EXPECT_EQ(gifts, 1);
    EXPECT_EQ(visibleContent(), nullptr);
}

TEST_F(StorePurchaseFlow, AnnouncesAnOfferThatNeedsANameAndBuysItAfterTheConfirmation)
{
    askBeforeBuying(false);
    flow.buyOffer(NewName);
    EXPECT_EQ(bought, std::vector{NewName});
    emit handler().requestCharacterNameChangeInputDialog(NewName);
    EXPECT_EQ(bought.size(), 1u);
}

TEST_F(StoreDialog, StaysWithTheChosenOfferAfterAPurchase)
{
    for (const bool succeeds : {true, false}) {
        for (const bool choosesLate : {true, false}) {
            dialog.setSelectedFilterTagIndex(1);
            dialog.buyOffer(Potion);
            dialog.setSelectedOfferIndex(choosesLate ? 0 : 1);
            if (succeeds)
                emit handler().requestPurchaseSuccessNotification("Yours.");
            else
                fail();
            if (choosesLate)
                dialog.setSelectedOfferIndex(1);
            receiveOffers();
            EXPECT_EQ(dialog.getSelectedOfferIndex(), 1) << "the next \"Buy\" would pay for another";
            EXPECT_EQ(dialog.getSelectedFilterTagIndex(), succeeds ? 1 : 0);

            receiveOffers();
            EXPECT_EQ(dialog.getSelectedOfferIndex(), 0) << "nothing was bought";
        }
    }
}

TEST_F(StoreDialog, BeginsWithTheFirstOfferWhenAFilterIsChosenAlsoTheSameOne)
{
    for (const int filter : {0, 1, 1, 0}) {
        dialog.setSelectedOfferIndex(1);
        dialog.setSelectedFilterTagIndex(filter);
        EXPECT_EQ(dialog.getSelectedOfferIndex(), 0) << filter;
    }
}

TEST_F(StoreDialog, StaysWithARefusedOfferAlsoWhenAFilterComesWithTheList)
{
    receiveOffers(35, "magic");
    dialog.setSelectedOfferIndex(1);
    dialog.buyOffer(NewName);
    fail();
    receiveOffers(35, "magic");
    EXPECT_EQ(dialog.getSelectedFilterTagIndex(), 1);
    EXPECT_EQ(dialog.getSelectedOfferIndex(), 1);
}
