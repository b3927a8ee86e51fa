#include "protocol/servermessagereaders.h"
#include "shared/resource.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readStoreButtonIndicators(TTranslator& in, GameserverMessageStoreButtonIndicators& message)
{
    message.set_sale_flag(in.readBool());
    message.set_new_flag(in.readBool());
}

void readSetStoreButtonDeeplink(TTranslator& in, GameserverMessageSetStoreButtonDeeplink& message)
{
    in.readStoreOpenParameters(message.mutable_open_parameters());
}

void readUpdatingShopBalance(TTranslator& in, GameserverMessageUpdatingShopBalance& message)
{
    message.set_updating(in.readBool());
}

void readCreditBalance(TTranslator& in, GameserverMessageCreditBalance& message)
{
    message.set_with_balance(in.readBool());
    if (!message.with_balance())
        return;

    ShopCreditBalance* balance = message.mutable_balance();
    balance->set_total_balance(in.readInt32());
    balance->set_confirmed_balance(in.readInt32());
    balance->set_reserved_balance(in.readInt32());
    balance->set_tournament_coin_balance(in.readInt32());
}

void readResourceBalance(TTranslator& in, GameserverMessageResourceBalance& message)
{
    message.set_resource_type(in.readUInt8());
    if (message.resource_type() == shared::EResource::CharmPoints ||
        message.resource_type() == shared::EResource::QuestFlag)
        message.set_small_amount(in.readInt32());
    else
        message.set_amount(in.readUInt64());
}

void readOfferDescription(TTranslator& in, GameserverMessageOfferDescription& message)
{
    message.set_offer_id(in.readUInt32());
    message.set_description(in.readString());
}

void readStoreCategories(TTranslator& in, GameserverMessageStoreCategories& message)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        StoreCategory* category = message.add_categories();
        category->set_name(in.readString());
        category->set_category_state(in.readUInt8());
        for (int images = in.readUInt8(); images > 0; --images)
            category->add_image_identifiers(in.readString());
        category->set_parent_name(in.readString());
    }
}

void readQuantity(TTranslator& in, StoreOfferQuantityConfiguration* quantity)
{
    constexpr int Sale = 2;

    quantity->set_offer_id(in.readUInt32());
    quantity->set_quantity(in.readUInt16());
    quantity->set_price(in.readUInt32());
    quantity->set_currency_type(in.readUInt8());
    const bool isDisabled = in.readBool();
    quantity->set_can_be_bought(!isDisabled);
    if (isDisabled) {
        for (int count = in.readUInt8(); count > 0; --count)
            quantity->add_disabled_reasons(in.readString());
    }
    quantity->set_highlight_state(in.readUInt8());
    if (quantity->highlight_state() == Sale) {
        quantity->set_sale_value(in.readUInt32());
        quantity->set_base_price(in.readUInt32());
    }
}

void readOffer(TTranslator& in, StoreOffer* offer)
{
    offer->set_name(in.readString());
    for (int count = in.readUInt8(); count > 0; --count)
        readQuantity(in, offer->add_quantities());
    in.readStoreVisualisation(offer->mutable_visualisation());
    offer->set_offer_type(in.readUInt8());
    offer->set_description(in.readString());
    offer->set_value_6(in.readUInt16());
    offer->set_value_7(in.readUInt32());
    offer->set_flag_8(in.readBool());
    for (int count = in.readUInt16(); count > 0; --count) {
        StoreProduct* product = offer->add_products();
        product->set_name(in.readString());
        in.readStoreVisualisation(product->mutable_visualisation());
    }
}

void readStoreOffers(TTranslator& in, GameserverMessageStoreOffers& message)
{
    message.set_category_name(in.readString());
    if (const quint32 offerId = in.readUInt32())
        message.set_category_value(offerId);
    message.set_category_state(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count)
        message.add_filter_tags(in.readString());
    message.set_selected_filter(in.readString());
    for (int count = in.readUInt16(); count > 0; --count)
        readOffer(in, message.add_offers());

    if (message.category_name() == "Home") {
        for (int count = in.readUInt8(); count > 0; --count) {
            StoreFeaturedOffer* offer = message.add_featured_offers();
            offer->set_text(in.readString());
            in.readStoreOpenParameters(offer->mutable_open_parameters());
        }
        message.set_display_time_per_feature(in.readUInt8());
    } else if (message.category_name() == "Search") {
        message.set_search_flag(in.readBool());
    }
}

void readTransactionHistory(TTranslator& in, GameserverMessageTransactionHistory& message)
{
    message.set_current_page(in.readUInt32());
    message.set_page_count(in.readUInt32());
    for (int count = in.readUInt8(); count > 0; --count) {
        StoreTransactionHistory* transaction = message.add_entries();
        transaction->set_transaction_id(in.readUInt32());
        transaction->set_time(in.readUInt32());
        transaction->set_transaction_type(in.readUInt8());
        transaction->set_balance_change(in.readInt32());
        transaction->set_currency_type(in.readUInt8());
        transaction->set_description(in.readString());
        transaction->set_details_available(in.readBool());
    }
}

void readSingleTransaction(TTranslator& in, SingleTransactionDetails* details)
{
    details->set_time(in.readUInt32());
    details->set_description(in.readString());
    details->set_character_name(in.readString());
    details->set_coin_balance_change(in.readInt32());
    details->set_piece_price(in.readUInt32());
    details->set_gold_balance_change(in.readInt32());
}

void readMultiTransaction(TTranslator& in, MultiTransactionDetails* details)
{
    details->set_character_name(in.readString());
    details->set_total_coins(in.readUInt32());
    details->set_sold_coins(in.readUInt32());
    details->set_coins_remaining_in_market(in.readUInt32());
    details->set_piece_price(in.readUInt32());
    details->set_received_gold(in.readUInt32());
    for (int count = in.readUInt16(); count > 0; --count) {
        ChildTransactionDetails* child = details->add_children();
        child->set_time(in.readUInt32());
        child->set_description(in.readString());
        child->set_currency(in.readUInt8());
        child->set_balance_change(in.readInt32());
    }
}

void readTransactionDetails(TTranslator& in, GameserverMessageTransactionDetails& message)
{
    enum { Single = 0, Multi = 1 };

    message.set_transaction_id(in.readUInt32());
    message.set_transaction_type(in.readUInt8());
    if (message.transaction_type() == Single)
        readSingleTransaction(in, message.mutable_single());
    else if (message.transaction_type() == Multi)
        readMultiTransaction(in, message.mutable_multi());
}

void readWorldTransfer(TTranslator& in, StoreServiceTypeCharacterWorldTransfer* transfer)
{
    transfer->set_is_express_transfer(in.readBool());
    for (int count = in.readUInt8(); count > 0; --count) {
        WorldTransferTargetWorld* world = transfer->add_target_worlds();
        world->set_world_name(in.readString());
        world->set_premium_only(in.readBool());
        world->set_locked_for_transfer(in.readBool());
        world->set_world_type(in.readUInt8());
    }
    WorldTransferConditions* conditions = transfer->mutable_conditions();
    conditions->set_condition_1(in.readBool());
    conditions->set_condition_2(in.readBool());
    conditions->set_condition_3(in.readBool());
    conditions->set_condition_4(in.readBool());
    conditions->set_condition_5(in.readBool());
}

void readTournamentTicket(TTranslator& in, StoreServiceTypeRestrictedTournamentTicket* ticket)
{
    ticket->set_character_name(in.readString());
    for (int count = in.readUInt8(); count > 0; --count)
        ticket->add_regions(in.readString());
    for (int count = in.readUInt8(); count > 0; --count)
        ticket->add_vocations(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count)
        ticket->add_starting_locations(in.readString());
    ticket->set_is_late_registration(in.readBool());
}

void readRequestPurchaseData(TTranslator& in, GameserverMessageRequestPurchaseData& message)
{
    enum { WorldTransfer = 9, RestrictedTournamentTicket = 11, MainCharacterChange = 12 };

    message.set_offer_id(in.readUInt32());
    message.set_service_type(in.readUInt8());
    switch (message.service_type()) {
    case WorldTransfer:
        readWorldTransfer(in, message.mutable_world_transfer());
        break;
    case RestrictedTournamentTicket:
        readTournamentTicket(in, message.mutable_tournament_ticket());
        break;
    case MainCharacterChange:
        for (int count = in.readUInt8(); count > 0; --count) {
            PossibleMainCharData* character = message.add_possible_main_characters();
            character->set_character_name(in.readString());
            character->set_world_name(in.readString());
            character->set_profession(in.readString());
            character->set_level(in.readUInt16());
        }
        break;
    }
}

const TServerMessageReader readers[] = {
    reads<readCreditBalance>,          reads<readOfferDescription>,
    reads<readRequestPurchaseData>,    reads<readResourceBalance>,
    reads<readSetStoreButtonDeeplink>, reads<readStoreButtonIndicators>,
    reads<readStoreCategories>,        reads<readStoreOffers>,
    reads<readTransactionDetails>,     reads<readTransactionHistory>,
    reads<readUpdatingShopBalance>,
};

}

TServerMessageReaders storeMessageReaders()
{
    return readers;
}

}
