#include "protocol/servermessagereaders.h"
#include "shared/chatmessagemode.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

using enum chat::EChatmessageMode;

void readTalk(TTranslator& in, GameserverMessageTalk& message)
{
    message.set_statement_id(in.readUInt32());
    message.set_speaker_name(in.readString());
    if (message.statement_id() != 0)
        message.set_speaker_flag(in.readBool());
    message.set_speaker_level(in.readUInt16());
    message.set_mode(in.readUInt8());
    switch (chat::EChatmessageMode(message.mode())) {
    // Said somewhere on the map.
    case Say:
    case Whisper:
    case Yell:
    case Spell:
    case NpcSpeechBegin:
    case Sound:
    case Sound2:
    case Potion:
        in.readPosition(message.mutable_position());
        break;
    // Said in a channel.
    case ChannelStatement:
    case ChannelHighlight:
    case ChannelAnnouncement:
        message.set_channel_id(in.readUInt16());
        break;
    default:
        break;
    }
    message.set_text(in.readString());
}

void readMessage(TTranslator& in, GameserverMessageMessage& message)
{
    const auto readPositionAndValue = [&] {
        in.readPosition(message.mutable_position());
        message.set_primary_value(in.readUInt32());
        message.set_primary_color(in.readUInt8());
    };

    message.set_mode(in.readUInt8());
    switch (chat::EChatmessageMode(message.mode())) {
    // Texts of a channel.
    case ChannelInvitation:
    case ChannelText:
    case ChannelInfo:
    case ChannelText2:
        message.set_channel_id(in.readUInt16());
        break;
    // Damage, in two numbers.
    case DamageDealt:
    case DamageReceived:
    case DamageOfOthers:
        readPositionAndValue();
        message.set_secondary_value(in.readUInt32());
        message.set_secondary_color(in.readUInt8());
        break;
    // Other numbers that rise from a field.
    case Healing:
    case Experience:
    case HealingOfOthers:
    case ExperienceOfOthers:
    case Mana:
    case OwnNumber:
        readPositionAndValue();
        break;
    default:
        break;
    }
    message.set_text(in.readString());
}

void readChannels(TTranslator& in, GameserverMessageChannels& message)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        Channel* channel = message.add_channels();
        channel->set_channel_id(in.readUInt16());
        channel->set_name(in.readString());
    }
}

template <typename TMessage>
void readOpenedChannel(TTranslator& in, TMessage& message)
{
    message.set_channel_id(in.readUInt16());
    message.set_name(in.readString());
    ChatChannelParticipants* participants = message.mutable_participants();
    for (int count = in.readUInt16(); count > 0; --count)
        participants->add_members(in.readString());
    for (int count = in.readUInt16(); count > 0; --count)
        participants->add_invitees(in.readString());
}

constexpr auto readOpenChannel = readOpenedChannel<GameserverMessageOpenChannel>;
constexpr auto readOpenOwnChannel = readOpenedChannel<GameserverMessageOpenOwnChannel>;

void readPrivateChannel(TTranslator& in, GameserverMessagePrivateChannel& message)
{
    message.set_name(in.readString());
}

void readEditGuildMessage(TTranslator& in, GameserverMessageEditGuildMessage& message)
{
    message.set_text(in.readString());
}

void readCloseChannel(TTranslator& in, GameserverMessageCloseChannel& message)
{
    message.set_channel_id(in.readUInt16());
}

void readSnapBack(TTranslator& in, GameserverMessageSnapBack& message)
{
    message.set_direction(in.readUInt8());
}

void readChannelEvent(TTranslator& in, GameserverMessageChannelEvent& message)
{
    message.set_channel_id(in.readUInt16());
    message.set_name(in.readString());
    message.set_event(in.readUInt8());
}

const TServerMessageReader readers[] = {
    reads<readTalk>,           reads<readChannels>,         reads<readOpenChannel>,
    reads<readPrivateChannel>, reads<readEditGuildMessage>, reads<readOpenOwnChannel>,
    reads<readCloseChannel>,   reads<readMessage>,          reads<readSnapBack>,
    reads<readChannelEvent>,
};

}

TServerMessageReaders chatMessageReaders()
{
    return readers;
}

}
