#include "gamewindow/options/backuppage.h"

#include "config/characterconfigurationmanager.h"
#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "gamewindow/options/optionsbackup.h"
#include "minimap/minimapdiskio.h"
#include "minimap/minimapservices.h"
#include "minimap/minimaptilestorage.h"
#include "shared/files/velmofilesystemhelper.h"

#include <QFileDialog>
#include <QGuiApplication>
#include <QQuickWindow>

namespace velmo::gamewindow {

using T = TBackupPage;

namespace {

/// In which "conf" and the others stand.
QDir playersFolder(const shared::TVelmoFileSystemHelper& files)
{
    return QDir(QDir::cleanPath(files.folderPath(shared::EFolderType::Conf) + "/.."));
}

/// By EFileQuestion.
constexpr struct {
    const char* title;
    QFileDialog::AcceptMode acceptMode;
    QFileDialog::FileMode fileMode;
} FileQuestions[] = {
    {"options_backup_save", QFileDialog::AcceptSave, QFileDialog::AnyFile},
    {"options_backup_load", QFileDialog::AcceptOpen, QFileDialog::ExistingFile},
    {"options_import_folder", QFileDialog::AcceptOpen, QFileDialog::Directory},
    {"options_import_file", QFileDialog::AcceptOpen, QFileDialog::ExistingFile},
};

/// Qt's own dialog: that of GTK is drawn only when the program has nothing to do, and here one frame follows the other.
/// It belongs to the client's window, which waits for it; else some desktops would leave it hidden behind that.
QString askWithDialog(T::EFileQuestion question, const QString& proposal, QWindow* window)
{
    const auto& [title, acceptMode, fileMode] = FileQuestions[question];
    QFileDialog dialog(nullptr, qtTrId(title), QDir::homePath());
    dialog.setOption(QFileDialog::DontUseNativeDialog);
    dialog.setAcceptMode(acceptMode);
    dialog.setFileMode(fileMode);
    dialog.setOption(QFileDialog::ShowDirsOnly, fileMode == QFileDialog::Directory);
    if (question == T::SaveBackup || question == T::LoadBackup) {
        dialog.setNameFilter(qtTrId("options_file_type_backup"));
        dialog.selectFile(proposal);
    }
    dialog.winId();
    dialog.windowHandle()->setTransientParent(window);
    return dialog.exec() == QDialog::Accepted ? dialog.selectedFiles().value(0) : QString();
}

}

TBackupPage::TBackupPage(std::shared_ptr<config::TClientOptions> clientOptions,
                         std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                         std::shared_ptr<minimap::TMinimapServices> minimapServices, QQmlEngine* qmlEngine,
                         QQuickItem* dialogParent)
    : askForFile([dialogParent](EFileQuestion question, const QString& proposal) {
        return askWithDialog(question, proposal, dialogParent->window());
    })
    , clientOptions(std::move(clientOptions))
    , fileSystemHelper(std::move(fileSystemHelper))
    , minimapServices(std::move(minimapServices))
    , messageDialog(qmlEngine, dialogParent)
{
}

void TBackupPage::close()
{
    isLeft = true;
    messageDialog.destroyItems();
}

void TBackupPage::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    gameSession = session;
    emit gameSessionChanged();
}

void TBackupPage::setBusy(bool busy)
{
    if (std::exchange(isBusy, busy) != busy)
        emit busyChanged();
}

void TBackupPage::tell(const QString& text)
{
    messageDialog.showMessage(qtTrId("options_backup_caption"), text, createOkMessageDialogButtons());
}

void TBackupPage::waitFor(const std::function<void()>& task)
{
    QGuiApplication::setOverrideCursor(Qt::WaitCursor);
    try {
        task();
    } catch (const std::exception& error) {
        qWarning().noquote() << error.what();
        tell(QString::fromUtf8(error.what()));
    }
    QGuiApplication::restoreOverrideCursor();
}

void TBackupPage::askForFileAndWait(EFileQuestion question, const std::function<void(const QString&)>& task)
{
    if (isBusy)
        return;
    setBusy(true);
    isLeft = false;
    const auto ask = [this, question, task] {
        QString path = askForFile(question, lastBackup);
        if (question == SaveBackup)
            path = withBackupSuffix(path);
        if (!path.isEmpty() && (question == SaveBackup || question == LoadBackup))
            lastBackup = path;
        if (!path.isEmpty())
            waitFor([&] { task(path); });
        setBusy(isPacking);
    };
    QMetaObject::invokeMethod(this, ask, Qt::QueuedConnection);
}

QString TBackupPage::withBackupSuffix(const QString& path) const
{
    const QString suffix = ".zip";
    if (path.isEmpty() || path.endsWith(suffix, Qt::CaseInsensitive))
        return path;
    // Whether to replace a file, the dialog asks only for the name that it was given.
    return QFile::exists(path + suffix) ? withBackupSuffix(askForFile(SaveBackup, path + suffix)) : path + suffix;
}

void TBackupPage::onSaveClicked()
{
    askForFileAndWait(SaveBackup, [this](const QString& file) {
        emit aboutToSave();
        clientOptions->saveToJsonFile();
        minimapServices->saveAndWait();
        if (gameSession)
            gameSession->getCharacterConfigurationManager()->save();
        startPacking(file);
    });
}

void TBackupPage::startPacking(const QString& file)
{
    isPacking = true;
    packer.start([this, file, folder = playersFolder(*fileSystemHelper)] {
        QString reasonOfFailure;
        try {
            saveBackup(file, folder);
        } catch (const std::exception& error) {
            reasonOfFailure = QString::fromUtf8(error.what());
        }
        QMetaObject::invokeMethod(this, [this, file, reasonOfFailure] { onPacked(file, reasonOfFailure); });
    });
}

void TBackupPage::onPacked(const QString& file, const QString& reasonOfFailure)
{
    isPacking = false;
    setBusy(false);
    if (!reasonOfFailure.isEmpty()) {
        qWarning().noquote() << reasonOfFailure;
        tell(reasonOfFailure);
    } else if (!isLeft) {
        // Not once the player has left the options: he may be in a fight.
        tell(qtTrId("options_backup_saved").arg(QDir::toNativeSeparators(file)));
    }
}

void TBackupPage::onLoadClicked()
{
    if (gameSession)
        return;
    askForFileAndWait(LoadBackup, [this](const QString& file) {
        // What is still in memory would be written over the loaded files.
        clientOptions->saveToJsonFile();
        minimapServices->saveAndWait();
        loadBackup(file, playersFolder(*fileSystemHelper));
        clientOptions->reload();
        emit optionsLoaded();
        minimapServices->diskIO->startLoadingMinimapMarkers();
        emit minimapServices->tileStorage->reloadVisibleMinimap();
        tell(qtTrId("options_backup_loaded").arg(QDir::toNativeSeparators(file)));
    });
}

void TBackupPage::onImportMapFolderClicked()
{
    askForFileAndWait(ImportMapFolder, [this](const QString& folder) {
        emit standAloneClientMinimapImportRequest(folder);
        minimapServices->convertStandaloneClientMinimap(folder);
    });
}

void TBackupPage::onImportMapFileClicked()
{
    askForFileAndWait(ImportMapFile, [this](const QString& file) {
        emit flashClientMinimapImportRequest(file);
        minimapServices->convertFlashClientMinimap(file);
    });
}

}
