#pragma once

#include "gamewindow/market/displaymarketoffer.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/objectlists/appearancetypelistmodelsortfilterproxy.h"
#include "gamewindow/qmlrows.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"

namespace velmo::market {

class TMarketProtocolMessageHandler;
class TMarketStorage;

/// The window of the market: it finds an object type by its category or name, shows its offers, details and prices, and
/// sends what the player accepts, creates and cancels. It opens when the server lets the player in. The offers and
/// texts are properties of the document's root.
class TMarketController : public gamewindow::TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QString selectedCategoryName READ getSelectedCategoryName NOTIFY selectedCategoryChanged)
    /// For categories that the store sells, too.
    Q_PROPERTY(bool showStoreDeeplink READ getShowStoreDeeplink NOTIFY selectedCategoryChanged)
    Q_PROPERTY(bool showLockerOnly READ getShowLockerOnly NOTIFY showLockerOnlyChanged)
    Q_PROPERTY(QList<QObject*> categories READ getCategories CONSTANT)
    Q_PROPERTY(QObject* appearanceTypeListModel READ getAppearanceTypeListModel CONSTANT)

public:
    /// Of one player at a time.
    static constexpr TActiveOfferCount MostOffers = 100;

    TMarketController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                      std::shared_ptr<config::TClientOptions> clientOptions);
    ~TMarketController() override;

    void close() override;
    void ensureItemCreated() override;

    QString getSelectedCategoryName() const;
    bool getShowStoreDeeplink() const;
    bool getShowLockerOnly() const { return itemList.showLockerOnly(); }
    QList<QObject*> getCategories() const;
    QObject* getAppearanceTypeListModel() { return &itemList; }

public slots:
    // Choosing an object type
    void onMarketCategorySelected(int CategoryIdentifier, bool FilterByLevel, bool FilterByVocation,
                                  bool OnlyOneHandWeapons, bool OnlyTwoHandWeapons, bool ShowLockerOnly);
    void onMarketFilterSelected(const QString& NameFilter, bool FilterByLevel, bool FilterByVocation,
                                bool OnlyOneHandWeapons, bool OnlyTwoHandWeapons, bool ShowLockerOnly);
    void onMarketCategoryItemSelected(int AppearanceTypeID);

    // Offers. "buy" and "sell" are the types; with any other nothing can be offered.
    void onMarketOfferCancel(int OfferTimestamp, int OfferIdentifier);
    void onMarketOfferAccept(int OfferTimestamp, int OfferIdentifier, int Amount);
    void onMarketOfferMaximumAmountRequest(const QString& OfferTypeString, int PiecePrice);
    void onMarketOfferCreate(const QString& OfferTypeString, int Amount, int PiecePrice, bool CreateAnonymousOffer);
    void onMarketHistoryOpened();
    void onMarketOwnOffersOpened();
    void onMarketRefreshOffers();

    void onCloseButtonPressed();
    void onGetCoinsButtonClicked();
    void onStoreDeeplinkClicked();

    // What stands in the way of an offer.
    /// Why not a single piece can be offered, or packet of coins.
    QString getOfferObstacle(const QString& OfferTypeString, int PiecePrice) const;
    /// Why nothing of the type can be sold.
    QString getMissingGoodsText(int AppearanceTypeID) const;
    // Alternative texts.
    QString getPriceOrProfitMultistring(int Amount, int PiecePrice) const;
    QString getMarketFeeMultistring(int Amount, int PiecePrice) const;
    QString getTotalPriceOrProfitMultistring(const QString& OfferTypeString, int Amount, int PiecePrice) const;

    void showDialog();
    void showMarketMessage(const QString& Message);

signals:
    void selectedCategoryChanged();
    void showLockerOnlyChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    using TRows = gamewindow::TQmlRows<TDisplayMarketOffer>;

    void onGameSessionChanged() override;
    void onMarketItemDetailsChanged(const TMarketItemDetails& details);
    void onMarketOffersChanged(const TMarketOfferList& offers);
    void onMarketHistoryChanged(const TMarketOfferList& offers);
    void onMarketOwnOffersChanged(const TMarketOfferList& offers);
    void onActiveOfferCountChanged(TActiveOfferCount count);
    void onMarketOptionsChagend();
    void onShowLockerOnlyChanged();

    void selectCategory(int category);
    void browseSelectedType();
    /// Coins are traded in packets, all others piece by piece.
    int packetSizeOf(quint16 typeId) const;
    void clearShownItem();
    /// What the player can accept and create, after his goods or his gold have changed.
    void updateLimits();
    void showOnlyType(quint16 typeId);
    void setDocumentProperty(const char* name, const QVariant& value);
    void showOffers(const char* property, TRows& shown, const std::vector<TMarketOffer>& offers);
    /// With the player's goods or gold.
    int maximumAcceptAmountOf(const TMarketOffer& offer) const;
    QString nameOfType(quint16 typeId) const;

    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<TMarketStorage> storage;
    std::shared_ptr<TMarketProtocolMessageHandler> handler;
    gamewindow::TAppearanceTypeListModelSortFilterProxy itemList;
    gamewindow::TSelfClosingMessageDialog messageBox;

    int selectedCategory = gamewindow::TAppearanceTypeListModelSortFilterProxy::NoCategory;
    /// 0 for none.
    quint16 selectedTypeId = 0;
    /// The player has looked for something since the market opened.
    bool hasSearched = false;
    /// What the form for a new offer has last asked about.
    QString formOfferType;
    int formPiecePrice = 0;
    TRows buyOffers, sellOffers;
    TRows historicBuyOffers, historicSellOffers;
    TRows ownBuyOffers, ownSellOffers;
};

}
