#include "assets/assetservices.h"
#include "chat/chatmodemanager.h"
#include "client/clientcontrollers.h"
#include "client/frameloop.h"
#include "client/frameratetracking.h"
#include "client/gameapplication.h"
#include "client/gameclient.h"
#include "client/nextframetimestamppredictor.h"
#include "config/characterconfigurationmanager.h"
#include "config/clientoptions.h"
#include "config/clientoptionsuploader.h"
#include "creatures/creature.h"
#include "cyclopedia/itempricestorage.h"
#include "game/gameactionrouter.h"
#include "game/gamesessionmetainfo.h"
#include "gamewindow/frame/gamewindowcontroller.h"
#include "gamewindow/login/authenticationprocesscontroller.h"
#include "gamewindow/login/gamesessiondisconnectreactioncontroller.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameactions.h"
#include "session/gameservergamesession.h"
#include "session/tutorialsessiondumpgamesession.h"
#include "shared/clientconstants.h"
#include "shared/crash/crashhandler.h"

#include <malloc.h>
#include <QQuickWindow>

namespace velmo::client {

using game::IGameSession;
using input::makeGameAction;
using shared::TQtConnectionWrapper;

namespace {

constexpr int SessionTickMilliseconds = 50;
constexpr int ReconnectWindowMilliseconds = 2500;

/// The wrapper passes on the first of the session's signals, once the session has returned from it.
template <typename... TSignal>
void relay(const IGameSession* session, TQtConnectionWrapper& wrapper, TSignal... sessionSignals)
{
    (wrapper.sourceConnections.follow(session, sessionSignals, &wrapper, &TQtConnectionWrapper::onSignalEmitted), ...);
}

void showConnecting(gamewindow::TMessageDialogController& dialog)
{
    dialog.showMessage(qtTrId("connecting_caption"), qtTrId("connecting_description"),
                       gamewindow::createCancelMessageDialogButtons());
}

}

void TGameClient::setUpSessionRelays()
{
    sessionTickTimer.setTimerType(Qt::PreciseTimer);
    sessionTickTimer.setInterval(SessionTickMilliseconds);
    sessionTickTimer.callOnTimeout(this, [this] { currentGameSession->serviceConnections(); });

    reconnectTimer.setSingleShot(true);
    reconnectTimer.setInterval(ReconnectWindowMilliseconds);
    // The game goes on for too long: when it ends, the player chooses a character anew.
    reconnectTimer.callOnTimeout(this,
                                 [this] { controllers->disconnectReactions->setReturnToCharacterSelection(true); });

    connect(&sessionConnectedWrapper, &TQtConnectionWrapper::signal, this, &TGameClient::onGameSessionConnected);
    connect(&sessionLoginSuccessfulWrapper, &TQtConnectionWrapper::signal, this, &TGameClient::showCurrentCharacter);
    connect(&sessionDisconnectedWrapper, &TQtConnectionWrapper::signal, this, &TGameClient::onGameSessionDisconnected);
    connect(this, &TGameClient::currentGamesessionDisconnected, chatModeManager.get(),
            &chat::TChatModeManager::onCurrentGamesessionDisconnected);
}

void TGameClient::connectClientToGameserverWithExistingCredentials()
{
    if (!currentGameSession) {
        reconnectTimer.stop();
        showConnecting(*controllers->connectingDialog);
        QTimer::singleShot(0, this, &TGameClient::onConnectClientToGameserver);
    } else if (!reconnectTimer.isActive()) {
        constexpr bool ShowsCharacterList = false;
        emit publishGameAction(makeGameAction<input::TGameActionQuitGame>(ShowsCharacterList));
        reconnectTimer.start();
    }
}

void TGameClient::onConnectClientToGameserver()
{
    gameSessionQueue.clear();
    // The player may have cancelled in the meantime.
    if (!controllers->connectingDialog->isShown())
        return;
    if (controllers->login->selectedCharacters().size() != 1) {
        controllers->connectingDialog->close();
        return;
    }
    queueTutorialIfNeeded();
    gameSessionQueue.push_back(buildGameserverSessionMetaInfo());
    controllers->disconnectReactions->setReturnToCharacterSelection(false);
    autoconnectNextGameSessionInQueue();
}

void TGameClient::onAbortConnectClientToGameserver()
{
    gameSessionQueue.clear();
    controllers->connectingDialog->close();
    onGameSessionDisconnected();
    controllers->login->restart(false);
}

void TGameClient::autoconnectNextGameSessionInQueue()
{
    if (gameSessionQueue.empty())
        return;
    const std::shared_ptr<game::TGameSessionMetaInfo> request = std::move(gameSessionQueue.front());
    gameSessionQueue.pop_front();
    try {
        startSession(request);
    } catch (const std::exception& error) {
        onAbortConnectClientToGameserver();
        emit showErrorAsPopupAndCriticalLog(QString::fromUtf8(error.what()));
    }
}

void TGameClient::startSession(const std::shared_ptr<game::TGameSessionMetaInfo>& request)
{
    switch (request->getSessionKind()) {
    case game::EGameSessionKind::Gameserver:
        startGameserverSession(std::static_pointer_cast<game::TGameserverGameSessionMetaInfo>(request));
        break;
    case game::EGameSessionKind::Sessiondump:
        startReplay(createSession<game::TSessiondumpGameSession>(), request);
        break;
    case game::EGameSessionKind::TutorialSessiondump:
        startReplay(createSession<game::TTutorialSessiondumpGameSession>(), request);
        break;
    }
}

template <typename TSession>
std::shared_ptr<TSession> TGameClient::createSession() const
{
    return std::make_shared<TSession>(fileSystemHelper, assets->appearancesManager, assets->appearanceInstanceFactory,
                                      clientOptions, clipboardHelper, urlTools, clock, itemPriceStorage);
}

void TGameClient::startReplay(const std::shared_ptr<IGameSession>& session,
                              const std::shared_ptr<game::TGameSessionMetaInfo>& request)
{
    controllers->disconnectReactions->forbidReconnecting();
    // The prices in a recording are those of no market that the player deals on.
    itemPriceStorage->setMarketWorld({});
    session->initialize(request);
    setCurrentGameSession(session);
    session->start();
}

void TGameClient::startGameserverSession(const std::shared_ptr<game::TGameserverGameSessionMetaInfo>& request)
{
    setCurrentGameSession(nullptr);
    itemPriceStorage->setMarketWorld(request->loginRequestData.character.worldName);
    const auto session = createSession<game::TGameserverGameSession>();
    session->initialize(request);
    setCurrentGameSession(session);
    session->connectToGameserver();
    session->start();
}

void TGameClient::setCurrentGameSession(std::shared_ptr<IGameSession> session)
{
    // The old session outlives the controllers' hold on it.
    const std::shared_ptr<IGameSession> previous = currentGameSession;
    if (previous)
        detachCurrentGameSession();

    controllers->tellSession(session);
    nextFrameTimestampPredictor->setGameSession(session);
    frameLoop->setInGame(session != nullptr);

    currentGameSession = std::move(session);
    if (currentGameSession)
        attachCurrentGameSession();
}

void TGameClient::attachCurrentGameSession()
{
    IGameSession* const session = currentGameSession.get();
    gameActionRouter->join(*session->getGameActionRouter());
    lendServices(*session);

    connect(session, &IGameSession::playerCreatureAddedToCreatureStorage, this,
            &TGameClient::onPlayerCreatureAddedToCreatureStorage);
    connect(session, &IGameSession::gameLoginAdviceMessage, this, &TGameClient::onGameSessionLoginAdvice);
    connect(session, &IGameSession::gameLoginErrorMessage, this, [this] { controllers->connectingDialog->close(); });
    connect(session, &IGameSession::showCharacterSelectionDialog, this, [this] { controllers->login->restart(false); });
    using config::TCharacterConfigurationManager;
    connect(session->getCharacterConfigurationManager().get(), &TCharacterConfigurationManager::savingFailed, this,
            &TGameClient::onSavingFailed);
    isSavingFailureTold = false;
    relay(session, sessionConnectedWrapper, &IGameSession::connected);
    relay(session, sessionLoginSuccessfulWrapper, &IGameSession::gameLoginSuccessful);
    relay(session, sessionDisconnectedWrapper, &IGameSession::disconnected, &IGameSession::connectionError);
    sessionTickTimer.start();
}

void TGameClient::detachCurrentGameSession()
{
    // If saving still fails, the player is told once more: what isn't written when the client ends is gone.
    isSavingFailureTold = false;
    controllers->savePendingChanges();
    const std::shared_ptr<IGameSession> session = std::move(currentGameSession);
    sessionTickTimer.stop();
    session->disconnect(this);
    for (auto* wrapper : {&sessionConnectedWrapper, &sessionLoginSuccessfulWrapper, &sessionDisconnectedWrapper}) {
        wrapper->sourceConnections.disconnectAll();
        wrapper->reset();
    }
    // A tutorial gives the player's own options back.
    session->quit();
    // The prices are saved; the next character may have none, and would inherit them.
    itemPriceStorage->fromJson({});
    gameActionRouter->separate(*session->getGameActionRouter());
    takeServicesBack(*session);
}

void TGameClient::onGameSessionConnected()
{
    const auto& login = controllers->login;
    login->stopLoginProcess();
    if (frameRateTracking && !login->selectedCharacters().empty()) {
        const auto& character = login->selectedCharacters().front();
        frameRateTracking->fpsDropsLogger.setCharacter(character.characterName, character.worldName);
    }
    if (clientOptionsUploader)
        clientOptionsUploader->uploadClientOptions(login->credentials().email, clientOptions->toJson());
}

void TGameClient::onGameSessionLoginAdvice(const QString& text)
{
    controllers->loginAdviceDialog->showMessage(qtTrId("login_advice_dialog_caption"), text,
                                                gamewindow::createOkMessageDialogButtons());
}

void TGameClient::onPlayerCreatureAddedToCreatureStorage(const std::weak_ptr<creatures::TCreature>& player)
{
    const auto creature = player.lock();
    if (!creature)
        return;

    constexpr bool ShowsStatusMessage = false;
    emit publishGameAction(
        makeGameAction<input::TGameActionTryToSwitchHotkeySet>(creature->getName(), ShowsStatusMessage));
    if (frameRateTracking) {
        connect(creature.get(), &creatures::TCreature::positionWasUpdated, &frameRateTracking->fpsDropsLogger,
                &FPSDropsLogger::setPlayerPosition);
    }
    QTimer::singleShot(0, this, &TGameClient::showGame);
}

void TGameClient::showGame()
{
    if (!currentGameSession)
        return;
    controllers->connectingDialog->close();
    controllers->gameWindow->switchToGameScreen();
    // The allocator keeps what loading has freed, 10 MB and more. To give it back takes several milliseconds.
    QTimer::singleShot(std::chrono::seconds(1), this, [] { malloc_trim(0); });
}

void TGameClient::onGameSessionDisconnected()
{
    if (!currentGameSession)
        return;

    controllers->connectingDialog->close();
    if (!gameSessionQueue.empty()) {
        // The start screen is seen until the next game has begun.
        showConnecting(*controllers->connectingDialog);
        autoconnectNextGameSessionInQueue();
    } else {
        setCurrentGameSession(nullptr);
        // Mostly the reactions have done that, and each time the web services are asked anew.
        if (controllers->gameWindow->showsGame())
            controllers->gameWindow->switchToStartScreen();
        showCurrentCharacter();
        if (reconnectTimer.isActive())
            connectClientToGameserverWithExistingCredentials();
    }
    if (frameRateTracking)
        frameRateTracking->upload();
    emit currentGamesessionDisconnected();
}

void TGameClient::showCurrentCharacter()
{
    const auto& selected = controllers->login->selectedCharacters();
    const bool isPlaying = currentGameSession && !selected.empty();
    mainWindow()->setProperty("windowTitleExtension", isPlaying ? selected.front().characterName : QString());
    if (!isPlaying) {
        clearCrashReportCharacterInfo();
        return;
    }
    shared::TCrashHandler::instance().setMetadata(shared::CrashMetadata::Character, selected.front().characterName);
    shared::TCrashHandler::instance().setMetadata(shared::CrashMetadata::Server, selected.front().worldName);
}

}
