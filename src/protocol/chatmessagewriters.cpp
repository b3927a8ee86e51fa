#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeTalk(TProtobufClientMessageTranslator& out, const GameclientMessageTalk& message)
{
    enum { PrivateTo = 5, Channel = 7, GamemasterChannel = 14, GamemasterPrivateTo = 16 };

    out.writeUInt8(message.mode());
    if (message.mode() == Channel || message.mode() == GamemasterChannel)
        out.writeUInt16(message.channel_id());
    if (message.mode() == PrivateTo || message.mode() == GamemasterPrivateTo)
        out.writeString(message.receiver());
    out.writeString(message.text());
}

template <typename TMessage>
void writeChannelId(TProtobufClientMessageTranslator& out, const TMessage& message)
{
    out.writeUInt16(message.channel_id());
}

constexpr auto writeJoinChannel = writeChannelId<GameclientMessageJoinChannel>;
constexpr auto writeLeaveChannel = writeChannelId<GameclientMessageLeaveChannel>;

void writePrivateChannel(TProtobufClientMessageTranslator& out, const GameclientMessagePrivateChannel& message)
{
    out.writeString(message.name());
}

void writeEditGuildMessage(TProtobufClientMessageTranslator& out, const GameclientMessageEditGuildMessage& message)
{
    out.writeString(message.text());
}

template <typename TMessage>
void writeNameAndChannelId(TProtobufClientMessageTranslator& out, const TMessage& message)
{
    out.writeString(message.name());
    out.writeUInt16(message.channel_id());
}

constexpr auto writeInviteToChannel = writeNameAndChannelId<GameclientMessageInviteToChannel>;
constexpr auto writeExcludeFromChannel = writeNameAndChannelId<GameclientMessageExcludeFromChannel>;

const TClientMessageWriter writers[] = {
    writes<writeTalk>,
    isTypeOnly<GameclientMessageGetChannels>,
    writes<writeJoinChannel>,
    writes<writeLeaveChannel>,
    writes<writePrivateChannel>,
    isTypeOnly<GameclientMessageGuildMessage>,
    writes<writeEditGuildMessage>,
    isTypeOnly<GameclientMessageCloseNPCChannel>,
    isTypeOnly<GameclientMessageOpenChannel>,
    writes<writeInviteToChannel>,
    writes<writeExcludeFromChannel>,
};

}

TClientMessageWriters chatMessageWriters()
{
    return writers;
}

}
