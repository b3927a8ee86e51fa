#pragma once

#include "gamewindow/messagedialogcontroller.h"

#include <functional>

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

public:
    TBackupPage(std::shared_ptr<config::TClientOptions> clientOptions,
                std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                std::shared_ptr<minimap::TMinimapServices> minimapServices, QQmlEngine* qmlEngine,
                QQuickItem* dialogParent);

    /// Closes what the page has opened.
    void close() { messageDialog.destroyItems(); }
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    bool isInGame() const { return gameSession != nullptr; }

    enum EFileQuestion { SaveBackup, LoadBackup, ImportMapFolder, ImportMapFile };
    /// Asks the player for a file or a folder; an empty path for none. At first a dialog of the system does. A new file
    /// is proposed.
    std::function<QString(EFileQuestion, const QString& proposal)> askForFile;

public slots:
    void onSaveClicked();
    /// Only between games, whose character would write his old settings again.
    void onLoadClicked();
    void onImportMapFolderClicked();
    void onImportMapFileClicked();

signals:
    void gameSessionChanged();
    /// The client options are those of a backup now.
    void optionsLoaded();
    // The older clients' maps. The window waits until they are read.
    void standAloneClientMinimapImportRequest(const QString& AutomapDirectory);
    void flashClientMinimapImportRequest(const QString& MinimapExportFile);

private:
    void tell(const QString& text);
    /// Says what went wrong, if anything.
    void waitFor(const std::function<void()>& task);
    /// Asks when the click is over: the dialog of the system has an event loop of its own, in which the options may
    /// close.
    void askForFileAndWait(EFileQuestion question, const std::function<void(const QString&)>& task);
    QString withBackupSuffix(const QString& path) const;

    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    const std::shared_ptr<minimap::TMinimapServices> minimapServices;
    std::shared_ptr<game::IGameSession> gameSession;
    TMessageDialogController messageDialog;
};

}
