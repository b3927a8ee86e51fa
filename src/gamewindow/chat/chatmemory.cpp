#include "gamewindow/chat/chatmemory.h"

#include "chat/chatchannelstorage.h"
#include "chat/chatmodemanager.h"
#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/recordings.h"
#include "gamewindow/chat/chatchanneltabcontroller.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using namespace chat;
using namespace std::chrono_literals;

namespace {

/// The channels above it belong to a player, a guild or a team, and may be gone at the next login.
constexpr quint16 LastPublicChannelId = 9;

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
    for (const auto opened : {&TChatChannelStorage::newChatChannelOpened, &TChatChannelStorage::chatChannelReopend})
        sessionConnections.follow(channels, opened, this, &TChatMemory::onChannelOpened);
    sessionConnections.follow(gameSession, &game::IGameSession::gameLoginSuccessful, this, &TChatMemory::joinChannels);
}

void TChatMemory::detachSession()
{
    save();
    hasJoined = false;
    unopenedChannels.clear();
    sessionConnections.disconnectAll();
    newTabTimer.stop();
    characterTrackingTimer.stop();
    tabs.setMakeNewTabsCurrent(false);
    channels.reset();
    gameSession.reset();
}

void TChatMemory::joinChannels()
{
    const config::TChatOptions options = clientOptions->chatOptions();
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

void TChatMemory::loadChatMode()
{
    chatModeManager->setChatMode(clientOptions->chatOptions().isChatModeOn ? EChatMode::On : EChatMode::Off);
}

void TChatMemory::save()
{
    // What is open in a recording says nothing about the player's channels.
    if (!hasJoined || game::isRecording(*gameSession))
        return;

    config::TChatOptions options;
    options.isChatModeOn = chatModeManager->getChatMode() == EChatMode::On;
    options.isLootChannelOpen = channels->getLootChannel() != nullptr;
    for (int row = 0; row < tabs.rowCount(); ++row) {
        if (const auto id = channelIdOf(*tabs.identifierAt(row)); id && *id <= LastPublicChannelId)
            options.channelsToReopen.push_back(*id);
    }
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
    const auto answered = std::ranges::find(unopenedChannels, channelIdOf(*opened));
    // The server answers in turn: it has refused those before.
    if (answered != unopenedChannels.end())
        unopenedChannels.erase(unopenedChannels.begin(), answered + 1);
}

}
