#include "gamewindow/chat/chatcontroller.h"

#include "chat/chatchannelstorage.h"
#include "chat/chatmodemanager.h"
#include "chat/chatprotocolmessagehandler.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "game/recordings.h"
#include "gameactions/chatgameactionprovider.h"
#include "gamewindow/clickactions.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "input/takinggameactions.h"
#include "shared/clientconstants.h"
#include "shared/files/velmofilesystemhelper.h"
#include "world/worldmapstorage.h"

#include <QQmlEngine>
#include <QScopedValueRollback>

namespace velmo::gamewindow {

using namespace chat;
using namespace input;
using namespace EGameActionType;
using namespace std::chrono_literals;

namespace {

constexpr char InputProperty[] = "currentChatInput";
constexpr char VolumeProperty[] = "currentSpeechVolumeButtonState";
/// The channels above it belong to a party, a guild or a player, and may be gone at the next login.
constexpr quint16 LastPublicChannelId = 9;

bool isForNpcs(const QString& text)
{
    static const QStringList Words = {"hi", "hello", "trade", "bye"};
    return Words.contains(text.trimmed(), Qt::CaseInsensitive);
}

/// The field of the map to which the player walks, or on which he uses something; null for any other action.
const worldmap::TWorldMapCoordinate* clickedField(const IGameAction& action)
{
    if (const auto* movement = dynamic_cast<const TGameActionPlayerMovementIntent*>(&action)) {
        const auto* walk = dynamic_cast<const TMovementIntentTargetCoordinate*>(movement->intent.get());
        return walk ? &walk->destination : nullptr;
    }
    const auto* use = dynamic_cast<const TGameActionUse*>(&action);
    return use ? coordinateOf(*use->locationContext) : nullptr;
}

// clang-format off
constexpr int TabMenuLayout[] = {
    InviteToVisibleChatChannel, ExcludeFromVisibleChatChannel, ContextMenuSeparator,
    GetGuildMessage, ShowJoinLeaveMessages, HideJoinLeaveMessages, ContextMenuSeparator,
    CloseChatChannel, ShowServerMessagesInChatChannel, HideServerMessagesInChatChannel, ContextMenuSeparator,
    ShowAsSecondaryChat, HideAsSecondaryChat, SelectAsSecondaryChat, ContextMenuSeparator,
    SaveVisibleChatChannel, ClearChatChannel,
};
// clang-format on

}

TChatController::TChatController(int maxInputHistoryLength, QQuickItem* dialogParent, QQuickItem* chatItem,
                                 QQmlEngine* qmlEngine, std::shared_ptr<config::TClientOptions> clientOptions,
                                 std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper,
                                 std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                                 std::shared_ptr<TChatModeManager> chatModeManager)
    : chatItem(chatItem)
    , clientOptions(clientOptions)
    , mouseMapper(mouseMapper)
    , fileSystemHelper(std::move(fileSystemHelper))
    , chatModeManager(chatModeManager)
    , history(maxInputHistoryLength)
    , mainView(clientOptions, mouseMapper, false)
    , secondaryView(clientOptions, mouseMapper, true)
    , tabs([this](const auto& identifier) { return !isRemembered(identifier) && !isPlayerWriting(); })
    , openChannelDialog(qmlEngine, dialogParent)
    , inviteDialog(qtTrId("chat_invite_player_caption"), qtTrId("chat_enter_character_name"),
                   shared::MaximumCharacterNameLength, qmlEngine, dialogParent)
    , excludeDialog(qtTrId("chat_exclude_player_caption"), qtTrId("chat_enter_character_name"),
                    shared::MaximumCharacterNameLength, qmlEngine, dialogParent)
    , messageDialog(qmlEngine, dialogParent)
{
    loadChatMode();
    messageDialog.setCloseOnButtonClick(true);
    for (QTimer* timer : {&newTabTimer, &characterTrackingTimer, &messageIgnoredTimer, &exivaSuppressedTimer})
        timer->setSingleShot(true);
    newTabTimer.setInterval(2s);
    connectParts();

    setItemProperty("chatController", this);
    setItemProperty("chatChannelModel", &mainView);
    setItemProperty("chatChannelTabModel", &tabs);
}

TChatController::~TChatController()
{
    saveChatOptions();
    for (const char* name : {"chatChannelTabModel", "chatChannelModel", "secondaryChatChannelModel", "chatController"})
        setItemProperty(name, nullptr);
}

void TChatController::connectParts()
{
    using T = TChatController;
    connect(&mainView, &TChatChannelController::publishGameAction, this, &T::publishGameAction);
    connect(&secondaryView, &TChatChannelController::publishGameAction, this, &T::publishGameAction);
    connect(&tabs, &TChatChannelTabController::chatChannelTabClicked, this, &T::onChatChannelTabClicked);
    connect(&tabs, &TChatChannelTabController::currentChatChannelChanged, this, [this](const auto& identifier) {
        mainView.setChatChannel(channels ? channels->findChannel(identifier) : nullptr);
    });
    connect(&openChannelDialog, &TOpenChatChannelDialogController::requestOpenChanel, this,
            [this](const auto& identifier) { publishChannelAction(OpenChatChannel, identifier); });
    connect(&inviteDialog, &TGenericEnterTextDialogController::textEntered, this,
            [this](const QString& name) { moderateWaitingChannel(InvitePlayerToChatChannel, name); });
    connect(&excludeDialog, &TGenericEnterTextDialogController::textEntered, this,
            [this](const QString& name) { moderateWaitingChannel(ExcludePlayerFromChatChannel, name); });
    connect(chatModeManager.get(), &TChatModeManager::chatModeChanged, this, &T::chatModeChanged);
    connect(clientOptions.get(), &config::TClientOptions::chatOptionsChanged, this, [this] {
        loadChatMode();
        if (channelsRestored)
            openChannelsFromConfig();
    });

    connect(&newTabTimer, &QTimer::timeout, this, [this] { tabs.setMakeNewTabsCurrent(true); });
    connect(&characterTrackingTimer, &QTimer::timeout, this,
            [this] { showInSecondaryView(makeCharacterTrackingChannelIdentifier()); });
    connect(&messageIgnoredTimer, &QTimer::timeout, this, &T::flashesChanged);
    connect(&exivaSuppressedTimer, &QTimer::timeout, this, &T::flashesChanged);
}

// The session

void TChatController::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    detachSession();
    gameSession = std::move(session);
    mainView.setGameSession(gameSession);
    secondaryView.setGameSession(gameSession);
    if (gameSession && gameSession->getChatChannelStorage() && gameSession->getChatProtocolMessageHandler())
        attachSession();
    emit exivaOptionsAvailableChanged();
}

void TChatController::detachSession()
{
    saveChatOptions();
    unopenedChannels.clear();
    sessionConnections.disconnectAll();
    newTabTimer.stop();
    characterTrackingTimer.stop();

    messageDialog.close();
    openChannelDialog.close();
    inviteDialog.close();
    excludeDialog.close();
    history.clear();
    if (chatItem) {
        chatItem->setProperty(InputProperty, QString());
        chatItem->setProperty(VolumeProperty, QString());
    }

    showInSecondaryView(nullptr);
    tabs.setChatChannelStorage(nullptr);
    tabs.setMakeNewTabsCurrent(false);
    channels.reset();
}

void TChatController::attachSession()
{
    channels = gameSession->getChatChannelStorage();
    tabs.setChatChannelStorage(channels);
    newTabTimer.start();

    const auto onChannelRemoved = [this](const TChatChannelIdentifierPointer& identifier) {
        if (identifier == secondaryView.getIdentifier())
            showInSecondaryView(nullptr);
    };
    sessionConnections.follow(channels, &TChatChannelStorage::chatChannelRemoved, this, onChannelRemoved);
    // After the tabs, which ask for what this forgets.
    for (const auto opened : {&TChatChannelStorage::newChatChannelOpened, &TChatChannelStorage::chatChannelReopend})
        sessionConnections.follow(channels, opened, this, &TChatController::forgetUnopenedChannel);
    sessionConnections.follow(gameSession->getChatProtocolMessageHandler(),
                              &TChatProtocolMessageHandler::currentlyAvailableChannels, &openChannelDialog,
                              &TOpenChatChannelDialogController::showChannels);
    sessionConnections.follow(gameSession, &game::IGameSession::gameLoginSuccessful, this,
                              &TChatController::openChannelsFromConfig);
    sessionConnections.follow(gameSession, &game::IGameSession::worldTypeSet, this,
                              &TChatController::exivaOptionsAvailableChanged);
}

void TChatController::openChannelsFromConfig()
{
    tabs.setMakeNewTabsCurrent(false);
    newTabTimer.start();
    const QScopedValueRollback restoring(isRestoringChannels, true);

    const config::TChatOptions options = clientOptions->chatOptions();
    unopenedChannels = options.channelsToReopen;
    // Options that are loaded during the game may name some that are open.
    std::erase_if(unopenedChannels, [this](quint16 id) { return channels->findOpenChannelById(id) != nullptr; });
    for (const quint16 id : std::vector(unopenedChannels))
        publishChannelAction(OpenChatChannel, std::make_shared<TChannelIDChatChannelIdentifier>(id, "Channel to open"));
    if (options.isLootChannelOpen)
        publishChannelAction(OpenChatChannel, makeLootChannelIdentifier());

    const bool isTournament = gameSession && gameSession->getWorldTournamentType() != game::EWorldTournamentType::None;
    if (isTournament && clientOptions->getBoolOption(config::OpenCharacterTrackingChannelOnLogin)) {
        publishChannelAction(OpenChatChannel, makeCharacterTrackingChannelIdentifier());
        characterTrackingTimer.start(1s);
    }
    channelsRestored = true;
}

void TChatController::loadChatMode()
{
    chatModeManager->setChatMode(clientOptions->chatOptions().isChatModeOn ? EChatMode::On : EChatMode::Off);
}

void TChatController::saveChatOptions()
{
    // Nobody has opened the player's channels in a recording.
    if (!channels || !std::exchange(channelsRestored, false) || game::isRecording(*gameSession))
        return;

    config::TChatOptions options;
    options.isChatModeOn = chatModeManager->getChatMode() == EChatMode::On;
    options.isLootChannelOpen = channels->getLootChannel() != nullptr;
    for (int row = 0; row < tabs.rowCount(); ++row) {
        if (const auto id = channelIdOf(*tabs.identifierAt(row)); id && *id <= LastPublicChannelId)
            options.channelsToReopen.push_back(*id);
    }
    options.channelsToReopen.insert(options.channelsToReopen.end(), unopenedChannels.begin(), unopenedChannels.end());
    clientOptions->setChatOptions(options);
}

bool TChatController::isRemembered(const TChatChannelIdentifierPointer& identifier) const
{
    const auto id = channelIdOf(*identifier);
    return id && std::ranges::find(unopenedChannels, *id) != unopenedChannels.end();
}

void TChatController::forgetUnopenedChannel(const TChatChannelIdentifierPointer& opened)
{
    // The server answers in turn: it has refused those before.
    if (isRemembered(opened))
        unopenedChannels.erase(unopenedChannels.begin(),
                               std::ranges::find(unopenedChannels, *channelIdOf(*opened)) + 1);
}

// The buttons

bool TChatController::exivaOptionsAvailable() const
{
    return gameSession && gameSession->getWorldType() == game::EWorldType::OptionalPvP;
}

int TChatController::chatMode() const
{
    return int(chatModeManager->getChatMode());
}

void TChatController::requestChannelList()
{
    emit publishGameAction(makeGameAction<TGameActionGetChatChannelList>());
}

void TChatController::openWhiteBlacklistDialog()
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(ShowIgnorelist));
}

void TChatController::openExivaOptionsDialog()
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(ShowExivaOptions));
}

void TChatController::onChatModeButtonClicked()
{
    chatModeManager->toggleChatMode();
}

void TChatController::onChatInputClicked()
{
    chatModeManager->switchOnChatMode();
}

void TChatController::onChatInputEscapePressed()
{
    if (chatModeManager->getChatMode() != EChatMode::TemporarilyOn)
        return;
    chatItem->setProperty(InputProperty, QString());
    chatModeManager->leaveTemporaryChatMode();
}

void TChatController::flash(QTimer& timer)
{
    timer.start(1s);
    emit flashesChanged();
}

// Game actions

void TChatController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    if (!action || !channels || !chatItem)
        return;

    using T = TChatController;
    const auto showChosenInSecondaryView = [this](const payload::TChatChannel& chosen) {
        showInSecondaryView(chosen.channel);
    };
    const auto goToChosen = [this](const payload::TChatChannel& chosen) { goToChannel(chosen.channel); };
    act(action, this, on(OpenChatChannel, goToChosen), on(OpenMessageToChatChannel, goToChosen),
        on(StartTalkingToNPC, &T::awaitAnswerToGreeting),
        on(GetChatChannelList, [this] { openChannelDialog.awaitChannels(); }));
    if (const auto* field = clickedField(*action))
        onFieldClicked(*field);
    act(action, this, on(CloseCurrentChatChannel, &T::closeCurrentChannel),
        on(ToggleServerLogSubscriptionInCurrentChatChannel, &T::toggleServerLogInCurrentChannel),
        on(ShowAsSecondaryChat, showChosenInSecondaryView), on(SelectAsSecondaryChat, showChosenInSecondaryView),
        on(HideAsSecondaryChat, [this] { showInSecondaryView(nullptr); }),
        on(DisplayNextChatChannelTab, [this] { tabs.onMakeNextChannelCurrent(); }),
        on(DisplayPreviousChatChannelTab, [this] { tabs.onMakePreviousChannelCurrent(); }));
    handleViewAction(*action);
    act(action, this, on(PressEnterInChat, &T::sendCurrentChatInput), on(SelectAllText, &T::selectAllText),
        on(RequestCopySelectedTextToClipboard, &T::copySelectedText),
        [this](const TGameActionSetCurrentChatChannelInputText& line) {
            if (line.sendNow)
                send(line.text, ESpeechVolume::Say, line.inLocalChat ? nullptr : addressedChannelFor(line.text));
            else
                chatItem->setProperty(InputProperty, line.text);
        });
    act(action, this, on(ExivaSuppressed, [this] { flash(exivaSuppressedTimer); }),
        on(RecentlyTraded, [this](const payload::TName& character) {
            showMessage(qtTrId("recently_traded_titel"), qtTrId("recently_traded_text").arg(character.name));
        }));
}

void TChatController::goToChannel(const TChatChannelIdentifierPointer& identifier)
{
    if (isRestoringChannels)
        return;
    dropAddress();
    tabs.goTo(identifier);
    // Who begins a conversation is about to write.
    if (identifier->identifierType() == EChatChannelIdentifierType::MessageTo)
        chatModeManager->switchChatMode(EChatMode::TemporarilyOn);
}

void TChatController::awaitAnswerToGreeting()
{
    // Later, since the greeting first leads to the local chat.
    QMetaObject::invokeMethod(
        this,
        [this] {
            dropAddress();
            tabs.await(makeNpcChatChannelIdentifier());
        },
        Qt::QueuedConnection);
}

void TChatController::onFieldClicked(const worldmap::TWorldMapCoordinate& field)
{
    // The one under the mouse is known only from the next frame on, and not at all without highlights.
    const auto worldMap = gameSession->getWorldMapStorage();
    if (worldMap && std::ranges::any_of(worldMap->getCreaturesInside(worldmap::TWorldMapCuboid(field)),
                                        [](const auto& creature) { return creature->isNpc(); }))
        awaitAnswerToGreeting();
}

void TChatController::closeCurrentChannel()
{
    const auto current = mainView.getChatChannel();
    if (current && !current->getIdentifier()->isDefaultChannel())
        publishChannelAction(CloseChatChannel, current->getIdentifier());
}

void TChatController::toggleServerLogInCurrentChannel()
{
    const auto current = mainView.getChatChannel();
    if (current && !current->getIdentifier()->isDefaultChannel())
        publishChannelAction(current->isSubscribedToServerLog() ? HideServerMessagesInChatChannel
                                                                : ShowServerMessagesInChatChannel,
                             current->getIdentifier());
}

void TChatController::handleViewAction(const IGameAction& action)
{
    const auto* choice = dynamic_cast<const payload::TChatView*>(&action);
    TChatChannelController& view = choice && choice->isSecondary ? secondaryView : mainView;
    if (!view.getChatChannel())
        return;

    switch (action.getType()) {
    case SaveVisibleChatChannel:
        return appendToTextLog(view);
    case SelectAllTextInVisibleChatChannel:
        return view.selectAll();
    case InviteToVisibleChatChannel:
        return askForName(inviteDialog, view);
    case ExcludeFromVisibleChatChannel:
        return askForName(excludeDialog, view);
    }
}

void TChatController::publishChannelAction(int type, const TChatChannelIdentifierPointer& identifier)
{
    emit publishGameAction(makeGameAction<TGameActionChatChannel>(type, identifier));
}

// Tabs and views

void TChatController::onSecondaryChannelClicked(int mouseButton, int keyboardModifiers)
{
    onChatChannelTabClicked(secondaryView.getIdentifier(), mouseButton, keyboardModifiers);
}

void TChatController::onChatChannelTabClicked(const TChatChannelIdentifierPointer& identifier, int mouseButton,
                                              int keyboardModifiers)
{
    const auto provider = gameSession ? gameSession->getChatGameActionProvider() : nullptr;
    if (!provider)
        return;

    const TGameActionList actions = provider->channelContextMenuActions(identifier);
    TGameActionList entries = identifier ? arrangeGameActionsForContextMenu(actions, TabMenuLayout) : actions;
    std::erase_if(entries, [](const auto& entry) { return entry->getType() == ContextMenu; });
    if (const auto action =
            resolveClick(*mouseMapper, {EInputContext::ChatTab, mouseButton, keyboardModifiers}, actions, entries))
        emit publishGameAction(action);
}

void TChatController::showInSecondaryView(const TChatChannelIdentifierPointer& identifier)
{
    if (const auto shown = secondaryView.getChatChannel())
        shown->setShownInSecondaryView(false);

    const auto channel = channels ? channels->findChannel(identifier) : nullptr;
    secondaryView.setChatChannel(channel);
    setItemProperty("secondaryChatChannelModel", channel ? &secondaryView : nullptr);
    if (channel) {
        channel->setShownInSecondaryView(true);
        tabs.clearNews(identifier);
    }
}

void TChatController::askForName(TGenericEnterTextDialogController& dialog, const TChatChannelController& view)
{
    waitingChannelId = channelIdOf(*view.getIdentifier());
    dialog.showDialog();
}

void TChatController::moderateWaitingChannel(int type, const QString& name)
{
    const auto channelId = std::exchange(waitingChannelId, std::nullopt);
    if (channelId && !name.trimmed().isEmpty())
        emit publishGameAction(makeGameAction<TGameActionChatChannelModeration>(type, *channelId, name.trimmed()));
}

void TChatController::appendToTextLog(const TChatChannelController& view)
{
    const QDateTime now = QDateTime::currentDateTime();
    const QString date = QLocale(QLocale::English, QLocale::UnitedKingdom).toString(now, "ddd MMM dd hh:mm:ss yyyy");
    QString text = '\n' + qtTrId("chat_save_contents").arg(view.channelName(), date) + '\n';
    for (int row = 0; row < view.rowCount(); ++row)
        text += view.plainTextAt(row) + '\n';

    const QString path = fileSystemHelper->appendToTextLog(view.channelName(), text);
    if (path.isEmpty())
        qWarning() << "The chat channel" << view.channelName() << "could not be saved.";
    else
        channels->addServerLogText(now, chatChannelColorForMessageMode(EChatmessageMode::Status),
                                   qtTrId("chat_append_contents").arg(view.channelName(), path));
}

// The input line

void TChatController::sendCurrentChatInput()
{
    const QString nextLine = sendChatMessage(chatItem->property(InputProperty).toString(),
                                             chatItem->property("currentSpeechVolume").toInt());
    chatItem->setProperty(InputProperty, nextLine);
    chatItem->setProperty(VolumeProperty, QString());
}

QString TChatController::sendChatMessage(const QString& text, int speechVolume)
{
    using enum ESpeechVolume;
    chatModeManager->leaveTemporaryChatMode();
    if (!revealsPassword(text))
        history.add(text);
    const ESpeechVolume volume = speechVolume == -1 ? Whisper : speechVolume == 1 ? Yell : Say;
    // What is meant for somebody alone must not be said aloud because his tab is late.
    const auto awaited = tabs.awaitedChannel();
    const bool isForAwaited = awaited && awaited->identifierType() == EChatChannelIdentifierType::MessageTo;
    return send(text, volume, isForAwaited ? awaited : addressedChannel());
}

void TChatController::sendKeyword(const QString& keyword)
{
    send(keyword, ESpeechVolume::Say, makeNpcChatChannelIdentifier());
}

TChatChannelIdentifierPointer TChatController::addressedChannel() const
{
    const auto channel = mainView.getChatChannel();
    const bool isClosed = channel && channel->isClosed();
    return mainView.writesToLocalChat() && !isClosed ? nullptr : tabs.currentIdentifier();
}

TChatChannelIdentifierPointer TChatController::addressedChannelFor(const QString& buttonText) const
{
    const auto channel = addressedChannel();
    const bool canNpcsHear = !channel || channel->identifierType() == EChatChannelIdentifierType::Npc;
    return isForNpcs(buttonText) && !canNpcsHear ? nullptr : channel;
}

QString TChatController::send(const QString& text, ESpeechVolume volume, const TChatChannelIdentifierPointer& channel)
{
    if (revealsPassword(text)) {
        showMessage(qtTrId("chat_account_warning_caption"), qtTrId("chat_account_warning_description"));
        return {};
    }
    if (!channels || !tabs.currentIdentifier())
        return {};

    const auto player = gameSession->getPlayerCreature().lock();
    const auto playerData = gameSession->getPlayerData();
    const auto ownChannel = channels->ownPrivateChannelIdentifier();
    const auto openedChannel = channels->findChannel(channel);
    const TChatInputContext context{
        .channel = channel,
        .isChannelClosed = openedChannel && openedChannel->isClosed(),
        .volume = volume,
        .ownPrivateChannelId = ownChannel ? channelIdOf(*ownChannel) : std::nullopt,
        .ownName = player ? player->getName() : QString(),
        .ownLevel = playerData ? playerData->level() : quint16(0),
    };
    if (!channel && isForNpcs(text))
        tabs.await(makeNpcChatChannelIdentifier());
    const TChatInputResult result = interpretChatInput(text, context);
    if (result.action)
        emit publishGameAction(result.action);
    return result.nextLine;
}

bool TChatController::revealsPassword(const QString& text) const
{
    return gameSession && gameSession->containsPassword(text);
}

bool TChatController::isPlayerWriting() const
{
    return chatItem && hasWords(chatItem->property(InputProperty).toString());
}

void TChatController::dropAddress()
{
    if (chatItem && !isPlayerWriting())
        chatItem->setProperty(InputProperty, QString());
}

void TChatController::selectAllText()
{
    if (chatItem->property(InputProperty).toString().isEmpty()) {
        mainView.selectAll();
    } else {
        mainView.startNewSelection(0, 0);
        emit selectAllChatInput();
    }
}

void TChatController::copySelectedText()
{
    if (const QString typed = chatItem->property("currentChatInputselectedText").toString(); !typed.isEmpty())
        emit publishGameAction(makeGameAction<TGameActionCopyTextToClipboard>(typed));
    else if (mainView.hasSelection())
        mainView.copySelectionToClipboard();
    else if (secondaryView.hasSelection())
        secondaryView.copySelectionToClipboard();
}

void TChatController::showMessage(const QString& caption, const QString& text)
{
    messageDialog.showMessage(caption, text, createOkMessageDialogButtons());
}

void TChatController::setItemProperty(const char* name, QObject* object)
{
    if (object)
        QQmlEngine::setObjectOwnership(object, QQmlEngine::CppOwnership);
    if (chatItem)
        chatItem->setProperty(name, QVariant::fromValue(object));
}

}
