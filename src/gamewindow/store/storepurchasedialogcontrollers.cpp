#include "gamewindow/store/storepurchasedialogcontrollers.h"

#include "gamewindow/qmlrows.h"
#include "gamewindow/store/qmlstoreoffer.h"
#include "store/dynamicallyloadedimagemanager.h"
#include "store/storestorage.h"

namespace velmo::gamewindow {

TStorePurchaseConfirmationDialogController::TStorePurchaseConfirmationDialogController(
    std::shared_ptr<store::TDynamicallyLoadedImageManager> imageManager, QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TDialogControllerBase(qmlEngine, parentItem), imageManager(std::move(imageManager))
{
}

TStorePurchaseConfirmationDialogController::~TStorePurchaseConfirmationDialogController()
{
    destroyItems();
}

void TStorePurchaseConfirmationDialogController::showDialog(
    store::TOfferID newOfferId, const store::TStoreOffer& offer,
    const std::shared_ptr<store::TStoreDescriptionManager>& descriptions, bool smoothFiltering,
    bool withAskAgainCheckbox)
{
    close();
    // The document that read the old one goes a little later.
    releaseLater(std::move(offerToPurchase));
    offerToPurchase = std::make_unique<store::TQmlStoreOffer>(offer, descriptions);
    offerId = newOfferId;
    smoothTextureFiltering = smoothFiltering;
    showAskAgainCheckbox = withAskAgainCheckbox;
    ensureItemCreated();
    show();
}

void TStorePurchaseConfirmationDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/StorePurchaseConfirmationDialog.qml");
}

bool TStorePurchaseConfirmationDialogController::isAbout(const store::TStoreStorage& offers) const
{
    const store::TStoreOffer* const offer = offers.findOfferContaining(offerId);
    return offer && offer->findQuantity(offerId)->isSoldLike(*offerToPurchase->getOffer().findQuantity(offerId));
}

QObject* TStorePurchaseConfirmationDialogController::getOfferToPurchase() const
{
    return offerToPurchase.get();
}

QObject* TStorePurchaseConfirmationDialogController::getImageManager() const
{
    return imageManager.get();
}

void TStorePurchaseConfirmationDialogController::purchaseRequested(bool AskForConfirmationAgainForOtherPurchases)
{
    // A second click on the closing dialog must not buy again.
    if (contentItem)
        closeAndAnswer([&] { emit confirmPurchase(offerId, AskForConfirmationAgainForOtherPurchases); });
}

void TStorePurchaseSuccessDialogController::showDialog(const QString& text)
{
    close();
    message = text;
    ensureItemCreated();
    show();
}

}
