#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "store/storerecords.h"

namespace velmo::store {
class TDynamicallyLoadedImageManager;
class TQmlStoreOffer;
class TStoreDescriptionManager;
class TStoreStorage;
}

namespace velmo::gamewindow {

/// Shows what is about to be bought and its price, and waits for the player's word.
class TStorePurchaseConfirmationDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* offerToPurchase READ getOfferToPurchase CONSTANT)
    Q_PROPERTY(int offerID READ getOfferID CONSTANT)
    Q_PROPERTY(bool smoothTextureFiltering MEMBER smoothTextureFiltering CONSTANT)
    Q_PROPERTY(bool showAskAgainCheckbox MEMBER showAskAgainCheckbox CONSTANT)
    Q_PROPERTY(QObject* dynamicallyLoadedImageManager READ getImageManager CONSTANT)

public:
    TStorePurchaseConfirmationDialogController(std::shared_ptr<store::TDynamicallyLoadedImageManager> imageManager,
                                               QQmlEngine* qmlEngine, QQuickItem* parentItem);
    ~TStorePurchaseConfirmationDialogController() override;

    /// The ID is that of the quantity to buy.
    void showDialog(store::TOfferID offerId, const store::TStoreOffer& offer,
                    const std::shared_ptr<store::TStoreDescriptionManager>& descriptions, bool smoothFiltering,
                    bool withAskAgainCheckbox);
    void ensureItemCreated() override;

    QObject* getOfferToPurchase() const;
    /// Whether it is still sold there as the question says.
    bool isAbout(const store::TStoreStorage& offers) const;
    int getOfferID() const { return int(offerId); }
    bool hasAskAgainCheckbox() const { return showAskAgainCheckbox; }
    QObject* getImageManager() const;

    Q_INVOKABLE void purchaseRequested(bool AskForConfirmationAgainForOtherPurchases);
    Q_INVOKABLE void closeRequested() { close(); }

signals:
    void confirmPurchase(velmo::store::TOfferID OfferIDToPurchase, bool AskForConfirmationAgainForOtherPurchases);

private:
    const std::shared_ptr<store::TDynamicallyLoadedImageManager> imageManager;
    std::unique_ptr<store::TQmlStoreOffer> offerToPurchase;
    store::TOfferID offerId = 0;
    bool smoothTextureFiltering = false;
    bool showAskAgainCheckbox = false;
};

/// Tells that a purchase has succeeded, in the server's words.
class TStorePurchaseSuccessDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString message MEMBER message CONSTANT)

public:
    using TDialogControllerBase::TDialogControllerBase;
    ~TStorePurchaseSuccessDialogController() override { destroyItems(); }

    void showDialog(const QString& text);
    void ensureItemCreated() override { createItems("qrc:/qml/StorePurchaseSuccessDialog.qml"); }

public slots:
    void requestClose() { close(); }

private:
    QString message;
};

}
