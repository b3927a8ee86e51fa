#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeEquipObject(TProtobufClientMessageTranslator& out, const GameclientMessageEquipObject& message)
{
    out.writeObjectIdentifier(message.object());
}

void writeMoveObject(TProtobufClientMessageTranslator& out, const GameclientMessageMoveObject& message)
{
    out.writeObject(message.source(), message.object());
    out.writePosition(message.destination());
    out.writeUInt8(message.count());
}

void writeUseObject(TProtobufClientMessageTranslator& out, const GameclientMessageUseObject& message)
{
    out.writeObject(message.position(), message.object());
    out.writeUInt8(message.container_index());
}

void writeUseTwoObjects(TProtobufClientMessageTranslator& out, const GameclientMessageUseTwoObjects& message)
{
    out.writeObject(message.source_position(), message.source_object());
    out.writeObject(message.target_position(), message.target_object());
}

void writeUseOnCreature(TProtobufClientMessageTranslator& out, const GameclientMessageUseOnCreature& message)
{
    out.writeObject(message.position(), message.object());
    out.writeUInt32(message.creature_id());
}

template <typename TMessage>
void writeObjectAndPosition(TProtobufClientMessageTranslator& out, const TMessage& message)
{
    out.writeObject(message.position(), message.object());
}

constexpr auto writeTurnObject = writeObjectAndPosition<GameclientMessageTurnObject>;
constexpr auto writeToggleWrapState = writeObjectAndPosition<GameclientMessageToggleWrapState>;
constexpr auto writeLook = writeObjectAndPosition<GameclientMessageLook>;

void writeThankYou(TProtobufClientMessageTranslator& out, const GameclientMessageThankYou& message)
{
    out.writeUInt32(message.value());
}

void writeBrowseField(TProtobufClientMessageTranslator& out, const GameclientMessageBrowseField& message)
{
    out.writePosition(message.position());
}

void writeInspectObject(TProtobufClientMessageTranslator& out, const GameclientMessageInspectObject& message)
{
    enum { AtPosition = 0, NpcTradeOffer = 1, PlayerTradeOffer = 2, ObjectType = 3 };

    out.writeUInt8(message.kind());
    switch (message.kind()) {
    case AtPosition:
        out.writePosition(message.position());
        break;
    case NpcTradeOffer:
    case ObjectType:
        out.writeObjectIdentifier(message.object());
        break;
    case PlayerTradeOffer:
        out.writeUInt8(message.first_index());
        out.writeUInt8(message.second_index());
        break;
    }
}

void writeInspectPlayer(TProtobufClientMessageTranslator& out, const GameclientMessageInspectPlayer& message)
{
    enum { Invite = 1, Revoke = 5 };

    out.writeUInt8(message.kind());
    // Any other kind is about the character itself.
    if (message.kind() >= Invite && message.kind() <= Revoke)
        out.writeUInt32(message.player_id());
}

void writeGetObjectInfo(TProtobufClientMessageTranslator& out, const GameclientMessageGetObjectInfo& message)
{
    out.writeList<quint8>(message.objects(),
                          [&](const ObjectIdentifier& object) { out.writeObjectIdentifier(object); });
}

void writeEditText(TProtobufClientMessageTranslator& out, const GameclientMessageEditText& message)
{
    out.writeUInt32(message.text_id());
    out.writeString(message.text());
}

void writeEditList(TProtobufClientMessageTranslator& out, const GameclientMessageEditList& message)
{
    out.writeUInt8(message.list_type());
    out.writeUInt32(message.list_id());
    out.writeString(message.text());
}

const TClientMessageWriter writers[] = {
    writes<writeEquipObject>,   writes<writeMoveObject>,  writes<writeUseObject>,       writes<writeUseTwoObjects>,
    writes<writeUseOnCreature>, writes<writeTurnObject>,  writes<writeToggleWrapState>, writes<writeLook>,
    writes<writeThankYou>,      writes<writeBrowseField>, writes<writeInspectObject>,   writes<writeInspectPlayer>,
    writes<writeGetObjectInfo>, writes<writeEditText>,    writes<writeEditList>,
};

}

TClientMessageWriters objectMessageWriters()
{
    return writers;
}

}
