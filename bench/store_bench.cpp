// modules: gamewindow_store qml qmltypes
// Needs a display: xvfb-run -a build/bin/store_bench

#include "config/clientoptions.h"
#include "documentscene.h"
#include "game/playerdata.h"
#include "gamewindow/store/storeandresourcebalancehelpercontroller.h"
#include "gamewindow/store/storedialogcontroller.h"
#include "shared/clientconstants.h"
#include "shared/web/downloadpool.h"
#include "shared/web/networkaccessmanagerwrapper.h"
#include "store/dynamicallyloadedimagemanager.h"
#include "store/storeprotocolmessagehandler.h"
#include "tournament/tournamentstorages.h"

#include <QNetworkAccessManager>

using namespace velmo;
using namespace velmo::store;

namespace {

/// The open store, with a category of 300 things.
class TStoreScene : public TDocumentScene {
public:
    TStoreScene()
    {
        engine.rootContext()->setContextProperty(velmo::shared::ContextProperty::StoreAndResourceBalance, &balances);
        session->storeStorage = storage;
        session->storeProtocolMessageHandler = std::make_shared<TStoreProtocolMessageHandler>(storage);
        session->playerData = std::make_shared<game::TPlayerData>();
        balances.connectToGameSession(session);
        dialog.setGameSession(session);
        storage->addCategory({.name = "Things"});
        storage->addCategory({.name = "Nothing"});
        showThings();
        dialog.showDialog();
    }

    void showThings()
    {
        std::vector<TStoreOffer> offers;
        for (int i = 0; i < 300; ++i)
            offers.push_back({.name = QString("Thing %1").arg(i),
                              .quantities = {{.offerId = TOfferID(i + 1), .price = 100}},
                              .visualisation = {.kind = TStoreVisualisation::EKind::Object,
                                                .appearanceType = quint16(TSceneAssets::FirstClutter + i % 100)}});
        storage->setOffers("Things", std::move(offers), 0, EStoreSortOrder::Name);
    }

    void showNothing() { storage->setOffers("Nothing", {}, 0, EStoreSortOrder::Name); }

    gamewindow::TStoreAndResourceBalanceHelperController balances{nullptr};
    std::shared_ptr<TStoreStorage> storage = std::make_shared<TStoreStorage>();
    gamewindow::TStoreDialogController dialog{
        std::make_shared<TDynamicallyLoadedImageManager>(std::make_shared<shared::TDownloadPool>(
            1, std::make_shared<shared::QNetworkAccessManagerWrapper>(std::make_shared<QNetworkAccessManager>()))),
        std::make_shared<config::TClientOptions>(), &engine, window.contentItem()};
};

void aCategoryOf300OffersOpens(benchmark::State& state)
{
    TStoreScene scene;
    measureFrames(
        state, scene.window, [&] { scene.showThings(); }, [&] { scene.showNothing(); });
}

}

BENCHMARK(aCategoryOf300OffersOpens)->UseManualTime()->Iterations(60)->Unit(benchmark::kMillisecond);

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
