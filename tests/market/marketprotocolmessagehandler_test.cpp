#include "appearances/appearancesmanager.h"
#include "game/playerdata.h"
#include "input/gameactions.h"
#include "market/marketprotocolmessagehandler.h"
#include "market/marketstorage.h"
#include "velmoprotobuf/protocol/market.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo;
using namespace velmo::market;
using namespace velmo::protobuf::protocol;

namespace {

struct MarketHandler : testing::Test {
    std::shared_ptr<TMarketStorage> storage = std::make_shared<TMarketStorage>(
        std::make_shared<appearances::TAppearancesManager>(), std::make_shared<game::TPlayerData>());
    std::shared_ptr<TMarketProtocolMessageHandler> handler = std::make_shared<TMarketProtocolMessageHandler>(storage);
};

}

TEST_F(MarketHandler, ChangesNothingForAnOfferThatEndedInAnUnknownWay)
{
    GameserverMessageMarketBrowse message;
    message.set_browse_type(TMarketStorage::OwnHistory);
    for (const int state : {1, 3}) {
        MarketOffer* offer = message.add_first_offer_list();
        offer->mutable_offer_id()->set_timestamp(quint32(state));
        offer->set_amount(1);
        offer->set_auction_status(state);
    }
    handler->handleMarketBrowseMessage(message);
    ASSERT_EQ(storage->getHistory().buyOffers.size(), 2u);
    EXPECT_EQ(storage->getHistory().buyOffers[1].state, EMarketOfferState::Accepted);
    EXPECT_TRUE(storage->getOffers().buyOffers.empty());

    message.mutable_first_offer_list(1)->set_auction_status(4);
    message.mutable_first_offer_list(0)->set_amount(0);
    EXPECT_THROW(handler->handleMarketBrowseMessage(message), std::runtime_error);
    EXPECT_EQ(storage->getHistory().buyOffers.size(), 2u);
}

TEST_F(MarketHandler, BrowsesWhatAGameActionNames)
{
    std::vector<quint32> browsed;
    QObject::connect(handler.get(), &TMarketProtocolMessageHandler::sendMarketBrowse,
                     [&](const auto& message) { browsed.push_back(message.type_id()); });
    TMarketGameActionHandler actions(handler);
    for (const quint16 type : {0, 100})
        actions.handleGameAction(
            input::makeGameAction<input::TGameActionMarketBrowse>(input::payload::TObjectType{type}));
    actions.handleGameAction(nullptr);
    EXPECT_EQ(browsed, std::vector<quint32>{100});
}

TEST_F(MarketHandler, ShowsOnlyTheMarketsOwnMessages)
{
    QSignalSpy shown(handler.get(), &TMarketProtocolMessageHandler::requestMarketMessageDialog);
    for (const int mode : {41, 42}) {
        GameserverMessageMessage message;
        message.set_mode(mode);
        message.set_text("mode " + std::to_string(mode));
        handler->handleMessageMessage(message);
    }
    ASSERT_EQ(shown.count(), 1);
    EXPECT_EQ(shown[0][0], "mode 42");
}
