#pragma once

#include "gamewindow/messagedialogcontroller.h"

#include <functional>
#include <QDir>
#include <QThreadPool>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::minimap {
class TMinimapServices;
}
namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::gamewindow {

/// The page of the options dialog that saves all that the player has set and explored to a file, loads it from one, and
/// takes over the maps of older clients.
class TBackupPage : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool isInGame READ isInGame NOTIFY gameSessionChanged)
    /// From the click on a button until its file is written or read. The buttons rest meanwhile.
    Q_PROPERTY(bool isBusy READ getIsBusy NOTIFY busyChanged)

public:
    TBackupPage(std::shared_ptr<config::TClientOptions> clientOptions,
                std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                std::shared_ptr<minimap::TMinimapServices> minimapServices, QQmlEngine* qmlEngine,
                QQuickItem* dialogParent);

    /// Closes the page's message.
    void close();
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    bool isInGame() const { return gameSession != nullptr; }
    bool getIsBusy() const { return isBusy; }

    enum EFileQuestion { SaveBackup, LoadBackup, ImportMapFolder, ImportMapFile };
    /// Asks the player for a file or a folder; an empty path for none. At first a dialog of Qt's does. The proposal is
    /// for backups.
    std::function<QString(EFileQuestion, const QString& proposal)> askForFile;

public slots:
    void onSaveClicked();
    /// Only between games, whose character would write his old settings again.
    void onLoadClicked();
    void onImportMapFolderClicked();
    void onImportMapFileClicked();

signals:
    void gameSessionChanged();
    void busyChanged();
    /// The client options are those of a backup now.
    void optionsLoaded();
    /// What isn't in the options yet is written now.
    void aboutToSave();
    // Before an older client's map is read.
    void standAloneClientMinimapImportRequest(const QString& AutomapDirectory);
    void flashClientMinimapImportRequest(const QString& MinimapExportFile);

private:
    void setBusy(bool busy);
    void tell(const QString& text);
    /// Says what went wrong, if anything.
    void waitFor(const std::function<void()>& task);
    /// Asks when the click is over: the dialog has an event loop of its own, in which the options may close.
    void askForFileAndWait(EFileQuestion question, const std::function<void(const QString&)>& task);
    QString withBackupSuffix(const QString& path) const;
    /// On a thread of its own, while the game goes on.
    void startPacking(const QString& file);
    /// Without a reason all went well.
    void onPacked(const QString& file, const QString& reasonOfFailure);

    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    const std::shared_ptr<minimap::TMinimapServices> minimapServices;
    std::shared_ptr<game::IGameSession> gameSession;
    TSelfClosingMessageDialog messageDialog;
    bool isBusy = false;
    bool isPacking = false;
    /// What the next dialog proposes: the file that was chosen last, if there is one.
    QString lastBackup = QDir::home().filePath("Velmo.zip");
    /// The options have closed since the last click.
    bool isLeft = false;
    /// Goes first, and waits until the file is whole: the client may end meanwhile.
    QThreadPool packer;
};

}
