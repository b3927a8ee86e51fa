#include "protocol/clientmessagewriters.h"
#include "shared/storetarget.h"
#include "velmoprotobuf/protocol/reward.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeRequestStoreOffers(TProtobufClientMessageTranslator& out, const GameclientMessageRequestStoreOffers& message)
{
    const StoreOpenParameters& parameters = message.parameters();
    out.writeUInt8(parameters.action());
    switch (shared::EStoreTarget(parameters.action())) {
        using enum shared::EStoreTarget;
    case HomePage:
        break;
    case CategoryType:
        out.writeUInt8(parameters.action_value());
        break;
    case CategoryAndFilter:
        out.writeString(parameters.category_and_filter().category());
        out.writeString(parameters.category_and_filter().filter());
        break;
    case OfferType:
        out.writeUInt8(parameters.action_small_value());
        break;
    case Offer:
        out.writeUInt32(parameters.action_number());
        break;
    case Search:
        out.writeString(parameters.action_text());
        break;
    }
    out.writeUInt8(parameters.first_option());
    out.writeUInt8(parameters.second_option());
}

void writeBuyStoreOffer(TProtobufClientMessageTranslator& out, const GameclientMessageBuyStoreOffer& message)
{
    enum {
        CharacterNameChange = 1,
        WorldTransfer = 9,
        Hireling = 10,
        RestrictedTournamentTicket = 11,
        MainCharacterChange = 12,
    };

    out.writeUInt32(message.offer_id());
    out.writeUInt8(message.product_kind());
    switch (message.product_kind()) {
    case CharacterNameChange:
        out.writeString(message.first_text());
        break;
    case WorldTransfer:
        out.writeString(message.second_text());
        break;
    case Hireling:
        out.writeString(message.first_text());
        out.writeUInt8(message.option());
        break;
    case RestrictedTournamentTicket:
        out.writeString(message.third_text());
        out.writeUInt8(message.second_option());
        out.writeString(message.fourth_text());
        break;
    case MainCharacterChange:
        out.writeString(message.fifth_text());
        break;
    }
}

void writeGetOfferDescription(TProtobufClientMessageTranslator& out,
                              const GameclientMessageGetOfferDescription& message)
{
    out.writeUInt32(message.offer_id());
}

void writeStoreEvent(TProtobufClientMessageTranslator& out, const GameclientMessageStoreEvent& message)
{
    enum { OfferShown = 0, FilterChosen = 1, SortOrderChosen = 2, StoreClosed = 3 };

    out.writeUInt8(message.event());
    switch (message.event()) {
    case OfferShown:
        out.writeUInt32(message.number());
        break;
    case FilterChosen:
        out.writeString(message.text());
        break;
    case SortOrderChosen:
        out.writeUInt8(message.small_value());
        break;
    case StoreClosed:
        out.writeUInt32(message.second_number());
        break;
    }
}

void writeTransferCurrency(TProtobufClientMessageTranslator& out, const GameclientMessageTransferCurrency& message)
{
    out.writeString(message.receiver());
    out.writeUInt32(message.amount());
}

void writeOpenTransactionHistory(TProtobufClientMessageTranslator& out,
                                 const GameclientMessageOpenTransactionHistory& message)
{
    out.writeUInt8(message.page_size());
}

void writeGetTransactionHistory(TProtobufClientMessageTranslator& out,
                                const GameclientMessageGetTransactionHistory& message)
{
    out.writeUInt32(message.page());
    out.writeUInt8(message.page_size());
}

void writeGetTransactionDetails(TProtobufClientMessageTranslator& out,
                                const GameclientMessageGetTransactionDetails& message)
{
    out.writeUInt32(message.transaction_id());
}

void writeCollectDailyReward(TProtobufClientMessageTranslator& out, const GameclientMessageCollectDailyReward& message)
{
    out.writeBool(message.flag());
    out.writeList<quint8>(message.objects(), [&](const DailyRewardObjectInfo& info) {
        out.writeUInt16(info.object().type_id());
        out.writeUInt8(info.count());
    });
}

const TClientMessageWriter writers[] = {
    isTypeOnly<GameclientMessageRequestStoreCategories>,
    writes<writeRequestStoreOffers>,
    writes<writeBuyStoreOffer>,
    writes<writeGetOfferDescription>,
    writes<writeStoreEvent>,
    writes<writeTransferCurrency>,
    writes<writeOpenTransactionHistory>,
    writes<writeGetTransactionHistory>,
    writes<writeGetTransactionDetails>,
    isTypeOnly<GameclientMessageOpenRewardWall>,
    isTypeOnly<GameclientMessageDailyRewardHistory>,
    writes<writeCollectDailyReward>,
};

}

TClientMessageWriters storeMessageWriters()
{
    return writers;
}

}
