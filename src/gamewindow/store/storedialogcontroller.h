#pragma once

#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/qmlrows.h"
#include "gamewindow/sessiondialog.h"
#include "gamewindow/store/coinhistory.h"
#include "gamewindow/store/storefeatures.h"
#include "gamewindow/store/storepurchaseflow.h"
#include "store/storestorage.h"

#include <QElapsedTimer>
#include <QTimer>

namespace velmo::store {
class TQmlStoreCategory;
class TQmlStoreOffer;
}

namespace velmo::gamewindow {

/// The in-game store: its categories, and the offers of one of them, of a search or of the start page. It opens when
/// the server sends offers. What happens after "Buy" is the business of TStorePurchaseFlow.
class TStoreDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> categoryList READ getCategoryList NOTIFY categoryListChanged)
    /// "Home" on the start page, empty for the history.
    Q_PROPERTY(QString selectedCategoryName MEMBER selectedCategoryName NOTIFY selectedCategoryChanged)
    Q_PROPERTY(QList<QObject*> availableOffers READ getAvailableOffers NOTIFY availableOffersChanged)
    Q_PROPERTY(
        int selectedOfferIndex READ getSelectedOfferIndex WRITE setSelectedOfferIndex NOTIFY selectedOfferIndexChanged)
    /// A TStoreFeatures.
    Q_PROPERTY(QObject* features READ getFeatures CONSTANT)
    /// A TCoinHistory.
    Q_PROPERTY(QObject* coinHistory READ getCoinHistory CONSTANT)
    Q_PROPERTY(QStringList sortOrderModel READ getSortOrderModel CONSTANT)
    Q_PROPERTY(int selectedSortOrderIndex READ getSelectedSortOrderIndex WRITE setSelectedSortOrderIndex NOTIFY
                   selectedSortOrderIndexChanged)
    Q_PROPERTY(QStringList filterTagsModel READ getFilterTagsModel NOTIFY filterTagsChanged)
    Q_PROPERTY(int selectedFilterTagIndex READ getSelectedFilterTagIndex WRITE setSelectedFilterTagIndex NOTIFY
                   selectedFilterTagIndexChanged)
    Q_PROPERTY(QObject* dynamicallyLoadedImageManager READ getImageManager CONSTANT)
    Q_PROPERTY(QObject* searchResultCategory READ getSearchResultCategory CONSTANT)
    Q_PROPERTY(bool smoothTextureFiltering READ getSmoothTextureFiltering CONSTANT)

public:
    TStoreDialogController(std::shared_ptr<store::TDynamicallyLoadedImageManager> imageManager,
                           std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                           QQuickItem* parentItem);
    ~TStoreDialogController() override;

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);
    void showDialog();
    void close() override;
    void ensureItemCreated() override { createItems("qrc:/qml/StoreDialog.qml"); }

    QList<QObject*> getCategoryList() const;
    QList<QObject*> getAvailableOffers() const;
    QObject* getFeatures() { return &features; }
    QObject* getCoinHistory() { return &coinHistory; }
    QObject* getImageManager() const;
    QObject* getSearchResultCategory() const;
    bool getSmoothTextureFiltering() const;

    int getSelectedOfferIndex() const { return selectedOfferIndex; }
    void setSelectedOfferIndex(int index);
    static QStringList getSortOrderModel();
    int getSelectedSortOrderIndex() const;
    void setSelectedSortOrderIndex(int index);
    /// "All", then the tags that the server offers as filters.
    QStringList getFilterTagsModel() const;
    int getSelectedFilterTagIndex() const;
    void setSelectedFilterTagIndex(int index);

    Q_INVOKABLE void selectCategory(const QString& CategoryName);
    Q_INVOKABLE void requestSearch(const QString& SearchString);
    Q_INVOKABLE void requestJumpToOfferWithID(int QmlOfferID);
    /// The ID is that of a quantity.
    Q_INVOKABLE void buyOffer(int QmlOfferID);
    Q_INVOKABLE void tryOutfitForCurrentOffer();
    Q_INVOKABLE void requestTransferCredits();
    Q_INVOKABLE void requestTradeCharacter();
    Q_INVOKABLE void openGetCoinsUrl();
    Q_INVOKABLE void requestClose() { close(); }

signals:
    void categoryListChanged();
    void selectedCategoryChanged();
    void availableOffersChanged();
    void selectedOfferIndexChanged();
    void selectedSortOrderIndexChanged();
    void filterTagsChanged();
    void selectedFilterTagIndexChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void onGameSessionChanged() override;
    void onStoreImageBaseUrlChanged(const QUrl& url);

    void onCategoriesChanged();
    void onHomePageChanged();
    void onOffersChanged(store::TOfferID preselected);
    void onActiveFilterTagChanged();
    void onSearchResultsChanged(bool moreResultsAvailable);
    void onEmptySearchResultReceived();
    void onTransactionHistoryError(const QString& message);

    void setSelectedCategoryName(const QString& name);
    /// Begins with the one that the server names, after a purchase with the one last chosen, or else with the first.
    void showOffersFrom(store::TOfferID preselected);
    /// Selects the first one unless another is named and there.
    void rebuildOffers(store::TOfferID selected = 0);
    void replaceOffers(TQmlRows<store::TQmlStoreOffer> newOffers);

    const store::TStoreOffer* getSelectedOffer() const;
    /// That of its first quantity; 0 without one.
    store::TOfferID getSelectedOfferId() const;
    /// Tells the server about the offer once the player has looked at it for a while.
    void watchSelectedOffer();
    void onViewEventTimeoutElapsed();
    void sendViewEvents(store::TOfferID offerId);
    void onPurchaseSent();
    void onPurchaseAnswered(bool succeeded);

    const std::shared_ptr<store::TDynamicallyLoadedImageManager> imageManager;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<store::TStoreDescriptionManager> descriptions;
    const std::unique_ptr<store::TQmlStoreCategory> searchResultCategory;
    TStorePurchaseFlow purchaseFlow;
    TSelfClosingMessageDialog searchDialog;
    TStoreFeatures features;
    TCoinHistory coinHistory;

    // Both are there while a session is.
    std::shared_ptr<store::TStoreStorage> storage;
    std::shared_ptr<store::TStoreProtocolMessageHandler> handler;

    TQmlRows<store::TQmlStoreCategory> categories;
    QString selectedCategoryName;
    TQmlRows<store::TQmlStoreOffer> offers;
    int selectedOfferIndex = -1;
    /// The chosen one, while the list is refreshed after a purchase: the next "Buy" must not pay for another.
    store::TOfferID pendingOfferId = 0;
    /// With which the list has begun. It stays selected when the server sends a filter after it.
    store::TOfferID firstChosenOffer = 0;

    /// Runs while the dialog is open.
    QElapsedTimer openTime;
    QTimer viewEventTimer;
    bool viewEventSent = false;
};

}
