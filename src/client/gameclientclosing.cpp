#include "assets/assetmanager.h"
#include "assets/assetservices.h"
#include "client/clientcontrollers.h"
#include "client/frameratetracking.h"
#include "client/gameclient.h"
#include "config/characterconfigurationmanager.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameactions.h"
#include "minimap/minimapservices.h"
#include "screenshot/screenshotmanager.h"
#include "session/tutorialsessiondumpgamesession.h"
#include "shared/files/velmofilesystemhelper.h"
#include "shared/launcher.h"
#include "shared/text/textcolors.h"

#include <QQuickWindow>

namespace velmo::client {

using namespace gamewindow;
using input::makeGameAction;
using shared::ELauncherStartMode;

namespace {

constexpr auto ButtonExit = ButtonOk;
constexpr auto ButtonLogout = ButtonCustom;

/// What is asked in a minimised window, or behind others, would wait unseen.
void bringUp(QWindow& window)
{
    window.setWindowStates(window.windowStates() & ~Qt::WindowMinimized);
    window.raise();
    window.requestActivate();
}

}

void TGameClient::waitForDiskIo()
{
    if (minimapServices)
        minimapServices->saveAndWait();
    if (controllers)
        controllers->screenshots->waitForDiskIo();
    config::TCharacterConfigurationManager::writeRest(*fileSystemHelper);
}

void TGameClient::onSavingFailed(const QString& reason)
{
    if (!std::exchange(isSavingFailureTold, true))
        emit showErrorAsPopupAndCriticalLog(qtTrId("saving_failed").arg(reason));
}

void TGameClient::onAssetsError()
{
    // Each missing file is an error of its own, but one launcher brings them all.
    disconnect(assets->assetManager.get(), &assets::TAssetManager::error, this, &TGameClient::onAssetsError);
    if (startLauncherAndClose())
        return;
    // The start screen waits for the appearances, which may not come.
    continueStartup();
}

bool TGameClient::startLauncherAndClose()
{
    if (packageIsUpToDate) {
        // The launcher has just been there and found nothing; the marker makes the next start hand over to it.
        shared::createForcePatchMarker();
        tellOfProblem(qtTrId("launcher_start_pointless_due_to_files_uptodate"));
        return false;
    }
    waitForDiskIo();
    const QString program = QDir(QCoreApplication::applicationDirPath()).filePath(shared::ClientLauncherFileName);
    const bool isStarted = shared::startLauncher(ELauncherStartMode::Patch, QDir::toNativeSeparators(program));
    if (isStarted)
        emit clientReadyToClose();
    else
        tellOfProblem(qtTrId("launcher_start_failed"));
    return isStarted;
}

void TGameClient::tellOfProblem(const QString& text)
{
    if (controllers)
        emit showErrorAsPopupAndCriticalLog(text);
    else
        pendingStartupMessage = text;
}

void TGameClient::onOpenLauncherRequested()
{
    waitForDiskIo();
    if (shared::startLauncher(ELauncherStartMode::ShowUi))
        emit clientReadyToClose();
    else
        emit showErrorAsPopupAndCriticalLog(qtTrId("launcher_start_failed"));
}

void TGameClient::onSpritesheetUncompressFailed()
{
    const QString text = qtTrId("asset_file_corrupted_please_restart");
    const QColor red(shared::WarningColor);
    emit publishGameAction(makeGameAction<input::TGameActionSetStatusLine>(text, red));
    emit publishGameAction(
        makeGameAction<input::TGameActionAddTextMessage>(input::EGameActionType::AddServerLogMessage, text, red));
    shared::createForcePatchMarker();
}

void TGameClient::onExitClientRequested()
{
    if (!currentGameSession) {
        prepareClose();
        return;
    }
    bringUp(*mainWindow());
    if (std::dynamic_pointer_cast<game::TTutorialSessiondumpGameSession>(currentGameSession)) {
        controllers->exitDialog->showWarning(
            qtTrId("quit_game_end_tutorial_warning"),
            {{ButtonExit, qtTrId("quit_game_exit_button"), TMessageDialogButton::NoKeys},
             {ButtonCancel, qtTrId("cancel"), TMessageDialogButton::EscapeKey}});
        return;
    }
    controllers->exitDialog->showWarning(
        qtTrId("quit_game_logout_warning"),
        {{ButtonExit, qtTrId("quit_game_exit_button"), QKeySequence(Qt::Key_E)},
         {ButtonLogout, qtTrId("quit_game_logout_button"), TMessageDialogButton::ReturnKeys},
         {ButtonCancel, qtTrId("cancel"), TMessageDialogButton::EscapeKey}});
}

void TGameClient::onConfirmOrCancelExitGame(EMessageDialogButtonIdentifier button)
{
    controllers->exitDialog->close();
    constexpr bool ShowsCharacterList = true;
    if (button == ButtonExit)
        prepareClose();
    else if (button == ButtonLogout && controllers->connectingDialog->isShown())
        onAbortConnectClientToGameserver();
    else if (button == ButtonLogout)
        emit publishGameAction(makeGameAction<input::TGameActionQuitGame>(ShowsCharacterList));
}

void TGameClient::prepareClose()
{
    if (controllers)
        setCurrentGameSession(nullptr);
    waitForDiskIo();
    if (frameRateTracking)
        frameRateTracking->uploadAndWait();
    emit clientReadyToClose();
}

}
