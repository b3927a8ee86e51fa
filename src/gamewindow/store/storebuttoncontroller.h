#pragma once

#include "gamewindow/barbuttoncontroller.h"
#include "shared/qtconnectionmanager.h"
#include "shared/time/highlighttimer.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

/// The button that opens the store. The server can let it glow for ten minutes and tell where it leads meanwhile.
class TStoreButtonController : public TBarButtonController {
    Q_OBJECT
    Q_PROPERTY(bool newFlag READ hasNewOffers NOTIFY changed)
    Q_PROPERTY(bool saleFlag READ hasSale NOTIFY changed)

public:
    TStoreButtonController();

    bool isHighlighted() const override { return highlightTimer.isHighlighted(); }
    void click() override { onOpenStoreButtonClicked(); }
    void connectToGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    bool hasNewOffers() const { return newFlag; }
    bool hasSale() const { return saleFlag; }

public slots:
    void onOpenStoreButtonClicked();
    /// The home page ends the glow, unless it is there for new offers or a sale.
    void onStoreDeeplinkChanged(const velmo::store::TStoreOpenParameters& StoreDeeplink);
    void onStoreButtonIndicatorsChanged(bool SaleFlag, bool NewFlag);
    void onRequestOpenStoreDialog() { onHighlightStoreButtonEnds(true); }

private:
    void onHighlightStoreButtonEnds(bool Protected);
    void setFlag(bool& flag, bool value);

    shared::TQtConnectionManager connections;
    shared::THighlightTimer highlightTimer;
    store::TStoreOpenParameters storeDeeplink;
    bool newFlag = false;
    bool saleFlag = false;
};

}
