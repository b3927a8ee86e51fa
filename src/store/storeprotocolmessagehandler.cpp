#include "store/storeprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "protocol/enumconversions.h"
#include "shared/numbers.h"
#include "store/storemessages.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::store {

using namespace protobuf::protocol;

namespace {

/// What the server has to know before it sells a service.
enum EServiceType {
    PlainPurchase = 0,
    CharacterNameChange = 1,
    CharacterWorldTransfer = 9,
    Hireling = 10,
    TournamentTicket = 11,
    MainCharacterChange = 12,
};

enum EStoreEvent { OfferViewed, FilterTagSelected, SortOrderSelected, StoreClosed };

GameclientMessageBuyStoreOffer purchaseOf(TOfferID offerId, EServiceType service)
{
    GameclientMessageBuyStoreOffer message;
    message.set_offer_id(offerId);
    message.set_product_kind(service);
    return message;
}

GameclientMessageStoreEvent eventOf(EStoreEvent event)
{
    GameclientMessageStoreEvent message;
    message.set_event(event);
    return message;
}

}

void TStoreProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TStoreProtocolMessageHandler;
    receive(queue, this, &T::handleLoginSuccessMessage, &T::handleStoreCategoriesMessage, &T::handleStoreOffersMessage,
            &T::handleRequestPurchaseDataMessage, &T::handleCreditBalanceMessage, &T::handleUpdatingShopBalanceMessage,
            &T::handleTransactionHistoryMessage, &T::handleStoreSuccessMessage, &T::handleStoreErrorMessage,
            &T::handleSetStoreButtonDeeplinkMessage, &T::handleStoreButtonIndicatorsMessage,
            &T::handleOfferDescriptionMessage, &T::handleTransactionDetailsMessage);
}

void TStoreProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TStoreProtocolMessageHandler;
    send(this, queue, &T::sendRequestStoreCategories, &T::sendRequestStoreOffers, &T::sendBuyStoreOffer,
         &T::sendOpenTransactionHistory, &T::sendGetTransactionHistory, &T::sendTransferCurrency, &T::sendStoreEvent,
         &T::sendGetOfferDescription, &T::sendRequestTransactionDetails);
}

// What the server tells

void TStoreProtocolMessageHandler::handleLoginSuccessMessage(const GameserverMessageLoginSuccess& message)
{
    storage->setCoinPacketSize(message.store_setting());
    emit storeImageBaseUrlChanged(QUrl(QString::fromStdString(message.store_image_base_url())));
}

void TStoreProtocolMessageHandler::handleStoreCategoriesMessage(const GameserverMessageStoreCategories& message)
{
    for (const StoreCategory& category : message.categories())
        storage->addCategory(convertCategory(category));
    if (message.categories_size() > 0)
        storage->setCategoriesReceived(true);
}

void TStoreProtocolMessageHandler::handleStoreOffersMessage(const GameserverMessageStoreOffers& message)
{
    QStringList tags;
    for (const std::string& tag : message.filter_tags())
        tags += QString::fromStdString(tag);
    storage->setFilterTags(tags);

    const QString category = QString::fromStdString(message.category_name());
    std::vector<TStoreOffer> offers = convertAll(message.offers(), convertOffer);
    const auto order = protocol::StoreSortOrders.toClient<EStoreSortOrder>(message.category_state());
    if (category == HomeCategory)
        storage->setHomePage(convertAll(message.featured_offers(), convertFeaturedOffer),
                             message.display_time_per_feature(), std::move(offers), order);
    else if (category == SearchCategory)
        storage->setSearchResults(std::move(offers), order, message.search_flag());
    else
        storage->setOffers(category, std::move(offers), message.category_value(), order);

    emit requestOpenStoreDialog();
    if (!message.selected_filter().empty())
        storage->setActiveFilterTag(QString::fromStdString(message.selected_filter()));
}

void TStoreProtocolMessageHandler::handleRequestPurchaseDataMessage(const GameserverMessageRequestPurchaseData& message)
{
    const TOfferID offer = message.offer_id();
    switch (message.service_type()) {
    case CharacterNameChange:
        emit requestCharacterNameChangeInputDialog(offer);
        break;
    case CharacterWorldTransfer:
        emit requestCharacterWorldChangeInputDialog(offer, convertWorldTransfer(message.world_transfer()));
        break;
    case Hireling:
        emit requestHirelingInputDialog(offer);
        break;
    case TournamentTicket: {
        const StoreServiceTypeRestrictedTournamentTicket& ticket = message.tournament_ticket();
        emit requestTournamentTicketConfigurationDialog(offer, QString::fromStdString(ticket.character_name()),
                                                        convertTicketConfiguration(ticket),
                                                        ticket.is_late_registration());
        break;
    }
    case MainCharacterChange:
        emit requestMainCharacterChangeInputDialog(
            offer, convertAll(message.possible_main_characters(), [](const PossibleMainCharData& character) {
                return TPossibleMainCharacterInformation{
                    QString::fromStdString(character.character_name()), QString::fromStdString(character.world_name()),
                    QString::fromStdString(character.profession()), character.level()};
            }));
        break;
    }
}

void TStoreProtocolMessageHandler::handleCreditBalanceMessage(const GameserverMessageCreditBalance& message)
{
    const ShopCreditBalance& balance = message.balance();
    storage->setBalance(message.with_balance()
                            ? TStoreBalance{balance.total_balance(), balance.confirmed_balance(),
                                            balance.reserved_balance(), balance.tournament_coin_balance(), true}
                            : TStoreBalance());
}

void TStoreProtocolMessageHandler::handleUpdatingShopBalanceMessage(const GameserverMessageUpdatingShopBalance& message)
{
    storage->setBalanceUpdating(message.updating());
}

void TStoreProtocolMessageHandler::handleTransactionHistoryMessage(const GameserverMessageTransactionHistory& message)
{
    storage->setTransactionHistory({shared::withinInt(message.current_page()), shared::withinInt(message.page_count()),
                                    convertAll(message.entries(), convertHistoryEntry)});
}

void TStoreProtocolMessageHandler::handleTransactionDetailsMessage(const GameserverMessageTransactionDetails& message)
{
    storage->setTransactionDetails(convertTransactionDetails(message));
}

void TStoreProtocolMessageHandler::handleStoreSuccessMessage(const GameserverMessageStoreSuccess& message)
{
    enum { Purchase, Transfer };

    const QString text = QString::fromStdString(message.text());
    if (message.message_type() == Purchase) {
        emit requestPurchaseSuccessNotification(text);
        refreshAfterPurchase();
    } else if (message.message_type() == Transfer) {
        emit requestTransferSuccessNotification(text);
    }
}

void TStoreProtocolMessageHandler::handleStoreErrorMessage(const GameserverMessageStoreError& message)
{
    enum { Purchase, PurchaseOnNetwork, TransactionHistory, Transfer, Information };

    const QString text = QString::fromStdString(message.text());
    switch (message.message_type()) {
    case Purchase:
    case PurchaseOnNetwork:
        emit requestPurchaseErrorNotification(text);
        refreshAfterPurchase();
        break;
    case TransactionHistory:
        emit requestTransactionHistoryErrorNotification(text);
        break;
    case Transfer:
        emit requestTransferErrorNotification(text);
        break;
    case Information:
        emit requestInformationNotification(text);
        break;
    }
}

void TStoreProtocolMessageHandler::refreshAfterPurchase()
{
    using enum TStoreOpenParameters::EOrigin;

    if (!refreshAfterPurchaseEnabled)
        return;
    if (const TStoreCategory* const category = storage->getCurrentCategory()) {
        requestStoreOffers(TStoreOpenParameters::atCategory(category->name, StoreItself));
    } else if (!storage->getSearchText().isEmpty()) {
        requestStoreOffers(TStoreOpenParameters::atSearch(storage->getSearchText(), StoreItself));
        searchRefreshedAfterPurchase = true;
    }
}

void TStoreProtocolMessageHandler::handleSetStoreButtonDeeplinkMessage(
    const GameserverMessageSetStoreButtonDeeplink& message)
{
    emit storeButtonDeeplinkChanged(convertProtobufStoreOpenParameters(message.open_parameters()));
}

void TStoreProtocolMessageHandler::handleStoreButtonIndicatorsMessage(
    const GameserverMessageStoreButtonIndicators& message)
{
    emit storeButtonIndicatorsChanged(message.sale_flag(), message.new_flag());
}

void TStoreProtocolMessageHandler::handleOfferDescriptionMessage(const GameserverMessageOfferDescription& message)
{
    emit storeOfferDescriptionReceived(message.offer_id(), QString::fromStdString(message.description()));
}

// What the server is told

void TStoreProtocolMessageHandler::requestStoreOffers(const TStoreOpenParameters& place)
{
    if (!storage->areCategoriesReceived()) {
        storage->clearCategories();
        emit sendRequestStoreCategories({});
    }

    GameclientMessageRequestStoreOffers message;
    *message.mutable_parameters() = toProtobufStoreOpenParameters(place);
    emit sendRequestStoreOffers(message);

    if (place.kind == shared::EStoreTarget::Search) {
        storage->setSearchText(place.text);
        searchRefreshedAfterPurchase = false;
    }
}

void TStoreProtocolMessageHandler::requestOfferDescription(TOfferID offerId)
{
    GameclientMessageGetOfferDescription message;
    message.set_offer_id(offerId);
    emit sendGetOfferDescription(message);
}

void TStoreProtocolMessageHandler::buyStoreOffer(TOfferID offerId)
{
    emit sendBuyStoreOffer(purchaseOf(offerId, PlainPurchase));
}

void TStoreProtocolMessageHandler::buyCharacterNameChange(TOfferID offerId, const QString& newName)
{
    auto message = purchaseOf(offerId, CharacterNameChange);
    message.set_first_text(newName.toStdString());
    emit sendBuyStoreOffer(message);
}

void TStoreProtocolMessageHandler::buyCharacterWorldTransfer(TOfferID offerId, const QString& targetWorld)
{
    auto message = purchaseOf(offerId, CharacterWorldTransfer);
    message.set_second_text(targetWorld.toStdString());
    emit sendBuyStoreOffer(message);
}

void TStoreProtocolMessageHandler::buyMainCharacterChange(TOfferID offerId, const QString& characterName)
{
    auto message = purchaseOf(offerId, MainCharacterChange);
    message.set_fifth_text(characterName.toStdString());
    emit sendBuyStoreOffer(message);
}

void TStoreProtocolMessageHandler::buyHirelingNameOrSexChange(TOfferID offerId, const QString& name, int sex)
{
    auto message = purchaseOf(offerId, Hireling);
    message.set_first_text(name.toStdString());
    message.set_option(protocol::StoreGenders.toProtocol(sex));
    emit sendBuyStoreOffer(message);
}

void TStoreProtocolMessageHandler::buyTournamentTicket(TOfferID offerId, const QString& region, int vocation,
                                                       const QString& startingLocation)
{
    auto message = purchaseOf(offerId, TournamentTicket);
    message.set_third_text(region.toStdString());
    message.set_second_option(protocol::convertVocationToProtobuf(vocation));
    message.set_fourth_text(startingLocation.toStdString());
    emit sendBuyStoreOffer(message);
}

void TStoreProtocolMessageHandler::transferCurrency(const QString& recipient, quint32 amount)
{
    GameclientMessageTransferCurrency message;
    message.set_receiver(recipient.toStdString());
    message.set_amount(amount);
    emit sendTransferCurrency(message);
}

void TStoreProtocolMessageHandler::openTransactionHistory(quint32 entriesPerPage)
{
    GameclientMessageOpenTransactionHistory message;
    message.set_page_size(entriesPerPage);
    emit sendOpenTransactionHistory(message);
    storage->setTransactionHistory({});
}

void TStoreProtocolMessageHandler::requestTransactionHistoryPage(quint32 entriesPerPage, quint32 page)
{
    GameclientMessageGetTransactionHistory message;
    message.set_page(page);
    message.set_page_size(entriesPerPage);
    emit sendGetTransactionHistory(message);
}

void TStoreProtocolMessageHandler::requestTransactionDetails(quint32 transactionId)
{
    GameclientMessageGetTransactionDetails message;
    message.set_transaction_id(transactionId);
    emit sendRequestTransactionDetails(message);
}

void TStoreProtocolMessageHandler::sendOfferViewedEvent(TOfferID offerId)
{
    auto message = eventOf(OfferViewed);
    message.set_number(offerId);
    emit sendStoreEvent(message);
}

void TStoreProtocolMessageHandler::sendFilterTagSelectedEvent(const QString& tag)
{
    auto message = eventOf(FilterTagSelected);
    message.set_text(tag.toStdString());
    emit sendStoreEvent(message);
}

void TStoreProtocolMessageHandler::sendSortOrderSelectedEvent(EStoreSortOrder order)
{
    auto message = eventOf(SortOrderSelected);
    message.set_small_value(int(order));
    emit sendStoreEvent(message);
}

void TStoreProtocolMessageHandler::sendStoreClosedEvent(qint64 secondsOpen)
{
    auto message = eventOf(StoreClosed);
    message.set_second_number(quint32(secondsOpen));
    emit sendStoreEvent(message);
}

}
