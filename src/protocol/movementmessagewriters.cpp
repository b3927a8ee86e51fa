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

void writeAttack(TProtobufClientMessageTranslator& out, const GameclientMessageAttack& message)
{
    out.writeUInt32(message.creature_id());
    out.writeUInt32(message.sequence());
}

void writeFollow(TProtobufClientMessageTranslator& out, const GameclientMessageFollow& message)
{
    out.writeUInt32(message.creature_id());
    out.writeUInt32(message.sequence());
}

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
