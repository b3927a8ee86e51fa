#pragma once

#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/store/characterworldtransferdialogcontroller.h"
#include "gamewindow/store/storeconfigurationdialogcontrollers.h"
#include "gamewindow/store/storepurchasedialogcontrollers.h"
#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::store {
class TStoreProtocolMessageHandler;
}

namespace velmo::gamewindow {

/// Leads the player from "Buy" to the server's verdict, and does the same for coins that are given away. Offers that
/// need a name, a world or the like are announced to the server first, which asks for it. One purchase is sent at a
/// time: the next is refused until the server has answered or the store has been closed.
class TStorePurchaseFlow : public QObject {
    Q_OBJECT

public:
    TStorePurchaseFlow(std::shared_ptr<store::TDynamicallyLoadedImageManager> imageManager,
                       std::shared_ptr<store::TStoreDescriptionManager> descriptions,
                       std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                       QQuickItem* parentItem);
    ~TStorePurchaseFlow() override;

    void setGameSession(const std::shared_ptr<game::IGameSession>& session);

    /// The ID is that of a quantity.
    void buyOffer(store::TOfferID offerId);
    void giveCoinsAway();
    void showInformation(const QString& caption, const QString& message);
    /// The server has answered, or another dialog takes over.
    void endWaiting();
    void closeDialogs();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    /// The request follows.
    void purchaseBegins(velmo::store::TOfferID offerId);
    void purchaseSent();
    /// Comes before the store refreshes its offers.
    void purchaseAnswered(bool succeeded);

private:
    /// Sends the request for an offer with all that was chosen.
    using TRequest = std::function<void(store::TStoreProtocolMessageHandler&, store::TOfferID)>;

    void followHandler(const store::TStoreProtocolMessageHandler& handler);
    void confirmConfigured(store::TOfferID offerId, const TRequest& request, int hirelingSex = 0);
    void showConfirmation(const store::TStoreOffer& offer, store::TOfferID offerId, bool withAskAgainCheckbox);
    void send(store::TOfferID offerId);
    void beginWaiting(const QString& caption, const QString& message);
    void onPurchaseConfirmed(store::TOfferID offerId, bool askAgain);

    void onNewCharacterNameRequested(store::TOfferID offerId);
    void onCharacterWorldTransferWorldRequested(store::TOfferID offerId,
                                                const store::TWorldTransferInformation& information);
    void onMainCharChangeRequested(store::TOfferID offerId,
                                   const std::vector<store::TPossibleMainCharacterInformation>& characters);
    void onHirelingConfigurationRequested(store::TOfferID offerId);

    void onPurchaseSuccessNotification(const QString& message);
    void onPurchaseErrorNotification(const QString& message);
    void onTransferSuccessNotification(const QString& message);
    void onTransferErrorNotification(const QString& message);
    void onInformationNotification(const QString& message);
    bool isFighting() const;

    const std::shared_ptr<store::TStoreDescriptionManager> descriptions;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<game::IGameSession> gameSession;
    shared::TQtConnectionManager connections;

    TStorePurchaseConfirmationDialogController confirmationDialog;
    TGenericEnterTextDialogController characterNameDialog;
    TCharacterWorldTransferDialogController worldTransferDialog;
    TMainCharacterChangeDialogController mainCharacterDialog;
    THirelingConfigurationDialogController hirelingDialog;
    TTransferCreditsDialogController transferDialog;
    /// Says that an answer is awaited, and goes when it comes.
    TSelfClosingMessageDialog progressDialog;
    TSelfClosingMessageDialog informationDialog;
    TStorePurchaseSuccessDialogController successDialog;

    /// Of the purchase that the player has begun last.
    TRequest request;
    store::TOfferID offerForNewName = 0;
    bool awaitsAnswer = false;
};

}
