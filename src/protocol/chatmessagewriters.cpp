#include "protocol/clientmessagewriters.h"
#include "shared/chatmessagemode.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeTalk(TProtobufClientMessageTranslator& out, const GameclientMessageTalk& message)
{
    using enum chat::EChatmessageMode;
    const auto mode = chat::EChatmessageMode(message.mode());

    out.writeUInt8(message.mode());
    if (mode == ChannelStatement || mode == ChannelAnnouncement)
        out.writeUInt16(message.channel_id());
    if (mode == PrivateMessageSent || mode == PrivateAnnouncementSent)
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
