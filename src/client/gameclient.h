#pragma once

#include "client/gameclientbase.h"
#include "gamewindow/messagedialogbutton.h"
#include "input/gameaction.h"
#include "shared/qtconnectionwrapper.h"

#include <deque>
#include <QTimer>

class QQuickItem;

// clang-format off
namespace velmo::shared { class TCrashReportSender; class TDownloadPool; }
namespace velmo::assets { class TAsset; }
namespace velmo::config { class TClientOptionsUploader; }
namespace velmo::creatures { class TCreature; }
namespace velmo::game { struct TGameSessionMetaInfo; struct TGameserverGameSessionMetaInfo; }
namespace velmo::gamewindow { class TGameWindowController; }
namespace velmo::sessiondump { struct TSessiondumpCatalogEntry; }
// clang-format on

namespace velmo::client {

class TClientControllers;
class TFrameLoop;
class TFrameRateTracking;
class TNextFrameTimestampPredictor;

/// The client as the player knows it, from the start screen to the game: it fills the main window's placeholder, starts
/// and ends game sessions (gameclientrequests.cpp, gameclientsessions.cpp) and decides when the window may close
/// (gameclientclosing.cpp). TGameApplication owns it and what stands around it.
class TGameClient : public TGameClientBase {
    Q_OBJECT

public:
    TGameClient(QQmlEngine* engine, QQuickItem* placeholder,
                std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                std::shared_ptr<config::TClientOptions> clientOptions, std::shared_ptr<config::TVelmoConfig> config,
                std::shared_ptr<shared::TDownloadPool> downloadPool);
    ~TGameClient() override;

    /// Whether the launcher has just checked the files.
    void setPackageIsUpToDate(bool isUpToDate) { packageIsUpToDate = isUpToDate; }

    /// Loads the assets. The start screen comes as soon as the appearances can be read, or no launcher can bring a
    /// missing file.
    void start();

    /// Ends the game without asking, writes what is left and says that the window may close.
    void prepareClose();

    /// Null until the start screen has been seen.
    TClientControllers* getControllers() const { return controllers.get(); }
    /// Empty between games.
    const std::shared_ptr<game::IGameSession>& getCurrentGameSession() const { return currentGameSession; }

public slots:
    /// Starts recorded sessions.
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    /// The player wants to close the window.
    void onExitClientRequested();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    /// The start screen, or what follows it, could not be made.
    void startFailed(const std::exception_ptr& failure);
    void clientReadyToClose();
    void numberOfSidebarsChanged(int numberOfSidebars);
    void showErrorAsPopupAndCriticalLog(const QString& message);
    void currentGamesessionDisconnected();

private:
    // Starting
    void onAssetFinishedLoading(const assets::TAsset& asset);
    void continueStartup();
    void showStartScreen();
    void finishInitialization();
    void connectControllers();
    void showStartupMessages();
    void showPendingCrashReport();
    void onSendCrashReportRequested(bool send);

    // Frames, and what the game's makers are told
    void prepareFrame(qint64 renderLatency);
    void onFrameSwapped();
    void onFpsTrackingActiveChanged(bool active);
    void onOptionsTrackingActiveChanged(bool active);

    // Sessions
    void setUpSessionRelays();
    void connectClientToGameserverWithExistingCredentials();
    void onConnectClientToGameserver();
    void onAbortConnectClientToGameserver();
    template <typename TMetaInfo>
    std::shared_ptr<TMetaInfo> createSessionMetaInfo() const;
    std::shared_ptr<game::TGameSessionMetaInfo> buildGameserverSessionMetaInfo() const;
    std::shared_ptr<game::TGameSessionMetaInfo>
    buildReplayMetaInfo(const sessiondump::TSessiondumpCatalogEntry& recording) const;
    /// Before the game of the selected character.
    void queueTutorialIfNeeded();
    void autoconnectNextGameSessionInQueue();
    void startSession(const std::shared_ptr<game::TGameSessionMetaInfo>& request);
    template <typename TSession>
    std::shared_ptr<TSession> createSession() const;
    void startReplay(const std::shared_ptr<game::IGameSession>& session,
                     const std::shared_ptr<game::TGameSessionMetaInfo>& request);
    void startGameserverSession(const std::shared_ptr<game::TGameserverGameSessionMetaInfo>& request);
    void setCurrentGameSession(std::shared_ptr<game::IGameSession> session);
    void attachCurrentGameSession();
    void detachCurrentGameSession();
    void onGameSessionConnected();
    void onGameSessionLoginAdvice(const QString& text);
    void onPlayerCreatureAddedToCreatureStorage(const std::weak_ptr<creatures::TCreature>& player);
    void showGame();
    void onGameSessionDisconnected();
    /// In the window's title and in the reports of crashes.
    void showCurrentCharacter();

    // The launcher, and closing
    /// Returns when the minimap and the screenshots are in their files. Also tries again to write the settings of
    /// characters that couldn't be written.
    void waitForDiskIo();
    void onAssetsError();
    /// False, and the player is told why, when no launcher was started.
    bool startLauncherAndClose();
    /// At once, or as soon as there is the start screen.
    void tellOfProblem(const QString& text);
    void onOpenLauncherRequested();
    void onSpritesheetUncompressFailed();
    /// Tells the player once in a game, and once more if it still fails at the end.
    void onSavingFailed(const QString& reason);
    void onConfirmOrCancelExitGame(gamewindow::EMessageDialogButtonIdentifier button);

    QQuickItem* const placeholderItem;
    std::shared_ptr<shared::TDownloadPool> downloadPool;
    std::shared_ptr<gamewindow::TGameWindowController> gameWindow;
    std::unique_ptr<TClientControllers> controllers;
    std::unique_ptr<TFrameLoop> frameLoop;
    std::unique_ptr<TNextFrameTimestampPredictor> nextFrameTimestampPredictor;
    std::unique_ptr<TFrameRateTracking> frameRateTracking;
    std::unique_ptr<config::TClientOptionsUploader> clientOptionsUploader;
    std::unique_ptr<shared::TCrashReportSender> crashReportSender;

    std::shared_ptr<game::IGameSession> currentGameSession;
    std::deque<std::shared_ptr<game::TGameSessionMetaInfo>> gameSessionQueue;
    QTimer sessionTickTimer;
    /// A session that ends while it runs makes room for a login that the player has already asked for.
    QTimer reconnectTimer;
    shared::TQtConnectionWrapper sessionConnectedWrapper;
    shared::TQtConnectionWrapper sessionLoginSuccessfulWrapper;
    shared::TQtConnectionWrapper sessionDisconnectedWrapper;

    /// Waits for the start screen.
    QString pendingStartupMessage;
    bool packageIsUpToDate = false;
    bool isStartupContinued = false;
    bool isSavingFailureTold = false;
};

}
