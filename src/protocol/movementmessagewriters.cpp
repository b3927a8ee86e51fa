#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeGoPath(TProtobufClientMessageTranslator& out, const GameclientMessageGoPath& message)
{
    out.writeList<quint8>(message.directions(), [&](int direction) { out.writeUInt8(direction); });
}

void writeTeleport(TProtobufClientMessageTranslator& out, const GameclientMessageTeleport& message)
{
    out.writePosition(message.position());
}

void writeSetTactics(TProtobufClientMessageTranslator& out, const GameclientMessageSetTactics& message)
{
    out.writeUInt8(message.attack_mode());
    out.writeBool(message.chase_mode());
    out.writeBool(message.secure_mode());
    out.writeUInt8(message.pvp_mode());
}

template <typename TMessage>
void writeTarget(TProtobufClientMessageTranslator& out, const TMessage& message)
{
    out.writeUInt32(message.creature_id());
    out.writeUInt32(message.sequence());
}

constexpr auto writeAttack = writeTarget<GameclientMessageAttack>;
constexpr auto writeFollow = writeTarget<GameclientMessageFollow>;

const TClientMessageWriter writers[] = {
    writes<writeGoPath>,
    isTypeOnly<GameclientMessageGoNorth>,
    isTypeOnly<GameclientMessageGoEast>,
    isTypeOnly<GameclientMessageGoSouth>,
    isTypeOnly<GameclientMessageGoWest>,
    isTypeOnly<GameclientMessageStop>,
    isTypeOnly<GameclientMessageGoNorthEast>,
    isTypeOnly<GameclientMessageGoSouthEast>,
    isTypeOnly<GameclientMessageGoSouthWest>,
    isTypeOnly<GameclientMessageGoNorthWest>,
    isTypeOnly<GameclientMessageRotateNorth>,
    isTypeOnly<GameclientMessageRotateEast>,
    isTypeOnly<GameclientMessageRotateSouth>,
    isTypeOnly<GameclientMessageRotateWest>,
    writes<writeTeleport>,
    writes<writeSetTactics>,
    writes<writeAttack>,
    writes<writeFollow>,
    isTypeOnly<GameclientMessageCancel>,
};

}

TClientMessageWriters movementMessageWriters()
{
    return writers;
}

}
