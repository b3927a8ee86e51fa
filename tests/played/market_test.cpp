#include "gamewindow/dialogwindow.h"
#include "gamewindow/market/marketcontroller.h"
#include "market/marketprotocolmessagehandler.h"
#include "market/marketstorage.h"
#include "played/playedgame.h"

using namespace velmo::market;

class MarketWindow : public DialogWindow {
protected:
    MarketWindow()
    {
        game.enterWorld();
        market.setGameSession(game.session);
        emit game.session->getMarketProtocolMessageHandler()->requestOpenMarketDialog();
    }

    /// Whether the only offer has a warning.
    bool isWarned() const
    {
        const auto offers = visibleContent()->property("sellOffersModel").value<QList<QObject*>>();
        return offers.at(0)->property("isDubious").toBool();
    }

    TPlayedGame game{options};
    TMarketController market{view.engine(), window.root(), options};
};

TEST_F(MarketWindow, WarnsOfPricesByTheSalesOfTheSameThing)
{
    constexpr quint16 Apple = 101, Sword = 102;
    const auto sales = [](quint16 type, quint32 price) {
        TMarketItemDetails details;
        details.objectTypeId = type;
        details.sellStatistics = TMarketStatistics(std::vector<TMarketDayStatistics>(5, {2, 2 * price, price, price}));
        return details;
    };
    const auto storage = game.session->getMarketStorage();
    market.onMarketCategoryItemSelected(Apple);
    storage->setItemDetails(sales(Apple, 10));

    market.onMarketCategoryItemSelected(Sword);
    const TMarketOffer offer{.kind = EMarketOfferKind::Sell, .objectTypeId = Sword, .amount = 1, .piecePrice = 1000};
    storage->setOffers(Sword, {{}, {offer}});
    EXPECT_FALSE(isWarned()) << "a sword may cost more than an apple";
    storage->setItemDetails(sales(Sword, 500));
    EXPECT_TRUE(isWarned()) << "though the offers came first";
}
