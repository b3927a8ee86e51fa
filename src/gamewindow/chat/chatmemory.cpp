#include "gamewindow/chat/chatmemory.h"

#include "chat/chatchannelstorage.h"
#include "chat/chatmodemanager.h"
#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/recordings.h"
#include "gamewindow/chat/chatchanneltabcontroller.h"
#include "input/gameactions.h"

#include <QScopedValueRollback>

namespace velmo::gamewindow {

using namespace chat;
using namespace std::chrono_literals;

namespace {

/// Conversations and the channels of groups may have ended by the next login.
bool comesBack(const TChatChannelIdentifierBase& identifier)
{
    return identifier.isDefaultChannel() || identifier.identifierType() == EChatChannelIdentifierType::Loot ||
           channelIdOf(identifier).value_or(LastPublicChannelId + 1) <= LastPublicChannelId;
}

}

TChatMemory::TChatMemory(std::shared_ptr<config::TClientOptions> options,
                         std::shared_ptr<TChatModeManager> chatModeManager, TChatChannelTabController& tabs)
    : clientOptions(std::move(options)), chatModeManager(std::move(chatModeManager)), tabs(tabs)
{
    loadChatMode();
    newTabTimer.setSingleShot(true);
    newTabTimer.setInterval(2s);
    characterTrackingTimer.setSingleShot(true);
    characterTrackingTimer.setInterval(1s);
    connect(&newTabTimer, &QTimer::timeout, this, [this] { this->tabs.setMakeNewTabsCurrent(true); });
    connect(&characterTrackingTimer, &QTimer::timeout, this,
            [this] { emit openedBeside(makeCharacterTrackingChannelIdentifier()); });
    connect(clientOptions.get(), &config::TClientOptions::chatOptionsChanged, this, [this] {
        loadChatMode();
        if (hasJoined && clientOptions->chatOptions() != saved)
            joinChannels();
    });
}

void TChatMemory::attachSession(std::shared_ptr<game::IGameSession> session)
{
    gameSession = std::move(session);
    channels = gameSession->getChatChannelStorage();
    newTabTimer.start();
    // After the tabs, which ask for what this forgets.
    for (const auto opened : {&TChatChannelStorage::newChatChannelOpened, &TChatChannelStorage::chatChannelReopend})
        sessionConnections.follow(channels, opened, this, &TChatMemory::onChannelOpened);
    sessionConnections.follow(gameSession, &game::IGameSession::gameLoginSuccessful, this, &TChatMemory::joinChannels);
}

void TChatMemory::detachSession()
{
    save();
    hasJoined = false;
    unopenedChannels.clear();
    awaitedBeside.clear();
    sessionConnections.disconnectAll();
    newTabTimer.stop();
    characterTrackingTimer.stop();
    tabs.setMakeNewTabsCurrent(false);
    channels.reset();
    gameSession.reset();
}

void TChatMemory::joinChannels()
{
    tabs.setMakeNewTabsCurrent(false);
    newTabTimer.start();
    const QScopedValueRollback asking(isAskingNow, true);

    const config::TChatOptions options = clientOptions->chatOptions();
    awaitedBeside = options.channelBeside;
    for (const auto& identifier : channels->channelIdentifiers())
        showBesideIfAwaited(identifier);
    unopenedChannels = options.channelsToReopen;
    // Options that are loaded during the game may name some that are open.
    std::erase_if(unopenedChannels, [this](quint16 id) { return channels->findOpenChannelById(id) != nullptr; });
    for (const quint16 id : std::vector(unopenedChannels))
        joinChannel(std::make_shared<TChannelIDChatChannelIdentifier>(id, "Channel to open"));
    if (options.isLootChannelOpen)
        joinChannel(makeLootChannelIdentifier());

    const bool isTournament = gameSession->getWorldTournamentType() != game::EWorldTournamentType::None;
    if (isTournament && clientOptions->getBoolOption(config::OpenCharacterTrackingChannelOnLogin)) {
        joinChannel(makeCharacterTrackingChannelIdentifier());
        characterTrackingTimer.start();
    }
    hasJoined = true;
}

bool TChatMemory::awaits(const TChatChannelIdentifierPointer& identifier) const
{
    const auto id = channelIdOf(*identifier);
    return id && std::ranges::find(unopenedChannels, *id) != unopenedChannels.end();
}

void TChatMemory::loadChatMode()
{
    chatModeManager->setChatMode(clientOptions->chatOptions().isChatModeOn ? EChatMode::On : EChatMode::Off);
}

void TChatMemory::save()
{
    // Nobody has opened the player's channels in a recording.
    if (!hasJoined || game::isRecording(*gameSession))
        return;

    config::TChatOptions options;
    options.isChatModeOn = chatModeManager->getChatMode() == EChatMode::On;
    options.isLootChannelOpen = channels->getLootChannel() != nullptr;
    for (int row = 0; row < tabs.rowCount(); ++row) {
        if (const auto id = channelIdOf(*tabs.identifierAt(row)); id && *id <= LastPublicChannelId)
            options.channelsToReopen.push_back(*id);
    }
    const auto beside = channelBeside();
    if (!beside)
        options.channelBeside = awaitedBeside;
    else if (comesBack(*beside))
        options.channelBeside = beside->displayName();
    options.channelsToReopen.insert(options.channelsToReopen.end(), unopenedChannels.begin(), unopenedChannels.end());
    saved = options;
    clientOptions->setChatOptions(options);
}

void TChatMemory::joinChannel(const TChatChannelIdentifierPointer& identifier)
{
    using namespace input;
    emit publishGameAction(makeGameAction<TGameActionChatChannel>(EGameActionType::OpenChatChannel, identifier));
}

void TChatMemory::onChannelOpened(const TChatChannelIdentifierPointer& opened)
{
    // The server answers in turn: it has refused those before.
    if (awaits(opened))
        unopenedChannels.erase(unopenedChannels.begin(),
                               std::ranges::find(unopenedChannels, *channelIdOf(*opened)) + 1);
    showBesideIfAwaited(opened);
}

void TChatMemory::showBesideIfAwaited(const TChatChannelIdentifierPointer& opened)
{
    if (awaitedBeside.isEmpty() || !comesBack(*opened) || opened->displayName() != awaitedBeside)
        return;
    awaitedBeside.clear();
    // On a slow line, the player may have put another one there.
    if (!channelBeside())
        emit openedBeside(opened);
}

TChatChannelIdentifierPointer TChatMemory::channelBeside() const
{
    for (const auto& identifier : channels->channelIdentifiers()) {
        if (channels->findChannel(identifier)->isShownInSecondaryView())
            return identifier;
    }
    return nullptr;
}

}
