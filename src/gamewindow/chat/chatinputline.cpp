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

bool isWord(const QString& text, const char* word)
{
    return text.trimmed().compare(QLatin1String(word), Qt::CaseInsensitive) == 0;
}

bool isForNpcs(const QString& text)
{
    static const QStringList Words = {"hi", "hello", "trade", "bye"};
    return Words.contains(text.trimmed(), Qt::CaseInsensitive);
}

bool isSame(const TChatChannelIdentifierPointer& channel, const TChatChannelIdentifierPointer& other)
{
    return channel && other && *channel == *other;
}

/// Whether it has replaced all that stood there. Who changes a part leaves the first or the last letter.
bool isAnotherLine(const QString& line, const QString& former)
{
    return line.trimmed().size() == 1 || !(former.startsWith(line.front()) || former.endsWith(line.back()));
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
    addressLeft = {};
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
    const QString former = std::exchange(lastText, text());
    const auto here = channelInMind();
    const bool isAddress = !lastText.isEmpty() && !isPlayerWriting();
    if (isAddress || isSame(here, addressLeft.tab))
        addressLeft = {isAddress ? lastText : QString(), here};

    if (!isPlayerWriting() || isAnotherLine(lastText, former))
        addressee = {};
    if (isPlayerWriting())
        addressee.write(here);
    else
        tabs.goToVillager();
}

void TChatInputLine::showEarlier(const QString& line)
{
    if (text() != shownEarlier)
        halfWritten = {text(), addressee};
    if (line.isEmpty() || line == halfWritten.text) {
        setText(halfWritten.text);
        addressee = halfWritten.addressee;
        addressee.goTo(channelInMind());
    } else {
        beginWith(line);
    }
    shownEarlier = text();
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
    if (text().isEmpty() && isSame(channel, addressLeft.tab))
        setText(addressLeft.text);
    else if (text() == addressLeft.text && !isSame(channel, addressLeft.tab))
        setText({});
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
    // Who has greeted a trader may be quicker than his answer.
    const bool isForTrader = tabs.isVillagerAwaited() && isWord(typed, "trade");
    const auto channel = isForTrader ? makeNpcChatChannelIdentifier() : channelInMind();
    const QString objection = isForTrader || addressee.mayBeSentTo(channel)
                                  ? QString()
                                  : qtTrId("chat_meant_for_others").arg(addressee.name());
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
    const auto awaited = tabs.awaitedChannel();
    const bool isConversation = awaited && awaited->identifierType() == EChatChannelIdentifierType::MessageTo;
    return isConversation ? awaited : tabs.currentIdentifier();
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
    if (!channel && objection.isEmpty() && isForNpcs(line) && !isWord(line, "bye"))
        tabs.awaitVillager(shared::LongestWaitForAnswer);
    const TChatInputResult result = interpretChatInput(line, context);
    if (result.action)
        emit publishGameAction(result.action);
    return result.nextLine;
}

}
