#pragma once

#include "server/messagetypes.h"
#include "shared/chatmessagemode.h"

/// What a server says in the chat.
namespace chatmessages {

using localworld::EToClient;
using velmo::chat::EChatmessageMode;

inline constexpr quint16 WorldChannel = 3;

/// Where the mode tells a place or a channel, that is beside the player or the world channel.
inline QByteArray talk(EChatmessageMode mode, const QByteArray& speaker, const QByteArray& text)
{
    using enum EChatmessageMode;
    auto out = message(EToClient::Talk).u32(0).string(speaker).u16(12).u8(int(mode));
    if (mode == ChannelStatement)
        out.u16(WorldChannel);
    else if (mode != PrivateMessageReceived && mode != Broadcast && mode != NpcSpeechContinuation)
        out.position(32001, 32000, 7);
    return out.string(text);
}

inline QByteArray message(EChatmessageMode mode, const QByteArray& text)
{
    return message(EToClient::Text).u8(int(mode)).string(text);
}

inline QByteArray damage(quint32 first, quint32 second, EChatmessageMode mode = EChatmessageMode::DamageDealt)
{
    return message(EToClient::Text)
        .u8(int(mode))
        .position(32001, 32000, 7)
        .u32(first)
        .u8(180)
        .u32(second)
        .u8(30)
        .string("text");
}

inline QByteArray openChannel(quint16 id, const QByteArray& name)
{
    return message(EToClient::OpenChannel).u16(id).string(name).u16(0).u16(0);
}

inline QByteArray joinChannel(quint16 id, const QByteArray& name)
{
    return message(EToClient::ChannelEvent).u16(id).string(name).u8(0);
}

}
