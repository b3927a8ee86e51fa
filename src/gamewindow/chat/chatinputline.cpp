#include "gamewindow/chat/chatinputline.h"

#include "chat/chatchannelstorage.h"
#include "chat/chatmodemanager.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/chat/chatchannelcontroller.h"
#include "gamewindow/chat/chatchanneltabcontroller.h"

namespace velmo::gamewindow {

using namespace chat;

namespace {

constexpr char TextProperty[] = "currentChatInput";
constexpr char VolumeProperty[] = "currentSpeechVolumeButtonState";

}

TChatInputLine::TChatInputLine(QQuickItem* chatItem, int maxHistoryLength,
                               std::shared_ptr<TChatModeManager> chatModeManager,
                               const TChatChannelController& mainView, const TChatChannelTabController& tabs)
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

QString TChatInputLine::selectedText() const
{
    return chatItem ? chatItem->property("currentChatInputselectedText").toString() : QString();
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
    chatModeManager->leaveTemporaryChatMode();
    return send(typed, speechVolume == -1 ? Whisper : speechVolume == 1 ? Yell : Say, addressedChannel());
}

void TChatInputLine::sendKeyword(const QString& keyword)
{
    send(keyword, ESpeechVolume::Say, makeNpcChatChannelIdentifier());
}

void TChatInputLine::takeHotkeyText(const input::payload::TChatInput& hotkey)
{
    if (hotkey.sendNow)
        send(hotkey.text, ESpeechVolume::Say, hotkey.inLocalChat ? nullptr : addressedChannel());
    else
        setText(hotkey.text);
}

TChatChannelIdentifierPointer TChatInputLine::addressedChannel() const
{
    return mainView.writesToLocalChat() ? nullptr : tabs.currentIdentifier();
}

QString TChatInputLine::send(const QString& line, ESpeechVolume volume, const TChatChannelIdentifierPointer& channel)
{
    if (revealsPassword(line)) {
        emit passwordHeldBack();
        return {};
    }
    history.add(line);
    const auto channels = gameSession ? gameSession->getChatChannelStorage() : nullptr;
    if (!channels || !tabs.currentIdentifier())
        return {};

    const auto player = gameSession->getPlayerCreature().lock();
    const auto playerData = gameSession->getPlayerData();
    const auto ownChannel = channels->ownPrivateChannelIdentifier();
    const TChatInputContext context{
        .channel = channel,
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
