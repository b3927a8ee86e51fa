// modules: gamewindow_market gamewindow_store qml qmltypes
// Needs a display: xvfb-run -a build/bin/market_bench

#include "config/clientoptions.h"
#include "documentscene.h"
#include "game/playerdata.h"
#include "gamewindow/market/marketcontroller.h"
#include "gamewindow/store/storeandresourcebalancehelpercontroller.h"
#include "market/marketprotocolmessagehandler.h"
#include "market/marketstorage.h"
#include "shared/clientconstants.h"

using namespace velmo;
using namespace velmo::market;

namespace {

constexpr quint16 TradedThings = 5000, FirstThing = 1000;

/// Things of twenty categories, each with a picture.
struct TManyThings : appearances::TAppearancesManager {
    std::vector<appearances::TAppearanceType> marketAppearanceTypes() const override
    {
        static const char* const Kinds[] = {"sword", "helmet", "potion", "ring", "amulet", "arrow", "coat", "wand"};
        std::vector<appearances::TAppearanceType> types(TradedThings);
        for (quint16 i = 0; i < TradedThings; ++i) {
            types[i].id = FirstThing + i;
            types[i].name = QString("%1 of the %2. king").arg(Kinds[i % std::size(Kinds)]).arg(i);
            appearances::TAppearanceMarketProperties properties;
            properties.category = appearances::EObjectCategory(1 + i % 20);
            properties.showAsObjectId = quint16(TSceneAssets::FirstClutter + i % 200);
            types[i].setMarketProperties(
                std::make_shared<appearances::TAppearanceMarketProperties>(std::move(properties)));
        }
        return types;
    }
};

class TMarketScene : public TDocumentScene {
public:
    TMarketScene()
    {
        engine.rootContext()->setContextProperty(velmo::shared::ContextProperty::StoreAndResourceBalance, &balances);
        session->appearancesManager = std::make_shared<TManyThings>();
        session->playerData = std::make_shared<game::TPlayerData>();
        session->marketStorage = storage =
            std::make_shared<TMarketStorage>(session->appearancesManager, session->playerData);
        session->marketProtocolMessageHandler = std::make_shared<TMarketProtocolMessageHandler>(storage);
        balances.connectToGameSession(session);
        market.setGameSession(session);
        market.showDialog();
        filter("sword");
    }

    void filter(const QString& name) { market.onMarketFilterSelected(name, false, false, false, false, false); }

    gamewindow::TStoreAndResourceBalanceHelperController balances{nullptr};
    std::shared_ptr<TMarketStorage> storage;
    TMarketController market{&engine, window.contentItem(), std::make_shared<config::TClientOptions>()};
};

void aLetterFilters5000Things(benchmark::State& state)
{
    TMarketScene scene;
    const QString text = "sword of the 17";
    int letters = 0;
    measureFrames(state, scene.window, [&] {
        letters = letters % int(text.size()) + 1;
        scene.filter(text.left(letters));
    });
}

void aThousandOffersOfOneThingShow(benchmark::State& state)
{
    TMarketScene scene;
    TMarketOfferList offers;
    for (int i = 0; i < 500; ++i) {
        const TMarketOffer offer{.id = {1'800'000'000u + quint32(i), i},
                                 .objectTypeId = FirstThing,
                                 .amount = quint32(1 + i % 90),
                                 .piecePrice = quint32(1000 + i * 7 % 500),
                                 .characterName = QString("Bidder %1").arg(i)};
        offers.buyOffers.push_back(offer);
        offers.sellOffers.push_back(offer);
        offers.sellOffers.back().kind = EMarketOfferKind::Sell;
    }
    measureFrames(
        state, scene.window, [&] { scene.storage->setOffers(FirstThing, offers); },
        [&] {
            scene.storage->reset();
            scene.market.onMarketCategoryItemSelected(FirstThing);
        });
}

}

BENCHMARK(aLetterFilters5000Things)->UseManualTime()->Iterations(300)->Unit(benchmark::kMillisecond);
BENCHMARK(aThousandOffersOfOneThingShow)->UseManualTime()->Iterations(60)->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
