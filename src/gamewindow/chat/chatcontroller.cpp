#include "gamewindow/chat/chatcontroller.h"

#include "chat/chatchannelstorage.h"
#include "chat/chatmodemanager.h"
#include "chat/chatprotocolmessagehandler.h"
#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "gameactions/chatgameactionprovider.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/contextmenuentries.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/clientconstants.h"
#include "shared/files/velmofilesystemhelper.h"

#include <QQmlEngine>

namespace velmo::gamewindow {

using namespace chat;
using namespace input;
using namespace EGameActionType;
using namespace std::chrono_literals;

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
    , mainView(clientOptions, mouseMapper, false)
    , secondaryView(clientOptions, mouseMapper, true)
    , tabs([this](const auto& identifier) { return mayComeForward(identifier); })
    , inputLine(chatItem, maxInputHistoryLength, chatModeManager, mainView, tabs)
    , memory(clientOptions, chatModeManager, tabs)
    , openChannelDialog(qmlEngine, dialogParent)
    , inviteDialog(qtTrId("chat_invite_player_caption"), qtTrId("chat_enter_character_name"),
                   shared::MaximumCharacterNameLength, qmlEngine, dialogParent)
    , excludeDialog(qtTrId("chat_exclude_player_caption"), qtTrId("chat_enter_character_name"),
                    shared::MaximumCharacterNameLength, qmlEngine, dialogParent)
    , messageDialog(qmlEngine, dialogParent)
{
    for (QTimer* timer : {&messageIgnoredTimer, &exivaSuppressedTimer})
        timer->setSingleShot(true);
    connectParts();

    setItemProperty("chatController", this);
    setItemProperty("chatChannelModel", &mainView);
    setItemProperty("chatChannelTabModel", &tabs);
}

TChatController::~TChatController()
{
    memory.detachSession();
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
    connect(&inputLine, &TChatInputLine::publishGameAction, this, &T::publishGameAction);
    connect(&inputLine, &TChatInputLine::passwordHeldBack, this, [this] {
        showMessage(qtTrId("chat_account_warning_caption"), qtTrId("chat_account_warning_description"));
    });
    connect(&openChannelDialog, &TOpenChatChannelDialogController::requestOpenChanel, this,
            [this](const auto& identifier) { publishChannelAction(OpenChatChannel, identifier); });
    connect(&inviteDialog, &TGenericEnterTextDialogController::textEntered, this,
            [this](const QString& name) { moderateWaitingChannel(InvitePlayerToChatChannel, name); });
    connect(&excludeDialog, &TGenericEnterTextDialogController::textEntered, this,
            [this](const QString& name) { moderateWaitingChannel(ExcludePlayerFromChatChannel, name); });
    connect(chatModeManager.get(), &TChatModeManager::chatModeChanged, this, &T::chatModeChanged);
    connect(&memory, &TChatMemory::publishGameAction, this, &T::publishGameAction);
    connect(&memory, &TChatMemory::openedBeside, this, &T::showInSecondaryView);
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
    inputLine.setGameSession(gameSession);
    if (gameSession && gameSession->getChatChannelStorage() && gameSession->getChatProtocolMessageHandler())
        attachSession();
    emit exivaOptionsAvailableChanged();
}

void TChatController::detachSession()
{
    memory.detachSession();
    sessionConnections.disconnectAll();

    messageDialog.close();
    openChannelDialog.close();
    inviteDialog.close();
    excludeDialog.close();

    showInSecondaryView(nullptr);
    tabs.setChatChannelStorage(nullptr);
    channels.reset();
}

void TChatController::attachSession()
{
    channels = gameSession->getChatChannelStorage();
    tabs.setChatChannelStorage(channels);
    memory.attachSession(gameSession);

    const auto onChannelRemoved = [this](const TChatChannelIdentifierPointer& identifier) {
        if (identifier == secondaryView.getIdentifier())
            showInSecondaryView(nullptr);
    };
    sessionConnections.follow(channels, &TChatChannelStorage::chatChannelRemoved, this, onChannelRemoved);
    sessionConnections.follow(gameSession->getChatProtocolMessageHandler(),
                              &TChatProtocolMessageHandler::currentlyAvailableChannels, &openChannelDialog,
                              &TOpenChatChannelDialogController::showChannels);
    sessionConnections.follow(gameSession, &game::IGameSession::worldTypeSet, this,
                              &TChatController::exivaOptionsAvailableChanged);
}

// The buttons and the input line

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
    act(action, this, on(CloseCurrentChatChannel, &T::closeCurrentChannel),
        on(ToggleServerLogSubscriptionInCurrentChatChannel, &T::toggleServerLogInCurrentChannel),
        on(ShowAsSecondaryChat, showChosenInSecondaryView), on(SelectAsSecondaryChat, showChosenInSecondaryView),
        on(HideAsSecondaryChat, [this] { showInSecondaryView(nullptr); }),
        on(DisplayNextChatChannelTab, [this] { tabs.onMakeNextChannelCurrent(); }),
        on(DisplayPreviousChatChannelTab, [this] { tabs.onMakePreviousChannelCurrent(); }));
    handleViewAction(*action);
    act(action, this, on(PressEnterInChat, &T::sendCurrentChatInput), on(SelectAllText, &T::selectAllText),
        on(RequestCopySelectedTextToClipboard, &T::copySelectedText),
        [this](const TGameActionSetCurrentChatChannelInputText& hotkey) { inputLine.takeHotkeyText(hotkey); });
    act(action, this, on(ExivaSuppressed, [this] { flash(exivaSuppressedTimer); }),
        on(RecentlyTraded, [this](const payload::TName& character) {
            showMessage(qtTrId("recently_traded_titel"), qtTrId("recently_traded_text").arg(character.name));
        }));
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
    if (!choice)
        return;
    TChatChannelController& view = choice->isSecondary ? secondaryView : mainView;
    const auto channel = choice->channel ? channels->findChannel(choice->channel) : view.getChatChannel();
    if (!channel)
        return;

    switch (action.getType()) {
    case SaveVisibleChatChannel:
        return appendToTextLog(channel);
    case SelectAllTextInVisibleChatChannel:
        return view.selectAll();
    case InviteToVisibleChatChannel:
        return askForName(inviteDialog, channel->getIdentifier());
    case ExcludeFromVisibleChatChannel:
        return askForName(excludeDialog, channel->getIdentifier());
    }
}

void TChatController::publishChannelAction(int type, const TChatChannelIdentifierPointer& identifier)
{
    emit publishGameAction(makeGameAction<TGameActionChatChannel>(type, identifier));
}

// Tabs and channels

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
    TGameActionList entries = identifier ? arrangeGameActionsForContextMenu(actions, contextmenus::ChatTab) : actions;
    std::erase_if(entries, [](const auto& entry) { return entry->getType() == ContextMenu; });
    if (const auto action =
            resolveClick(*mouseMapper, {EInputContext::ChatTab, mouseButton, keyboardModifiers}, actions, entries))
        emit publishGameAction(action);
}

bool TChatController::mayComeForward(const TChatChannelIdentifierPointer& identifier) const
{
    using enum EChatChannelIdentifierType;
    // What the player is writing to one person would go to whoever reads there.
    const auto current = tabs.currentIdentifier();
    const bool isPrivate = current && current->identifierType() == MessageTo && inputLine.isPlayerWriting();
    return !isPrivate || (identifier->identifierType() != Npc && identifier->identifierType() != ChannelId);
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

void TChatController::askForName(TGenericEnterTextDialogController& dialog,
                                 const TChatChannelIdentifierPointer& channel)
{
    waitingChannelId = channelIdOf(*channel);
    dialog.showDialog();
}

void TChatController::moderateWaitingChannel(int type, const QString& name)
{
    const auto channelId = std::exchange(waitingChannelId, std::nullopt);
    if (channelId && !name.trimmed().isEmpty())
        emit publishGameAction(makeGameAction<TGameActionChatChannelModeration>(type, *channelId, name.trimmed()));
}

void TChatController::appendToTextLog(const std::shared_ptr<TChatChannel>& channel)
{
    TChatChannelController view(clientOptions, mouseMapper, false);
    view.setChatChannel(channel);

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

// What is selected, and helpers

void TChatController::selectAllText()
{
    if (inputLine.text().isEmpty()) {
        mainView.selectAll();
    } else {
        mainView.startNewSelection(0, 0);
        emit selectAllChatInput();
    }
}

void TChatController::copySelectedText()
{
    if (const QString typed = inputLine.selectedText(); !typed.isEmpty())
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
