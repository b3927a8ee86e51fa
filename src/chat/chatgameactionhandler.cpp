#include "chat/chatgameactionhandler.h"

#include "chat/chatchannelstorage.h"
#include "chat/textstorage.h"
#include "chat/whiteblacklist.h"
#include "config/clientoptions.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "network/messageconnections.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/tournaments.pb.h"

namespace velmo::chat {

using namespace input;
using namespace protobuf::protocol;

namespace {

constexpr int CharacterTrackingTopic = 0;

template <typename Payload>
const Payload& get(const IGameAction& action)
{
    return dynamic_cast<const Payload&>(action);
}

template <typename Message>
Message withChannelId(quint16 channelId)
{
    Message message;
    message.set_channel_id(channelId);
    return message;
}

template <typename Message>
Message moderationMessage(const IGameAction& action)
{
    const auto& moderation = get<payload::TChatModeration>(action);
    auto message = withChannelId<Message>(moderation.channelId);
    message.set_name(moderation.playerName.toStdString());
    return message;
}

GameclientMessageTalk talkMessage(EChatmessageMode mode, const IGameAction& action)
{
    GameclientMessageTalk message;
    message.set_mode(int(mode));
    message.set_text(get<payload::TText>(action).text.toStdString());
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
    if (!action)
        return;
    handleChannelAction(*action);
    handleTalkAction(*action);
    handleTextAction(*action);
    handleIgnoreAction(*action);
    handleTutorialAction(*action);
}

void TChatGameActionHandler::handleChannelAction(const IGameAction& action)
{
    using namespace EGameActionType;
    const auto identifier = [&] { return get<payload::TChatChannel>(action).channel; };

    switch (const int type = action.getType()) {
    case GetChatChannelList:
        emit sendGetChanneList({});
        break;
    case OpenChatChannel:
    case OpenMessageToChatChannel:
        openChannel(identifier());
        break;
    case CloseChatChannel:
        closeChannel(identifier());
        break;
    case ClearChatChannel:
        if (const auto channel = channels->findChannel(identifier()))
            channel->clearEntries();
        break;
    case ShowServerMessagesInChatChannel:
    case HideServerMessagesInChatChannel:
        if (const auto channel = channels->findChannel(identifier()))
            channel->setServerLogSubscription(type == ShowServerMessagesInChatChannel);
        break;
    case InvitePlayerToChatChannel:
    case InvitePlayerToPrivateChatChannel:
        emit sendInviteToChannel(moderationMessage<GameclientMessageInviteToChannel>(action));
        break;
    case ExcludePlayerFromChatChannel:
        emit sendExcludeFromChannel(moderationMessage<GameclientMessageExcludeFromChannel>(action));
        break;
    case GetGuildMessage:
        emit sendGuildMessage({});
        break;
    case ShowJoinLeaveMessages:
    case HideJoinLeaveMessages:
        clientOptions->setBoolOption(config::ConsoleShowJoinLeaveMessages, type == ShowJoinLeaveMessages);
        break;
    }
}

void TChatGameActionHandler::handleTalkAction(const IGameAction& action)
{
    using enum EChatmessageMode;
    switch (action.getType()) {
    case EGameActionType::SendChatMessageWithSpeechVolume:
        emit sendTalkMessage(
            talkMessage(modeForSpeechVolume(get<payload::TSpeechVolume>(action).speechVolume), action));
        break;
    case EGameActionType::SendChatMessage:
        emit sendTalkMessage(talkMessage(Broadcast, action));
        break;
    case EGameActionType::SendChatMessageWithChannelID: {
        const auto& channel = get<payload::TNumberedChannel>(action);
        auto message = talkMessage(channel.channelFlag ? ChannelAnnouncement : ChannelStatement, action);
        message.set_channel_id(channel.channelId);
        emit sendTalkMessage(message);
        break;
    }
    case EGameActionType::SendChatMessageWithRecipient:
        talkPrivately(action);
        break;
    case EGameActionType::SendChatMessageToNpc:
        talkToNpc(action);
        break;
    }
}

void TChatGameActionHandler::handleTextAction(const IGameAction& action)
{
    const auto* message = dynamic_cast<const payload::TColoredText*>(&action);
    const int type = action.getType();
    if (type == EGameActionType::ClearOldestMessageFromMapwindow)
        texts->clearOldestMessage();
    if (!message)
        return;

    const bool showsOnMap = clientOptions->getBoolOption(config::GameWindowShowMessages);
    if (type == EGameActionType::AddServerLogMessage)
        channels->addServerLogText(QDateTime::currentDateTime(), message->color, message->text);
    else if (type == EGameActionType::SetStatusLine && showsOnMap)
        texts->setStatusLine(message->text, message->color);
    else if (type == EGameActionType::AddBeneathMiddleMessage && showsOnMap)
        texts->addBeneathMiddleMessage(message->text, message->color);
}

void TChatGameActionHandler::handleIgnoreAction(const IGameAction& action)
{
    const bool ignores = action.getType() == EGameActionType::IgnoreName;
    if (!whiteBlacklist || (!ignores && action.getType() != EGameActionType::UnignoreName))
        return;

    const QString& name = get<payload::TName>(action).name;
    if (ignores)
        whiteBlacklist->addBlacklistEntry(name, false);
    else
        whiteBlacklist->removeBlacklistEntry(name);
    const QString notice = ignores ? qtTrId("ignoring_player_log_message") : qtTrId("unignoring_player_log_message");
    channels->addServerLogText(QDateTime::currentDateTime(), NoticeColor, notice.arg(name));
}

void TChatGameActionHandler::handleTutorialAction(const IGameAction& action)
{
    if (action.getType() == EGameActionType::RemoveAllTutorialMarkers) {
        channels->removeAllTutorialMarkers();
    } else if (action.getType() == EGameActionType::AddGUITutorialMarker) {
        const auto& marker = get<TGameActionAddGUITutorialMarker>(action);
        const auto* location =
            dynamic_cast<const TLocationNPCChatKeywordGameActionContext*>(marker.locationContext.get());
        if (location && !marker.objectContext)
            channels->addKeywordTutorialMarker(marker.markerId, location->keyword);
    }
}

void TChatGameActionHandler::openChannel(const TChatChannelIdentifierPointer& identifier)
{
    // The server's channels open with its answer.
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

void TChatGameActionHandler::closeChannel(const TChatChannelIdentifierPointer& identifier)
{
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

void TChatGameActionHandler::subscribeToCharacterTracking(bool subscribe)
{
    GameclientMessageSubscribeToUpdates message;
    message.set_subscribe(subscribe);
    message.set_topic(CharacterTrackingTopic);
    emit sendSubscribeToUpdatesMessage(message);
}

// The server doesn't echo what is said privately or to an NPC, so the player's line is written here.

void TChatGameActionHandler::talkPrivately(const IGameAction& action)
{
    using enum EChatmessageMode;
    const auto& talk = get<TGameActionSendChatMessageWithRecipient>(action);
    const bool isAnnouncement = talk.alternateMode == 1;
    const QColor color = chatChannelColorForMessageMode(PrivateMessageSent);
    const TChatSpeaker player{talk.senderName, talk.senderLevel};
    if (isAnnouncement)
        channels->addLocalChatStatement(clock->currentDateTime(), color, talk.text, player);
    else
        channels->addPrivateMessage(clock->currentDateTime(), color, talk.recipient, talk.text, player);

    auto message = talkMessage(isAnnouncement ? PrivateAnnouncementSent : PrivateMessageSent, action);
    message.set_receiver(talk.recipient.toStdString());
    emit sendTalkMessage(message);
}

void TChatGameActionHandler::talkToNpc(const IGameAction& action)
{
    const auto& talk = get<TGameActionSendChatMessageToNpc>(action);
    channels->addNpcStatement(clock->currentDateTime(), chatChannelColorForMessageMode(EChatmessageMode::SpeechToNpc),
                              talk.text, {talk.senderName, quint16(talk.senderLevel)});
    emit sendTalkMessage(talkMessage(EChatmessageMode::SpeechToNpc, action));
}

}
