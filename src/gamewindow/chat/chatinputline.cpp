#include "gamewindow/chat/chatinputline.h"

#include "chat/chatchannelstorage.h"
#include "chat/chatmodemanager.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/chat/chatchannelcontroller.h"
#include "gamewindow/chat/chatchanneltabcontroller.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using namespace chat;

namespace {

constexpr char TextProperty[] = "currentChatInput";
constexpr char VolumeProperty[] = "currentSpeechVolumeButtonState";

bool isForNpcs(const QString& text)
{
    static const QStringList Words = {"hi", "hello", "trade", "bye"};
    return Words.contains(text.trimmed(), Qt::CaseInsensitive);
}

}

TChatInputLine::TChatInputLine(QQuickItem* chatItem, int maxHistoryLength,
                               std::shared_ptr<TChatModeManager> chatModeManager,
                               const TChatChannelController& mainView, TChatChannelTabController& tabs)
    : chatItem(chatItem)
    , chatModeManager(std::move(chatModeManager))
    , mainView(mainView)
    , tabs(tabs)
    , history(maxHistoryLength)
{
}

void TChatInputLine::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    gameSession = std::move(session);
    history.clear();
    lastChannel.reset();
    unansweredConversation.reset();
    addresses.clear();
    setText({});
    if (chatItem)
        chatItem->setProperty(VolumeProperty, QString());
}

// What stands there

QString TChatInputLine::text() const
{
    return chatItem ? chatItem->property(TextProperty).toString() : QString();
}

void TChatInputLine::setText(const QString& text)
{
    if (chatItem)
        chatItem->setProperty(TextProperty, text);
}

void TChatInputLine::beginWith(const QString& text)
{
    setText(text);
    addressee = {};
    addressee.write(channelInMind());
}

QString TChatInputLine::selectedText() const
{
    return chatItem ? chatItem->property("currentChatInputselectedText").toString() : QString();
}

void TChatInputLine::onTextChanged()
{
    // A single letter begins another line, also when it replaces a whole one.
    const bool isFirstLetter = text().size() == 1;
    if (!isPlayerWriting() || isFirstLetter)
        addressee = {};
    if (isPlayerWriting())
        addressee.write(isFirstLetter ? answeredChannel() : channelInMind());
}

void TChatInputLine::onPrivateMessageAdded(const QString& partner, bool isReceived)
{
    const auto conversation = std::make_shared<TMessageToChatChannelIdentifier>(partner);
    const bool isReadThere = keyOf(channelInMind()) == keyOf(conversation);
    // The address that his last line has left in the field: who removes that doesn't answer.
    const bool isAddressed = text().startsWith('*' + partner + '*', Qt::CaseInsensitive);
    unansweredConversation = isReceived && !isReadThere && !isAddressed ? conversation : nullptr;
}

void TChatInputLine::showEarlier(const QString& line)
{
    if (line != text())
        beginWith(line);
}

void TChatInputLine::putAside()
{
    if (!isPlayerWriting())
        return;
    remember(text());
    setText({});
}

void TChatInputLine::goTo(const TChatChannelIdentifierPointer& channel)
{
    addressee.goTo(channel);
    if (keyOf(channel) == keyOf(unansweredConversation))
        unansweredConversation.reset();
    const auto left = std::exchange(lastChannel, channel);
    if (isPlayerWriting())
        return;
    addresses[keyOf(left)] = text();
    setText(std::exchange(addresses[keyOf(channel)], {}));
}

TChatInputLine::TChannelKey TChatInputLine::keyOf(const TChatChannelIdentifierPointer& channel)
{
    return channel ? TChannelKey(channel->identifierType(), channel->displayName().toLower()) : TChannelKey();
}

void TChatInputLine::abandon()
{
    if (chatModeManager->getChatMode() != EChatMode::TemporarilyOn)
        return;
    setText({});
    chatModeManager->leaveTemporaryChatMode();
}

void TChatInputLine::remember(const QString& line)
{
    if (!revealsPassword(line))
        history.add(line);
}

bool TChatInputLine::revealsPassword(const QString& line) const
{
    return gameSession && gameSession->containsPassword(line);
}

// Where it goes

void TChatInputLine::sendWritten()
{
    if (!chatItem)
        return;
    setText(sendTyped(text(), chatItem->property("currentSpeechVolume").toInt()));
    chatItem->setProperty(VolumeProperty, QString());
}

QString TChatInputLine::sendTyped(const QString& typed, int speechVolume)
{
    using enum ESpeechVolume;
    remember(typed);
    const ESpeechVolume volume = speechVolume == -1 ? Whisper : speechVolume == 1 ? Yell : Say;
    // Whichever villager he has clicked, the player talks to somebody now.
    if (hasWords(typed))
        tabs.forgetVillager();
    const auto channel = channelInMind();
    // Villagers are greeted aloud, and a greeting is no secret.
    const bool mayBeSent = isForNpcs(typed) || addressee.mayBeSentTo(channel);
    const bool isAnswer = !mayBeSent && std::exchange(unansweredConversation, nullptr);
    const QString objection =
        mayBeSent ? QString() : qtTrId(isAnswer ? "chat_answers_aloud" : "chat_meant_for_others").arg(addressee.name());
    const QString next =
        send(typed, volume, channel == tabs.currentIdentifier() ? addressedChannel() : channel, objection);
    // A line that has to stay can still be changed.
    if (!hasWords(next))
        chatModeManager->leaveTemporaryChatMode();
    return next;
}

void TChatInputLine::sendKeyword(const QString& keyword)
{
    send(keyword, ESpeechVolume::Say, makeNpcChatChannelIdentifier());
}

void TChatInputLine::takeHotkeyText(const input::payload::TChatInput& hotkey)
{
    if (hotkey.sendNow) {
        send(hotkey.text, ESpeechVolume::Say, hotkey.inLocalChat ? nullptr : addressedChannelFor(hotkey.text));
    } else {
        beginWith(hotkey.text);
        // What the player types next belongs to it.
        chatModeManager->switchChatMode(EChatMode::TemporarilyOn);
    }
}

TChatChannelIdentifierPointer TChatInputLine::channelInMind() const
{
    const auto awaited = tabs.awaitedConversation();
    return awaited ? awaited : tabs.currentIdentifier();
}

TChatChannelIdentifierPointer TChatInputLine::answeredChannel() const
{
    using enum EChatChannelIdentifierType;
    const auto here = channelInMind();
    const bool isHeardByMany = here && here->identifierType() != MessageTo && here->identifierType() != Npc;
    return isHeardByMany && unansweredConversation ? unansweredConversation : here;
}

TChatChannelIdentifierPointer TChatInputLine::addressedChannel() const
{
    const auto channel = mainView.getChatChannel();
    const bool isClosed = channel && channel->isClosed();
    return mainView.writesToLocalChat() && !isClosed ? nullptr : tabs.currentIdentifier();
}

TChatChannelIdentifierPointer TChatInputLine::addressedChannelFor(const QString& hotkeyText) const
{
    const auto channel = addressedChannel();
    const bool isRead = channel && channel->identifierType() == EChatChannelIdentifierType::ChannelId;
    return isRead && isForNpcs(hotkeyText) ? nullptr : channel;
}

QString TChatInputLine::send(const QString& line, ESpeechVolume volume, const TChatChannelIdentifierPointer& channel,
                             QString objection)
{
    if (revealsPassword(line)) {
        emit passwordHeldBack();
        return {};
    }
    const auto channels = gameSession ? gameSession->getChatChannelStorage() : nullptr;
    if (!channels || !tabs.currentIdentifier())
        return {};

    const auto player = gameSession->getPlayerCreature().lock();
    const auto playerData = gameSession->getPlayerData();
    const auto ownChannel = channels->ownPrivateChannelIdentifier();
    const auto openedChannel = channels->findChannel(channel);
    if (openedChannel && openedChannel->isClosed())
        objection = qtTrId("chat_channel_closed_message");
    const TChatInputContext context{
        .channel = channel,
        .objection = objection,
        .volume = volume,
        .ownPrivateChannelId = ownChannel ? channelIdOf(*ownChannel) : std::nullopt,
        .ownName = player ? player->getName() : QString(),
        .ownLevel = playerData ? playerData->level() : quint16(0),
    };
    const TChatInputResult result = interpretChatInput(line, context);
    if (result.action)
        emit publishGameAction(result.action);
    return result.nextLine;
}

}
