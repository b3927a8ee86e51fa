#pragma once

#include "network/messagequeuefwd.h"
#include "store/storestorage.h"
#include "tournament/ticketconfiguration.h"

#include <QUrl>

namespace velmo::store {

/// Fills the store's storage with what the server tells, says which dialogs a purchase needs, and carries the requests
/// of the store's dialogs to the server.
class TStoreProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TStoreProtocolMessageHandler(std::shared_ptr<TStoreStorage> storage) : storage(std::move(storage)) {}

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    /// Asks for the categories, too, unless they are there.
    void requestStoreOffers(const TStoreOpenParameters& place);
    void requestOfferDescription(TOfferID offerId);

    // Each of these can spend coins.
    /// For an offer that needs to be configured, the server asks for the rest with one of the signals below.
    void buyStoreOffer(TOfferID offerId);
    void buyCharacterNameChange(TOfferID offerId, const QString& newName);
    void buyCharacterWorldTransfer(TOfferID offerId, const QString& targetWorld);
    void buyMainCharacterChange(TOfferID offerId, const QString& characterName);
    /// The sex is 1 for male, 2 for female.
    void buyHirelingNameOrSexChange(TOfferID offerId, const QString& name, int sex);
    void buyTournamentTicket(TOfferID offerId, const QString& region, int vocation, const QString& startingLocation);
    void transferCurrency(const QString& recipient, quint32 amount);

    void openTransactionHistory(quint32 entriesPerPage);
    void requestTransactionHistoryPage(quint32 entriesPerPage, quint32 page);
    void requestTransactionDetails(quint32 transactionId);

    // How the player uses the store
    void sendOfferViewedEvent(TOfferID offerId);
    void sendFilterTagSelectedEvent(const QString& tag);
    void sendSortOrderSelectedEvent(EStoreSortOrder order);
    void sendStoreClosedEvent(qint64 secondsOpen);

    /// Whether the category or search that is shown is asked for again after each purchase, also a failed one.
    void setRefreshAfterPurchaseEnabled(bool enabled) { refreshAfterPurchaseEnabled = enabled; }
    /// True when the last search was such a refresh, of which the player needs no news.
    bool isSearchRefreshedAfterPurchase() const { return searchRefreshedAfterPurchase; }

    void handleLoginSuccessMessage(const protobuf::protocol::GameserverMessageLoginSuccess& message);
    void handleStoreCategoriesMessage(const protobuf::protocol::GameserverMessageStoreCategories& message);
    void handleStoreOffersMessage(const protobuf::protocol::GameserverMessageStoreOffers& message);
    void handleRequestPurchaseDataMessage(const protobuf::protocol::GameserverMessageRequestPurchaseData& message);
    void handleCreditBalanceMessage(const protobuf::protocol::GameserverMessageCreditBalance& message);
    void handleUpdatingShopBalanceMessage(const protobuf::protocol::GameserverMessageUpdatingShopBalance& message);
    void handleTransactionHistoryMessage(const protobuf::protocol::GameserverMessageTransactionHistory& message);
    void handleTransactionDetailsMessage(const protobuf::protocol::GameserverMessageTransactionDetails& message);
    void handleStoreSuccessMessage(const protobuf::protocol::GameserverMessageStoreSuccess& message);
    void handleStoreErrorMessage(const protobuf::protocol::GameserverMessageStoreError& message);
    void
    handleSetStoreButtonDeeplinkMessage(const protobuf::protocol::GameserverMessageSetStoreButtonDeeplink& message);
    void handleStoreButtonIndicatorsMessage(const protobuf::protocol::GameserverMessageStoreButtonIndicators& message);
    void handleOfferDescriptionMessage(const protobuf::protocol::GameserverMessageOfferDescription& message);

signals:
    void sendRequestStoreCategories(const velmo::protobuf::protocol::GameclientMessageRequestStoreCategories& message);
    void sendRequestStoreOffers(const velmo::protobuf::protocol::GameclientMessageRequestStoreOffers& message);
    void sendBuyStoreOffer(const velmo::protobuf::protocol::GameclientMessageBuyStoreOffer& message);
    void sendOpenTransactionHistory(const velmo::protobuf::protocol::GameclientMessageOpenTransactionHistory& message);
    void sendGetTransactionHistory(const velmo::protobuf::protocol::GameclientMessageGetTransactionHistory& message);
    void sendTransferCurrency(const velmo::protobuf::protocol::GameclientMessageTransferCurrency& message);
    void sendStoreEvent(const velmo::protobuf::protocol::GameclientMessageStoreEvent& message);
    void sendGetOfferDescription(const velmo::protobuf::protocol::GameclientMessageGetOfferDescription& message);
    void
    sendRequestTransactionDetails(const velmo::protobuf::protocol::GameclientMessageGetTransactionDetails& message);

    void requestOpenStoreDialog();
    void requestCharacterNameChangeInputDialog(velmo::store::TOfferID OfferIDForCharacterNameChange);
    void
    requestCharacterWorldChangeInputDialog(velmo::store::TOfferID OfferIDForWorldChange,
                                           const velmo::store::TWorldTransferInformation& WorldTransferInformation);
    void requestMainCharacterChangeInputDialog(
        velmo::store::TOfferID OfferIDForMainCharChange,
        const std::vector<velmo::store::TPossibleMainCharacterInformation>& PossibleMainCharInfo);
    void requestHirelingInputDialog(velmo::store::TOfferID OfferIDForHireling);
    void requestTournamentTicketConfigurationDialog(
        velmo::store::TOfferID OfferID, const QString& CharacterName,
        const velmo::tournament::TTournamentInfoTicketConfigurationData& TicketConfig, bool IsLateRegistration);

    void requestPurchaseSuccessNotification(const QString& Message);
    void requestTransferSuccessNotification(const QString& Message);
    void requestPurchaseErrorNotification(const QString& Message);
    void requestTransferErrorNotification(const QString& Message);
    void requestTransactionHistoryErrorNotification(const QString& Message);
    void requestInformationNotification(const QString& Message);

    void storeImageBaseUrlChanged(const QUrl& BaseUrlForShopImages);
    void storeButtonDeeplinkChanged(const velmo::store::TStoreOpenParameters& StoreDeeplink);
    void storeButtonIndicatorsChanged(bool SaleFlag, bool NewFlag);
    void storeOfferDescriptionReceived(velmo::store::TOfferID OfferID, const QString& Description);

private:
    void refreshAfterPurchase();

    const std::shared_ptr<TStoreStorage> storage;
    bool searchRefreshedAfterPurchase = false;
    bool refreshAfterPurchaseEnabled = false;
};

}
