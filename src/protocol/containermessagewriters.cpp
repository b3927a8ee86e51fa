#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/clientcontainers.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

template <typename TMessage>
void writeContainerId(TProtobufClientMessageTranslator& out, const TMessage& message)
{
    out.writeUInt8(message.container_id());
}

constexpr auto writeCloseContainer = writeContainerId<GameclientMessageCloseContainer>;
constexpr auto writeUpContainer = writeContainerId<GameclientMessageUpContainer>;

void writeSeekInContainer(TProtobufClientMessageTranslator& out, const GameclientMessageSeekInContainer& message)
{
    out.writeUInt8(message.container_id());
    out.writeUInt16(message.index());
}

void writeOpenParentContainer(TProtobufClientMessageTranslator& out,
                              const GameclientMessageOpenParentContainer& message)
{
    out.writePosition(message.position());
}

void writeQuickLoot(TProtobufClientMessageTranslator& out, const GameclientMessageQuickLoot& message)
{
    out.writeObject(message.position(), message.object());
    out.writeBool(message.option());
}

void writeLootContainer(TProtobufClientMessageTranslator& out, const GameclientMessageLootContainer& message)
{
    enum { Assign = 0, SetFallback = 3 };

    out.writeUInt8(message.action());
    if (message.action() == SetFallback) {
        out.writeBool(message.flag());
        return;
    }
    out.writeUInt8(message.category());
    if (message.action() == Assign)
        out.writeObject(message.position(), message.object());
}

void writeQuickLootBlackWhitelist(TProtobufClientMessageTranslator& out,
                                  const GameclientMessageQuickLootBlackWhitelist& message)
{
    out.writeUInt8(message.list_kind());
    out.writeList<quint16>(message.type_ids(), [&](quint32 typeId) { out.writeUInt16(typeId); });
}

void writeStashAction(TProtobufClientMessageTranslator& out, const GameclientMessageStashAction& message)
{
    enum { StowStack = 0, StowContainer = 1, StowType = 2, Retrieve = 3 };

    out.writeUInt8(message.action());
    switch (message.action()) {
    case StowStack:
        out.writeObject(message.position(), message.object());
        out.writeUInt8(message.count());
        break;
    case StowContainer:
    case StowType:
        out.writeObject(message.position(), message.object());
        break;
    case Retrieve:
        out.writeUInt16(message.object().type_id());
        out.writeUInt32(message.count());
        out.writeUInt8(message.target());
        break;
    }
}

void writeDepotSearchType(TProtobufClientMessageTranslator& out, const GameclientMessageDepotSearchType& message)
{
    out.writeUInt16(message.type_id());
}

void writeDepotSearchRetrieve(TProtobufClientMessageTranslator& out,
                              const GameclientMessageDepotSearchRetrieve& message)
{
    out.writeUInt16(message.object().type_id());
    out.writeUInt8(message.source());
}

const TClientMessageWriter writers[] = {
    writes<writeCloseContainer>,
    writes<writeUpContainer>,
    writes<writeSeekInContainer>,
    writes<writeOpenParentContainer>,
    writes<writeQuickLoot>,
    writes<writeLootContainer>,
    writes<writeQuickLootBlackWhitelist>,
    writes<writeStashAction>,
    isTypeOnly<GameclientMessageOpenDepotSearch>,
    isTypeOnly<GameclientMessageCloseDepotSearch>,
    writes<writeDepotSearchType>,
    writes<writeDepotSearchRetrieve>,
};

}

TClientMessageWriters containerMessageWriters()
{
    return writers;
}

}
