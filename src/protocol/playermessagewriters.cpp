#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/clientplayer.pb.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeColors(TProtobufClientMessageTranslator& out, const OutfitColor& colors)
{
    out.writeUInt8(colors.head());
    out.writeUInt8(colors.torso());
    out.writeUInt8(colors.legs());
    out.writeUInt8(colors.detail());
}

void writeGetOutfit(TProtobufClientMessageTranslator& out, const GameclientMessageGetOutfit& message)
{
    enum { TryOutfit = 1, Hireling = 2, TryMount = 3 };

    out.writeUInt8(message.kind());
    switch (message.kind()) {
    case TryOutfit:
    case TryMount:
        out.writeUInt16(message.look_type());
        break;
    case Hireling:
        out.writeUInt32(message.value());
        break;
    }
}

void writeSetOutfit(TProtobufClientMessageTranslator& out, const GameclientMessageSetOutfit& message)
{
    enum { OwnCharacter = 0, Hireling = 1 };

    out.writeUInt8(message.kind());
    out.writeUInt16(message.outfit().look_type());
    writeColors(out, message.outfit().colors());
    out.writeUInt8(message.outfit().addons());
    switch (message.kind()) {
    case OwnCharacter:
        out.writeUInt16(message.mount_data().mount_id());
        writeColors(out, message.mount_data().colors());
        out.writeUInt16(message.mount_data().summon_look_type());
        break;
    case Hireling:
        out.writeUInt32(message.value());
        break;
    }
}

void writeMount(TProtobufClientMessageTranslator& out, const GameclientMessageMount& message)
{
    out.writeBool(message.mounted());
}

void writeSetHirelingName(TProtobufClientMessageTranslator& out, const GameclientMessageSetHirelingName& message)
{
    out.writeString(message.name());
    out.writeUInt32(message.first_value());
    out.writeUInt32(message.second_value());
}

void writeRequestResourceBalance(TProtobufClientMessageTranslator& out,
                                 const GameclientMessageRequestResourceBalance& message)
{
    out.writeUInt8(message.resource_type());
}

const TClientMessageWriter writers[] = {
    writes<writeGetOutfit>,
    writes<writeSetOutfit>,
    writes<writeMount>,
    writes<writeSetHirelingName>,
    isTypeOnly<GameclientMessageBlessingsDialog>,
    writes<writeRequestResourceBalance>,
};

}

TClientMessageWriters playerMessageWriters()
{
    return writers;
}

}
