#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/imbuing.pb.h"
#include "velmoprotobuf/protocol/market.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeOfferId(TProtobufClientMessageTranslator& out, const MarketOfferID& offerId)
{
    out.writeUInt32(offerId.timestamp());
    out.writeUInt16(offerId.counter());
}

void writeMarketBrowse(TProtobufClientMessageTranslator& out, const GameclientMessageMarketBrowse& message)
{
    out.writeUInt16(message.type_id());
}

void writeMarketCreate(TProtobufClientMessageTranslator& out, const GameclientMessageMarketCreate& message)
{
    out.writeUInt8(message.offer_kind());
    out.writeUInt16(message.type_id());
    out.writeUInt16(message.amount());
    out.writeUInt32(message.price());
    out.writeBool(message.anonymous());
}

void writeMarketCancel(TProtobufClientMessageTranslator& out, const GameclientMessageMarketCancel& message)
{
    writeOfferId(out, message.offer_id());
}

void writeMarketAccept(TProtobufClientMessageTranslator& out, const GameclientMessageMarketAccept& message)
{
    writeOfferId(out, message.offer_id());
    out.writeUInt16(message.amount());
}

void writeApplyImbuement(TProtobufClientMessageTranslator& out, const GameclientMessageApplyImbuement& message)
{
    out.writeUInt8(message.slot());
    out.writeUInt32(message.imbuement_id());
    out.writeBool(message.protection_charm());
}

void writeApplyClearingCharm(TProtobufClientMessageTranslator& out, const GameclientMessageApplyClearingCharm& message)
{
    out.writeUInt8(message.slot());
}

const TClientMessageWriter writers[] = {
    isTypeOnly<GameclientMessageMarketStatistics>,
    isTypeOnly<GameclientMessageMarketLeave>,
    writes<writeMarketBrowse>,
    writes<writeMarketCreate>,
    writes<writeMarketCancel>,
    writes<writeMarketAccept>,
    writes<writeApplyImbuement>,
    writes<writeApplyClearingCharm>,
    isTypeOnly<GameclientMessageCloseImbuingDialog>,
};

}

TClientMessageWriters marketMessageWriters()
{
    return writers;
}

}
