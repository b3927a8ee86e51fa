#include "chat/chatgameactionhandler.h"

#include "chat/chatchannelstorage.h"
#include "chat/textstorage.h"
#include "chat/whiteblacklist.h"
#include "config/clientoptions.h"
#include "input/gameactioncontext.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "shared/text/textcolors.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/tournaments.pb.h"

namespace velmo::chat {

using namespace input;
using namespace protobuf::protocol;

namespace {

constexpr int CharacterTrackingTopic = 0;

template <typename Message>
Message withChannelId(quint16 channelId)
{
    Message message;
    message.set_channel_id(channelId);
    return message;
}

template <typename Message>
Message moderationMessage(const payload::TChatModeration& guest)
{
    auto message = withChannelId<Message>(guest.channelId);
    message.set_name(guest.playerName.toStdString());
    return message;
}

GameclientMessageTalk talkMessage(EChatmessageMode mode, const payload::TText& talk)
{
    GameclientMessageTalk message;
    message.set_mode(int(mode));
    message.set_text(talk.text.toStdString());
    return message;
}

EChatmessageMode modeForSpeechVolume(int volume)
{
    switch (ESpeechVolume(volume)) {
    case ESpeechVolume::Whisper:
        return EChatmessageMode::Whisper;
    case ESpeechVolume::Say:
        return EChatmessageMode::Say;
    case ESpeechVolume::Yell:
        return EChatmessageMode::Yell;
    default:
        throw std::runtime_error(
            QStringLiteral("ESpeechVolume %1 should not be converted to EChatmessageMode!").arg(volume).toStdString());
    }
}

}

TChatGameActionHandler::TChatGameActionHandler(std::shared_ptr<TChatChannelStorage> channels,
                                               std::shared_ptr<TTextStorage> texts,
                                               std::shared_ptr<config::TClientOptions> clientOptions,
                                               std::shared_ptr<shared::IClockService> clock)
    : channels(std::move(channels))
    , texts(std::move(texts))
    , clientOptions(std::move(clientOptions))
    , clock(std::move(clock))
{
}

void TChatGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TChatGameActionHandler;
    send(this, queue, &T::sendGetChanneList, &T::sendJoinChannel, &T::sendOpenChannel, &T::sendPrivateChannel,
         &T::sendCloseNPCChannel, &T::sendLeaveChannel, &T::sendInviteToChannel, &T::sendExcludeFromChannel,
         &T::sendGuildMessage, &T::sendTalkMessage, &T::sendSubscribeToUpdatesMessage);
}

void TChatGameActionHandler::handleGameAction(std::shared_ptr<IGameAction> action)
{
    using namespace EGameActionType;
    using T = TChatGameActionHandler;
    // Channels
    act(action, this, on(GetChatChannelList, [this] { emit sendGetChanneList({}); }), on(OpenChatChannel, &T::open),
        on(OpenMessageToChatChannel, &T::open), on(CloseChatChannel, &T::close), on(ClearChatChannel, &T::clear),
        on(ShowServerMessagesInChatChannel, &T::showServerLog), on(HideServerMessagesInChatChannel, &T::hideServerLog),
        on(InvitePlayerToChatChannel, &T::invite), on(InvitePlayerToPrivateChatChannel, &T::invite),
        on(ExcludePlayerFromChatChannel, &T::exclude), on(GetGuildMessage, [this] { emit sendGuildMessage({}); }),
        on(ShowJoinLeaveMessages, [this] { clientOptions->setBoolOption(config::ConsoleShowJoinLeaveMessages, true); }),
        on(HideJoinLeaveMessages,
           [this] { clientOptions->setBoolOption(config::ConsoleShowJoinLeaveMessages, false); }));
    // Talking and ignoring
    act(action, this, &T::talkAloud, &T::broadcast, &T::talkInChannel, &T::talkPrivately, &T::talkToNpc,
        on(IgnoreName, &T::ignore), on(UnignoreName, &T::unignore));
    // Messages and tutorial markers
    act(action, this, on(AddServerLogMessage, &T::addToServerLog), on(SetStatusLine, &T::showInStatusLine),
        on(AddBeneathMiddleMessage, &T::showBeneathMiddle),
        on(ClearOldestMessageFromMapwindow, [this] { texts->clearOldestMessage(); }), &T::markKeyword,
        on(RemoveAllTutorialMarkers, [this] { channels->removeAllTutorialMarkers(); }));
}

void TChatGameActionHandler::open(const payload::TChatChannel& chosen)
{
    const auto& identifier = chosen.channel;
    // The first three open with the server's answer.
    switch (identifier->identifierType()) {
    case EChatChannelIdentifierType::ChannelId:
        emit sendJoinChannel(withChannelId<GameclientMessageJoinChannel>(*channelIdOf(*identifier)));
        break;
    case EChatChannelIdentifierType::MessageTo: {
        GameclientMessagePrivateChannel message;
        message.set_name(identifier->displayName().toStdString());
        emit sendPrivateChannel(message);
        break;
    }
    case EChatChannelIdentifierType::OwnPrivateChannelToOpen:
        emit sendOpenChannel({});
        break;
    case EChatChannelIdentifierType::CharacterTracking:
        if (!channels->getCharacterTrackingChannel())
            subscribeToCharacterTracking(true);
        [[fallthrough]];
    default:
        channels->openChannel(identifier);
    }
}

void TChatGameActionHandler::close(const payload::TChatChannel& chosen)
{
    const auto& identifier = chosen.channel;
    if (const auto channelId = channelIdOf(*identifier)) {
        // The number of a private channel that was closed may be another channel's by now.
        const auto channel = channels->findChannel(identifier);
        if (serverChannelKindOf(*identifier) != EServerChannelKind::Private || (channel && !channel->isClosed()))
            emit sendLeaveChannel(withChannelId<GameclientMessageLeaveChannel>(*channelId));
    } else if (identifier->identifierType() == EChatChannelIdentifierType::Npc) {
        emit sendCloseNPCChannel({});
    } else if (identifier->identifierType() == EChatChannelIdentifierType::CharacterTracking) {
        subscribeToCharacterTracking(false);
    }
    channels->removeChannel(identifier);
}

void TChatGameActionHandler::clear(const payload::TChatChannel& chosen)
{
    if (const auto channel = channels->findChannel(chosen.channel))
        channel->clearEntries();
}

void TChatGameActionHandler::showServerLog(const payload::TChatChannel& chosen)
{
    if (const auto channel = channels->findChannel(chosen.channel))
        channel->setServerLogSubscription(true);
}

void TChatGameActionHandler::hideServerLog(const payload::TChatChannel& chosen)
{
    if (const auto channel = channels->findChannel(chosen.channel))
        channel->setServerLogSubscription(false);
}

void TChatGameActionHandler::invite(const payload::TChatModeration& guest)
{
    emit sendInviteToChannel(moderationMessage<GameclientMessageInviteToChannel>(guest));
}

void TChatGameActionHandler::exclude(const payload::TChatModeration& guest)
{
    emit sendExcludeFromChannel(moderationMessage<GameclientMessageExcludeFromChannel>(guest));
}

void TChatGameActionHandler::subscribeToCharacterTracking(bool subscribe)
{
    GameclientMessageSubscribeToUpdates message;
    message.set_subscribe(subscribe);
    message.set_topic(CharacterTrackingTopic);
    emit sendSubscribeToUpdatesMessage(message);
}

void TChatGameActionHandler::talkAloud(const TGameActionSendChatMessageWithSpeechVolume& talk)
{
    emit sendTalkMessage(talkMessage(modeForSpeechVolume(talk.speechVolume), talk));
}

void TChatGameActionHandler::broadcast(const TGameActionSendChatMessage& talk)
{
    emit sendTalkMessage(talkMessage(EChatmessageMode::Broadcast, talk));
}

void TChatGameActionHandler::talkInChannel(const TGameActionSendChatMessageWithChannelID& talk)
{
    using enum EChatmessageMode;
    auto message = talkMessage(talk.channelFlag ? ChannelAnnouncement : ChannelStatement, talk);
    message.set_channel_id(talk.channelId);
    emit sendTalkMessage(message);
}

// The server doesn't echo what is said privately or to an NPC, so the player's line is written here.

void TChatGameActionHandler::talkPrivately(const TGameActionSendChatMessageWithRecipient& talk)
{
    using enum EChatmessageMode;
    const bool isAnnouncement = talk.alternateMode == 1;
    const QColor color = chatChannelColorForMessageMode(PrivateMessageSent);
    const TChatSpeaker player{talk.senderName, talk.senderLevel};
    if (isAnnouncement)
        channels->addLocalChatStatement(clock->currentDateTime(), color, talk.text, player);
    else
        channels->addPrivateMessage(clock->currentDateTime(), color, talk.recipient, talk.text, player);

    auto message = talkMessage(isAnnouncement ? PrivateAnnouncementSent : PrivateMessageSent, talk);
    message.set_receiver(talk.recipient.toStdString());
    emit sendTalkMessage(message);
}

void TChatGameActionHandler::talkToNpc(const TGameActionSendChatMessageToNpc& talk)
{
    channels->addNpcStatement(clock->currentDateTime(), chatChannelColorForMessageMode(EChatmessageMode::SpeechToNpc),
                              talk.text, {talk.senderName, quint16(talk.senderLevel)});
    emit sendTalkMessage(talkMessage(EChatmessageMode::SpeechToNpc, talk));
}

void TChatGameActionHandler::ignore(const payload::TName& player)
{
    if (!whiteBlacklist)
        return;
    whiteBlacklist->addBlacklistEntry(player.name, false);
    channels->addServerLogText(QDateTime::currentDateTime(), shared::NoticeColor,
                               qtTrId("ignoring_player_log_message").arg(player.name));
}

void TChatGameActionHandler::unignore(const payload::TName& player)
{
    if (!whiteBlacklist)
        return;
    whiteBlacklist->removeBlacklistEntry(player.name);
    channels->addServerLogText(QDateTime::currentDateTime(), shared::NoticeColor,
                               qtTrId("unignoring_player_log_message").arg(player.name));
}

void TChatGameActionHandler::addToServerLog(const payload::TColoredText& line)
{
    channels->addServerLogText(QDateTime::currentDateTime(), line.color, line.text);
}

void TChatGameActionHandler::showInStatusLine(const payload::TColoredText& line)
{
    if (clientOptions->getBoolOption(config::GameWindowShowMessages))
        texts->setStatusLine(line.text, line.color);
}

void TChatGameActionHandler::showBeneathMiddle(const payload::TColoredText& line)
{
    if (clientOptions->getBoolOption(config::GameWindowShowMessages))
        texts->addBeneathMiddleMessage(line.text, line.color);
}

void TChatGameActionHandler::markKeyword(const TGameActionAddGUITutorialMarker& marker)
{
    const auto* location = dynamic_cast<const TLocationNPCChatKeywordGameActionContext*>(marker.locationContext.get());
    if (location && !marker.objectContext)
        channels->addKeywordTutorialMarker(marker.markerId, location->keyword);
}

}
