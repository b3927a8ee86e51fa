#include "gamewindow/login/gamesessiondisconnectreactioncontroller.h"

#include "game/igamesession.h"
#include "gamewindow/frame/gamewindowcontroller.h"
#include "gamewindow/login/authenticationprocesscontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/connectionstatus.h"

namespace velmo::gamewindow {

using game::IGameSession;
using TSelf = TGameSessionDisconnectReactionController;

namespace {

/// Before each try to reach a server that doesn't answer.
constexpr std::array ReconnectWaitSeconds = {1, 1, 1, 2, 4, 5, 5, 5, 5};
constexpr int SilentServerWaitSeconds = 60;

bool saysClientIsTooOld(const QString& message)
{
    return message.contains("client version") &&
           (message.contains("too old") || message.contains("outdated") || message.contains("invalid"));
}

}

TGameSessionDisconnectReactionController::TGameSessionDisconnectReactionController(
    std::shared_ptr<authentication::TAuthenticationProcessController> authenticationProcessController,
    std::shared_ptr<TGameWindowController> gameWindowController, QQmlEngine* qmlEngine, QQuickItem* placeholder)
    : authenticationProcessController(std::move(authenticationProcessController))
    , gameWindowController(std::move(gameWindowController))
    , loginErrorDialog(qmlEngine, placeholder)
    , connectionProblemDialog(qmlEngine, placeholder)
    , clientTooOldDialog(qmlEngine, placeholder)
    , loginWaitDialog(qmlEngine, placeholder)
    , pingTimeoutWaitDialog(qmlEngine, placeholder)
    , reconnectWaitDialog(qmlEngine, placeholder)
{
    for (TMessageDialogController* dialog : {&loginErrorDialog, &connectionProblemDialog})
        connect(dialog, &TMessageDialogController::buttonClicked, this, &TSelf::showCharacterSelection);
    connect(&clientTooOldDialog, &TMessageDialogController::buttonClicked, this, &TSelf::onClientTooOldAnswered);

    using TWait = TWaitDialogController;
    connect(&loginWaitDialog, &TWait::waitTimeElapsed, this, &TSelf::loginAgainAfterLoginWaitElapsed);
    connect(&loginWaitDialog, &TWait::waitAborted, this, &TSelf::showCharacterSelection);
    connect(&reconnectWaitDialog, &TWait::waitTimeElapsed, this, &TSelf::loginAgainAfterLoginWaitElapsed);
    connect(&reconnectWaitDialog, &TWait::waitAborted, this, &TSelf::onFailedConnectionWaitAborted);
    connect(&pingTimeoutWaitDialog, &TWait::waitTimeElapsed, this, &TSelf::onPingTimeoutWaitTimeElapsed);
    connect(&pingTimeoutWaitDialog, &TWait::waitAborted, this, &TSelf::onPingTimeoutWaitTimeElapsed);
}

void TGameSessionDisconnectReactionController::setGameSession(std::shared_ptr<IGameSession> gameSession)
{
    pingTimeoutWaitDialog.close();
    connections.disconnectAll();
    session = std::move(gameSession);
    if (!session)
        return;

    // Of the session before: the player goes on without an answer.
    connectionProblemDialog.close();
    connectionEstablished = false;
    setDisconnectExpected(false);
    connections.follow(session, &IGameSession::connectionError, this, &TSelf::onConnectionError);
    connections.follow(session, &IGameSession::gameLoginErrorMessage, this, &TSelf::onGameLoginErrorMessage);
    connections.follow(session, &IGameSession::gameLoginWaitMessage, this, &TSelf::onGameLoginWaitMessage);
    connections.follow(session, &IGameSession::gameLoginChallengeMessage, this, &TSelf::onGameSessionConnected);
    connections.follow(session, &IGameSession::gameLoginSuccessful, this, &TSelf::onGameSessionLoginSuccessful);
    connections.follow(session, &IGameSession::disconnected, this, &TSelf::onGameSessionDisconnected);
    connections.follow(session, &IGameSession::expectDisconnect, this, &TSelf::setDisconnectExpected);
    connections.follow(session, &IGameSession::pingTimeout, this, &TSelf::onGameSessionPingTimeout);
    connections.follow(session, &IGameSession::pingTimeoutRecovered, this, &TSelf::onGameSessionPingTimeoutRecovered);
}

void TGameSessionDisconnectReactionController::setDisconnectExpected(bool expected)
{
    disconnectExpectedUntil = expected ? QDeadlineTimer(QDeadlineTimer::Forever) : QDeadlineTimer();
}

void TGameSessionDisconnectReactionController::forbidReconnecting()
{
    reconnectAttempts = ReconnectWaitSeconds.size();
}

void TGameSessionDisconnectReactionController::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(pGameAction, this, [this](const input::TGameActionQuitGame& quit) {
        disconnectExpectedUntil = std::max(disconnectExpectedUntil, QDeadlineTimer(LongestLogout));
        returnToCharacterSelection = quit.returnToCharacterSelection;
    });
}

void TGameSessionDisconnectReactionController::onGameSessionConnected()
{
    connectionEstablished = true;
    returnToCharacterSelection = true;
    reconnectAttempts = 0;
}

void TGameSessionDisconnectReactionController::onGameSessionLoginSuccessful()
{
    loginSuccessful = true;
    setDisconnectExpected(false);
}

void TGameSessionDisconnectReactionController::onGameSessionDisconnected()
{
    if (returnToCharacterSelection)
        authenticationProcessController->restart(true);
    pingTimeoutWaitDialog.close();
    gameWindowController->switchToStartScreen();
}

void TGameSessionDisconnectReactionController::onConnectionError(const QString& description)
{
    if (!connectionEstablished && reconnectAttempts < ReconnectWaitSeconds.size()) {
        const int seconds = ReconnectWaitSeconds[reconnectAttempts++];
        reconnectWaitDialog.showWaitDialog(qtTrId("login_wait_please_wait"),
                                           qtTrId("gameserver_reconnection_attempt").arg(reconnectAttempts),
                                           qtTrId("login_wait_delay"), seconds);
        return;
    }

    if (disconnectExpectedUntil.hasExpired()) {
        returnToCharacterSelection = false;
        reconnectAttempts = 0;
        const QString caption =
            loginSuccessful ? qtTrId("connection_lost_caption") : qtTrId("connection_failed_caption");
        const QString text =
            loginSuccessful ? qtTrId("connection_lost_with_reason") : qtTrId("connection_failed_with_reason");
        connectionProblemDialog.showMessage(caption, text.arg(description), createOkMessageDialogButtons());
    }
    gameWindowController->switchToStartScreen();
}

void TGameSessionDisconnectReactionController::onGameLoginErrorMessage(const QString& message)
{
    returnToCharacterSelection = false;
    setDisconnectExpected(true);
    if (saysClientIsTooOld(message)) {
        clientTooOldDialog.showMessage(qtTrId("info"), qtTrId("client_too_old"),
                                       {{ButtonYes, qtTrId("restart"), TMessageDialogButton::ReturnKeys},
                                        {ButtonCancel, qtTrId("cancel"), TMessageDialogButton::EscapeKey}});
    } else {
        loginErrorDialog.showMessage(qtTrId("loginerror_caption"), message, createOkMessageDialogButtons());
    }
    gameWindowController->switchToStartScreen();
}

void TGameSessionDisconnectReactionController::onClientTooOldAnswered(EMessageDialogButtonIdentifier button)
{
    clientTooOldDialog.close();
    if (button == ButtonYes)
        emit quitAndPatchClient();
    else
        showCharacterSelection();
}

void TGameSessionDisconnectReactionController::onGameLoginWaitMessage(const QString& message, qint64 seconds)
{
    returnToCharacterSelection = false;
    setDisconnectExpected(true);
    loginWaitDialog.showWaitDialog(qtTrId("login_wait_please_wait"), message, qtTrId("login_wait_delay"), seconds);
    gameWindowController->switchToStartScreen();
}

void TGameSessionDisconnectReactionController::onGameSessionPingTimeout()
{
    // The server has not heard of a logout that it was asked for meanwhile, or can't answer yet.
    if (!(disconnectExpectedUntil + network::LongestUnnoticedSilence).hasExpired())
        setDisconnectExpected(true);
    pingTimeoutWaitDialog.showWaitDialog(qtTrId("warning"), qtTrId("game_server_not_responding"),
                                         qtTrId("game_server_not_responding_delay"), SilentServerWaitSeconds);
}

void TGameSessionDisconnectReactionController::onGameSessionPingTimeoutRecovered()
{
    pingTimeoutWaitDialog.close();
    disconnectExpectedUntil = disconnectExpectedUntil.hasExpired() ? QDeadlineTimer() : QDeadlineTimer(LongestLogout);
}

void TGameSessionDisconnectReactionController::onPingTimeoutWaitTimeElapsed()
{
    if (!session)
        return;
    returnToCharacterSelection = true;
    setDisconnectExpected(true);
    session->quit();
}

void TGameSessionDisconnectReactionController::onFailedConnectionWaitAborted()
{
    reconnectAttempts = 0;
    gameWindowController->switchToStartScreen();
    authenticationProcessController->logout();
}

void TGameSessionDisconnectReactionController::showCharacterSelection()
{
    authenticationProcessController->restart(true);
    returnToCharacterSelection = true;
}

}
