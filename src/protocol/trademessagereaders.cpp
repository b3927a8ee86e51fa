#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/servertrade.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readInspectionList(TTranslator& in, GameserverMessageInspectionList& message)
{
    // A player's equipment, slot by slot, and then the player.
    constexpr int OfPlayer = 1;

    message.set_inspection_type(in.readUInt8());
    message.set_inspection_value(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count) {
        InspectObjectInformation* entry = message.add_entries();
        if (message.inspection_type() == OfPlayer)
            entry->set_slot(in.readUInt8());
        in.readInspectedObject(entry);
    }
    if (message.inspection_type() == OfPlayer)
        in.readInspectedCharacter(message.add_entries());
}

void readNPCOffer(TTranslator& in, GameserverMessageNPCOffer& message)
{
    message.set_npc_name(in.readString());
    message.set_currency_type_id(in.readUInt16());
    message.set_currency_name(in.readString());
    for (int count = in.readUInt16(); count > 0; --count) {
        NPCOffer* offer = message.add_offers();
        AppearanceInstance* object = offer->mutable_object();
        const quint16 typeId = in.readUInt16();
        object->set_type_id(typeId);
        // Every offer has this byte, whether its type needs it or not.
        const quint8 details = in.readUInt8();
        if (in.isCumulative(typeId))
            object->MutableExtension(CumulativeObject::extension)->set_count(details);
        else if (in.isLiquid(typeId))
            object->MutableExtension(LiquidObject::extension)->set_liquid_type(details);
        offer->set_name(in.readString());
        offer->set_weight(in.readUInt32());
        offer->set_buy_price(in.readUInt32());
        offer->set_sell_price(in.readUInt32());
    }
}

void readPlayerGoods(TTranslator& in, GameserverMessagePlayerGoods& message)
{
    // A number that the client has no use for.
    in.readUInt64();
    for (int count = in.readUInt8(); count > 0; --count) {
        InventoryTypeInfo* good = message.add_goods();
        good->set_type_id(in.readUInt16());
        good->set_count(in.readUInt8());
    }
}

template <typename TMessage>
void readTradeOffer(TTranslator& in, TMessage& message)
{
    message.set_trader_name(in.readString());
    for (int count = in.readUInt8(); count > 0; --count)
        in.readObject(message.add_objects());
}

constexpr auto readOwnOffer = readTradeOffer<GameserverMessageOwnOffer>;
constexpr auto readCounterOffer = readTradeOffer<GameserverMessageCounterOffer>;

const TServerMessageReader readers[] = {
    reads<readInspectionList>,
    reads<readNPCOffer>,
    reads<readPlayerGoods>,
    hasNoFields<GameserverMessageCloseNPCTrade>,
    reads<readOwnOffer>,
    reads<readCounterOffer>,
    hasNoFields<GameserverMessageCloseTrade>,
};

}

TServerMessageReaders tradeMessageReaders()
{
    return readers;
}

}
