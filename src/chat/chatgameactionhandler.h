#pragma once

#include "chat/chatchannelidentifier.h"
#include "input/gameactions.h"
#include "network/messagequeuefwd.h"
#include "shared/chatmessagemode.h"

#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::config {
class TClientOptions;
}

namespace velmo::chat {

class TChatChannelStorage;
class TTextStorage;
class TWhiteBlacklist;

/// Carries out the game actions of the chat: talking, joining and leaving, ignoring, and the texts that other parts of
/// the client want the player to read. What concerns only the chat window is TChatController's.
class TChatGameActionHandler : public QObject {
    Q_OBJECT

public:
    TChatGameActionHandler(std::shared_ptr<TChatChannelStorage> channels, std::shared_ptr<TTextStorage> texts,
                           std::shared_ptr<config::TClientOptions> clientOptions,
                           std::shared_ptr<shared::IClockService> clock);

    void sendTo(const network::TProtocolMessageQueue& queue) const;
    /// Without one, nobody can be ignored.
    void setWhiteBlacklist(std::shared_ptr<TWhiteBlacklist> list) { whiteBlacklist = std::move(list); }

public slots:
    /// Throws std::runtime_error for a volume at which players can't speak.
    void handleGameAction(std::shared_ptr<velmo::input::IGameAction> action);

signals:
    void sendGetChanneList(const velmo::protobuf::protocol::GameclientMessageGetChannels& message);
    void sendJoinChannel(const velmo::protobuf::protocol::GameclientMessageJoinChannel& message);
    void sendOpenChannel(const velmo::protobuf::protocol::GameclientMessageOpenChannel& message);
    void sendPrivateChannel(const velmo::protobuf::protocol::GameclientMessagePrivateChannel& message);
    void sendCloseNPCChannel(const velmo::protobuf::protocol::GameclientMessageCloseNPCChannel& message);
    void sendLeaveChannel(const velmo::protobuf::protocol::GameclientMessageLeaveChannel& message);
    void sendInviteToChannel(const velmo::protobuf::protocol::GameclientMessageInviteToChannel& message);
    void sendExcludeFromChannel(const velmo::protobuf::protocol::GameclientMessageExcludeFromChannel& message);
    void sendGuildMessage(const velmo::protobuf::protocol::GameclientMessageGuildMessage& message);
    void sendTalkMessage(const velmo::protobuf::protocol::GameclientMessageTalk& message);
    void sendSubscribeToUpdatesMessage(const velmo::protobuf::protocol::GameclientMessageSubscribeToUpdates& message);

private:
    void open(const input::payload::TChatChannel& chosen);
    void close(const input::payload::TChatChannel& chosen);
    void clear(const input::payload::TChatChannel& chosen);
    void showServerLog(const input::payload::TChatChannel& chosen);
    void hideServerLog(const input::payload::TChatChannel& chosen);
    void invite(const input::payload::TChatModeration& guest);
    void exclude(const input::payload::TChatModeration& guest);
    void subscribeToCharacterTracking(bool subscribe);

    void talkAloud(const input::TGameActionSendChatMessageWithSpeechVolume& talk);
    void broadcast(const input::TGameActionSendChatMessage& talk);
    void talkInChannel(const input::TGameActionSendChatMessageWithChannelID& talk);
    void talkPrivately(const input::TGameActionSendChatMessageWithRecipient& talk);
    void talkToNpc(const input::TGameActionSendChatMessageToNpc& talk);
    void ignore(const input::payload::TName& player);
    void unignore(const input::payload::TName& player);

    void addToServerLog(const input::payload::TColoredText& line);
    void showInStatusLine(const input::payload::TColoredText& line);
    void showBeneathMiddle(const input::payload::TColoredText& line);
    void markKeyword(const input::TGameActionAddGUITutorialMarker& marker);

    const std::shared_ptr<TChatChannelStorage> channels;
    const std::shared_ptr<TTextStorage> texts;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<TWhiteBlacklist> whiteBlacklist;
};

}
