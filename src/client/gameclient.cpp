#include "client/gameclient.h"

#include "assets/assetmanager.h"
#include "assets/assetservices.h"
#include "client/clientcontrollers.h"
#include "client/frameloop.h"
#include "client/frameratetracking.h"
#include "client/nextframetimestamppredictor.h"
#include "config/clientoptions.h"
#include "config/clientoptionsuploader.h"
#include "config/velmoconfig.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "gamewindow/frame/gamewindowcontroller.h"
#include "gamewindow/login/authenticationprocesscontroller.h"
#include "gamewindow/login/gamesessiondisconnectreactioncontroller.h"
#include "gamewindow/options/optionsmenudialogcontroller.h"
#include "gamewindow/reporting/crashreportdialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "gamewindow/sidebar/sidebarmanager.h"
#include "minimap/minimapdiskio.h"
#include "minimap/minimapservices.h"
#include "screenshot/screenshotmanager.h"
#include "shared/crash/crashreportsender.h"
#include "shared/files/velmofilesystemhelper.h"
#include "sprites/spritesheetmanager.h"
#include "systemsurvey/slidingfpscounter.h"

#include <QQuickWindow>

namespace velmo::client {

using namespace gamewindow;
using assets::TAssetManager;
using authentication::TAuthenticationProcessController;

TGameClient::TGameClient(QQmlEngine* engine, QQuickItem* placeholder,
                         std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                         std::shared_ptr<config::TClientOptions> clientOptions,
                         std::shared_ptr<config::TVelmoConfig> config,
                         std::shared_ptr<shared::TDownloadPool> downloadPool)
    : TGameClientBase(engine, std::move(fileSystemHelper), std::move(clientOptions), std::move(config))
    , placeholderItem(placeholder)
    , downloadPool(std::move(downloadPool))
{
    placeholder->setProperty("windowTitle", qtTrId("startscreen_client_title_regular"));
}

TGameClient::~TGameClient()
{
    if (controllers)
        setCurrentGameSession(nullptr);
    // The desktop's session ends without asking the client to prepare.
    waitForDiskIo();
}

void TGameClient::start()
{
    initialize();
    addPublishers(*gameActionRouter, this);
    addHandlers(*gameActionRouter, this);
    nextFrameTimestampPredictor = std::make_unique<TNextFrameTimestampPredictor>(clock);
    setUpSessionRelays();
    connect(minimapServices->diskIO.get(), &minimap::TMinimapDiskIO::savingFailed, this, &TGameClient::onSavingFailed);

    if (shared::applicationBaseDirectory().exists(shared::ForcePatchMarkerName) && startLauncherAndClose())
        return;
    TAssetManager* const manager = assets->assetManager.get();
    connect(manager, &TAssetManager::assetDataAccessible, this, &TGameClient::onAssetFinishedLoading);
    connect(manager, &TAssetManager::error, this, &TGameClient::onAssetsError);
    connect(assets->spritesheetManager.get(), &sprites::TSpritesheetManager::spritesheetUncompressFailed, this,
            &TGameClient::onSpritesheetUncompressFailed);
    manager->startLoading();
}

void TGameClient::onAssetFinishedLoading(const assets::TAsset& asset)
{
    if (asset.type == assets::EAssetType::Appearances)
        continueStartup();
}

void TGameClient::continueStartup()
{
    if (!std::exchange(isStartupContinued, true))
        QTimer::singleShot(0, this, &TGameClient::showStartScreen);
}

/// The rest of the window is made only when the player sees this.
void TGameClient::showStartScreen()
{
    QQuickWindow* const window = placeholderItem->window();
    setMainWindow(window);
    gameWindow =
        std::make_shared<TGameWindowController>(engine, clientOptions, placeholderItem, eventFilterManager,
                                                config->getUrl("hintsUrl"), config->getClientWebServiceUrl(), clock);
    // The web service may name the race before the assets tell what it is.
    connect(assets->assetManager.get(), &TAssetManager::assetsComplete, gameWindow.get(),
            &TGameWindowController::boostedCreatureRaceChanged);
    try {
        gameWindow->createGameWindow();
    } catch (const std::exception&) {
        emit startFailed(std::current_exception());
        return;
    }
    connect(window, &QQuickWindow::frameSwapped, this, &TGameClient::finishInitialization, Qt::QueuedConnection);
}

void TGameClient::finishInitialization()
{
    // Another frame may have followed.
    if (controllers)
        return;
    disconnect(placeholderItem->window(), &QQuickWindow::frameSwapped, this, &TGameClient::finishInitialization);

    try {
        controllers = std::make_unique<TClientControllers>(*this, gameWindow);
    } catch (const std::exception&) {
        emit startFailed(std::current_exception());
        return;
    }
    connectControllers();

    frameLoop = std::make_unique<TFrameLoop>(controllers->gameWindow->getRenderDriverItem(), clock, clientOptions);
    connect(frameLoop.get(), &TFrameLoop::frameStarted, this, &TGameClient::prepareFrame);
    connect(frameLoop.get(), &TFrameLoop::frameSwapped, this, &TGameClient::onFrameSwapped);

    showStartupMessages();
    showPendingCrashReport();
}

void TGameClient::connectControllers()
{
    connect(controllers->sidebars.get(), &TSidebarManager::numberOfSidebarsChanged, this,
            &TGameClient::numberOfSidebarsChanged);
    connect(gameWindow.get(), &TGameWindowController::gameExitRequested, this, &TGameClient::onExitClientRequested);
    connect(gameWindow.get(), &TGameWindowController::openLauncherRequested, this,
            &TGameClient::onOpenLauncherRequested);

    const auto* login = controllers->login.get();
    connect(login, &TAuthenticationProcessController::requestCharacterGameserverLogin, this,
            &TGameClient::connectClientToGameserverWithExistingCredentials);
    connect(login, &TAuthenticationProcessController::fpsTrackingActiveChanged, this,
            &TGameClient::onFpsTrackingActiveChanged);
    connect(login, &TAuthenticationProcessController::optionsTrackingActiveChanged, this,
            &TGameClient::onOptionsTrackingActiveChanged);

    const auto* reactions = controllers->disconnectReactions.get();
    connect(reactions, &TGameSessionDisconnectReactionController::loginAgainAfterLoginWaitElapsed, this,
            &TGameClient::connectClientToGameserverWithExistingCredentials, Qt::QueuedConnection);
    connect(reactions, &TGameSessionDisconnectReactionController::quitAndPatchClient, this,
            &TGameClient::startLauncherAndClose);

    connect(controllers->connectingDialog.get(), &TMessageDialogController::discardClicked, this,
            &TGameClient::onAbortConnectClientToGameserver);
    connect(controllers->exitDialog.get(), &TMessageDialogController::buttonClicked, this,
            &TGameClient::onConfirmOrCancelExitGame);
}

void TGameClient::showStartupMessages()
{
    if (!pendingStartupMessage.isEmpty())
        emit showErrorAsPopupAndCriticalLog(pendingStartupMessage);

    if (clientOptions->isConfigurationInvalid()) {
        controllers->configurationInvalidDialog->showMessage(qtTrId("configuration_invalid_caption"),
                                                             clientOptions->configurationErrorText() + "\n\n" +
                                                                 qtTrId("configuration_invalid"),
                                                             createOkMessageDialogButtons());
    } else if (clientOptions->isRendererChangeConfirmationRequired()) {
        // If the question can't be seen with this renderer, the next start has the automatic one again.
        const int renderer = clientOptions->rendererOption();
        clientOptions->setRendererChangeConfirmationRequired(false);
        clientOptions->setRendererOption(0);
        clientOptions->save();
        controllers->gameWindow->askToKeepRenderer(renderer);
    }
}

void TGameClient::showPendingCrashReport()
{
    const bool hasDumpFolder = QDir(fileSystemHelper->folderPath(shared::EFolderType::CrashDump)).exists();
    const QString dump = hasDumpFolder ? fileSystemHelper->firstCrashDumpPath() : QString();
    if (dump.isEmpty())
        return;

    // Shared, so that the sender gets the comment that the dialog adds.
    const auto facts = std::make_shared<shared::TCrashReportData>(
        shared::readCrashReportData(fileSystemHelper->readCrashDumpMetadata(dump)));
    crashReportSender = std::make_unique<shared::TCrashReportSender>(dump, facts);
    connect(controllers->crashReportDialog.get(), &gamewindow::TCrashReportDialogController::requestSendCrashReport,
            this, &TGameClient::onSendCrashReportRequested);
    controllers->crashReportDialog->showDialog(facts);
}

void TGameClient::onSendCrashReportRequested(bool send)
{
    if (send)
        crashReportSender->send(config->getUrl("crashReportUrl"),
                                fileSystemHelper->readFileIfPresent(fileSystemHelper->firstCrashDumpPath()));
    fileSystemHelper->deleteCrashDumps();
}

void TGameClient::prepareFrame(qint64 renderLatency)
{
    slidingFpsCounter->addFrameTimestamp();
    if (frameRateTracking)
        frameRateTracking->startNewFrame(slidingFpsCounter->lastFrameDuration());

    controllers->optionsDialog->updateFrameRate();

    nextFrameTimestampPredictor->setFrameOffset(renderLatency);
    const qint64 predicted = nextFrameTimestampPredictor->predictNextFrameTimestamp();
    onUpdateWithTimestamp(predicted);

    if (const auto session = currentGameSession) {
        session->onPrepareNextFrameToRender(predicted);
        controllers->prepareFrame(*session, predicted);
        session->processPerFrameTasks();
    }
}

void TGameClient::onFrameSwapped()
{
    // A step may have become due while the frame was drawn.
    if (currentGameSession)
        currentGameSession->processPerFrameTasks();

    const bool takesScreenshot =
        controllers->gameWindow->showsGame() && controllers->screenshots->takeScreenshotIfEventIsWainting();
    if (takesScreenshot && frameRateTracking)
        frameRateTracking->fpsDropsLogger.clear();
}

void TGameClient::onFpsTrackingActiveChanged(bool active)
{
    if (!active)
        frameRateTracking.reset();
    else if (!frameRateTracking)
        frameRateTracking = std::make_unique<TFrameRateTracking>(*this);
}

void TGameClient::onOptionsTrackingActiveChanged(bool active)
{
    if (!active)
        clientOptionsUploader.reset();
    else if (!clientOptionsUploader)
        clientOptionsUploader = std::make_unique<config::TClientOptionsUploader>(config->getUrl("fpsHistoryRecipient"));
}

}
