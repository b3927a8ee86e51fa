#pragma once

#include "gamewindow/login/waitdialogcontroller.h"
#include "gamewindow/messagedialogcontroller.h"
#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

#include <QDeadlineTimer>

namespace velmo::authentication {
class TAuthenticationProcessController;
}
namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

class TGameWindowController;

/// Decides what the player sees when a connection can't be made, is refused, put on hold, falls silent or is lost: a
/// message, a countdown or the list of characters. It hears of a session's end one turn of the event loop before the
/// client drops the session.
class TGameSessionDisconnectReactionController : public QObject {
    Q_OBJECT

public:
    /// The server refuses a logout with nothing but a text. After this time it counts as refused.
    static constexpr std::chrono::seconds LongestLogout{10};

    TGameSessionDisconnectReactionController(
        std::shared_ptr<authentication::TAuthenticationProcessController> authenticationProcessController,
        std::shared_ptr<TGameWindowController> gameWindowController, QQmlEngine* qmlEngine, QQuickItem* placeholder);

    void setGameSession(std::shared_ptr<game::IGameSession> gameSession);

    /// An expected end of the connection is no reason for a message.
    void setDisconnectExpected(bool expected);
    void setReturnToCharacterSelection(bool returns) { returnToCharacterSelection = returns; }
    /// Until a server answers, or the player is told that none does: a recording that can't be played is given up at
    /// once, and so is the world after a recording when it doesn't answer.
    void forbidReconnecting();

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void loginAgainAfterLoginWaitElapsed();
    void quitAndPatchClient();

private:
    void onGameSessionConnected();
    void onGameSessionLoginSuccessful();
    void onGameSessionDisconnected();
    void onConnectionError(const QString& description);
    void onGameLoginErrorMessage(const QString& message);
    void onGameLoginWaitMessage(const QString& message, qint64 seconds);
    void onGameSessionPingTimeout();
    void onGameSessionPingTimeoutRecovered();
    void onPingTimeoutWaitTimeElapsed();
    void onClientTooOldAnswered(EMessageDialogButtonIdentifier button);
    void onFailedConnectionWaitAborted();
    void showCharacterSelection();

    std::shared_ptr<authentication::TAuthenticationProcessController> authenticationProcessController;
    std::shared_ptr<TGameWindowController> gameWindowController;
    TSelfClosingMessageDialog loginErrorDialog;
    TSelfClosingMessageDialog connectionProblemDialog;
    TMessageDialogController clientTooOldDialog;
    TWaitDialogController loginWaitDialog;
    TWaitDialogController pingTimeoutWaitDialog;
    TWaitDialogController reconnectWaitDialog;

    std::shared_ptr<game::IGameSession> session;
    shared::TQtConnectionManager connections;
    /// Since a server has answered, or the player knows that none does.
    size_t reconnectAttempts = 0;
    bool connectionEstablished = false;
    /// Of any session so far.
    bool loginSuccessful = false;
    bool returnToCharacterSelection = false;
    QDeadlineTimer disconnectExpectedUntil;
};

}
