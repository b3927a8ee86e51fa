#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/charactertrade.pb.h"
#include "velmoprotobuf/protocol/clienttrade.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeLookNPCTrade(TProtobufClientMessageTranslator& out, const GameclientMessageLookNPCTrade& message)
{
    out.writeObjectIdentifier(message.object());
}

void writeBuyObject(TProtobufClientMessageTranslator& out, const GameclientMessageBuyObject& message)
{
    out.writeObjectIdentifier(message.object());
    out.writeUInt8(message.amount());
    out.writeBool(message.ignore_capacity());
    out.writeBool(message.with_backpacks());
}

void writeSellObject(TProtobufClientMessageTranslator& out, const GameclientMessageSellObject& message)
{
    out.writeObjectIdentifier(message.object());
    out.writeUInt8(message.amount());
    out.writeBool(message.ignore_equipped());
}

void writeTradeObject(TProtobufClientMessageTranslator& out, const GameclientMessageTradeObject& message)
{
    out.writeObject(message.position(), message.object());
    out.writeUInt32(message.player_id());
}

void writeLookTrade(TProtobufClientMessageTranslator& out, const GameclientMessageLookTrade& message)
{
    out.writeUInt8(message.side());
    out.writeUInt8(message.index());
}

void writeCharacterTradeConfigurationAction(TProtobufClientMessageTranslator& out,
                                            const GameclientMessageCharacterTradeConfigurationAction& message)
{
    // Both send the configuration.
    enum { Check = 2, Confirm = 3 };

    out.writeUInt8(message.action());
    if (message.action() != Check && message.action() != Confirm)
        return;

    const CharacterTradeConfigurationRequest& request = message.request();
    out.writeUInt32(request.first_value());
    out.writeUInt32(request.second_value());
    for (const auto* highlights : {&request.first_list(), &request.second_list(), &request.third_list()})
        out.writeList<quint8>(*highlights, [&](quint32 highlight) { out.writeUInt16(highlight); });
}

const TClientMessageWriter writers[] = {
    writes<writeLookNPCTrade>,
    writes<writeBuyObject>,
    writes<writeSellObject>,
    isTypeOnly<GameclientMessageCloseNPCTrade>,
    writes<writeTradeObject>,
    writes<writeLookTrade>,
    isTypeOnly<GameclientMessageAcceptTrade>,
    isTypeOnly<GameclientMessageRejectTrade>,
    writes<writeCharacterTradeConfigurationAction>,
};

}

TClientMessageWriters tradeMessageWriters()
{
    return writers;
}

}
