#pragma once

#include "config/actionbarsqmloptionspage.h"
#include "gamewindow/options/backuppage.h"
#include "gamewindow/options/buttonbareditor.h"
#include "gamewindow/options/hotkeyspage.h"
#include "gamewindow/options/namespreview.h"
#include "gamewindow/options/optionentry.h"

namespace systemsurvey {
class TSlidingFPSCounter;
}
namespace velmo::chat {
class TChatModeManager;
}

namespace velmo::gamewindow {

/// The player's options, on ten pages. Changes go to the client options at once, only the emptying of action bars waits
/// for "Ok" or "Apply"; "Cancel" takes back what has changed since the dialog was opened, "Apply" was pressed or a
/// backup was loaded. What the pages list stands in optionpages.cpp.
class TOptionsMenuDialogController : public TDialogControllerBase {
    Q_OBJECT
    /// Each has a sign and a caption, and a document if it is arranged in its own way.
    Q_PROPERTY(QVariantList pages READ getPages CONSTANT)
    /// An EPage. Choosing one ends the search.
    Q_PROPERTY(int currentPage READ getCurrentPage WRITE setCurrentPage NOTIFY currentPageChanged)
    /// Of the current page.
    Q_PROPERTY(QVariantList groups READ getGroups NOTIFY currentPageChanged)
    /// All options, in one group for each page.
    Q_PROPERTY(QVariantList searchedGroups READ getSearchedGroups CONSTANT)
    Q_PROPERTY(QString searchText MEMBER searchText WRITE search NOTIFY searched)
    /// How much was found on each page.
    Q_PROPERTY(QVariantList findings READ getFindings NOTIFY searched)
    /// What was found besides options.
    Q_PROPERTY(QStringList foundDocuments MEMBER foundDocuments NOTIFY searched)
    Q_PROPERTY(QObject* hotkeys READ getHotkeys CONSTANT)
    Q_PROPERTY(QObject* backup READ getBackup CONSTANT)
    Q_PROPERTY(QObject* buttonBar READ getButtonBar CONSTANT)
    /// Frames per second.
    Q_PROPERTY(int frameRate READ getFrameRate NOTIFY frameRateChanged)
    /// A TActionBarsQMLOptionsPage: how the buttons of the action bars look, and which bars are emptied with "Ok" or
    /// "Apply".
    Q_PROPERTY(QObject* actionBars READ getActionBars CONSTANT)
    Q_PROPERTY(QObject* namesPreview READ getNamesPreview CONSTANT)

public:
    enum EPage {
        ControlsPage,
        HotkeysPage,
        ActionBarsPage,
        InterfacePage,
        NamesPage,
        MessagesPage,
        GraphicsPage,
        ScreenshotsPage,
        SafetyPage,
        BackupPage
    };
    Q_ENUM(EPage)

    TOptionsMenuDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                                 std::shared_ptr<systemsurvey::TSlidingFPSCounter> frameRateCounter,
                                 std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                                 std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager,
                                 std::shared_ptr<chat::TChatModeManager> chatModeManager,
                                 std::shared_ptr<minimap::TMinimapServices> minimapServices, QQmlEngine* qmlEngine,
                                 QQuickItem* parentItem);
    ~TOptionsMenuDialogController() override;

    void open(int page);
    void close() override;
    void ensureItemCreated() override;
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    /// Once in each frame.
    void updateFrameRate();

    QVariantList getPages() const;
    int getCurrentPage() const { return currentPage; }
    void setCurrentPage(int page);
    QVariantList getGroups() const;
    QVariantList getSearchedGroups() const;
    QVariantList getFindings() const;
    void search(const QString& text);
    QObject* getHotkeys() { return &hotkeys; }
    TBackupPage* getBackup() { return &backup; }
    TButtonBarEditor* getButtonBar() { return &buttonBar; }
    int getFrameRate() const { return frameRate; }
    QObject* getActionBars() { return &actionBars; }
    QObject* getNamesPreview() { return &namesPreview; }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void onApplyClicked();
    void onOkClicked();
    void onCancelClicked();
    /// Asks before.
    void onStandardValuesClicked();
    void onManualClicked();
    void onQuestionsClicked();
    void openScreenshotFolder();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void currentPageChanged();
    void searched();
    void frameRateChanged();
    // These only tell of it: the backup page reads the older clients' maps itself.
    void standAloneClientMinimapImportRequest(const QString& AutomapDirectory);
    void flashClientMinimapImportRequest(const QString& MinimapExportFile);
    /// Before a backup, so that it has what the game only writes at its end.
    void aboutToSaveBackup();
    void aboutRequested();

private:
    void publish(int actionType);
    void keepAll();
    void takeAllBack();
    void onBackupLoaded();
    void resetCurrentPage();
    void emptyChosenActionBars();
    void onOptionChanged(int option);

    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<systemsurvey::TSlidingFPSCounter> frameRateCounter;
    const std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    const std::shared_ptr<chat::TChatModeManager> chatModeManager;
    THotkeysPage hotkeys;
    TBackupPage backup;
    TButtonBarEditor buttonBar;
    TSelfClosingMessageDialog questionDialog;
    /// By page, in the order of their rows.
    std::vector<std::vector<TOptionEntry*>> entries;
    int currentPage = ControlsPage;
    QString searchText;
    QStringList foundDocuments;
    int frameRate = 0;
    config::TActionBarsQMLOptionsPage actionBars;
    TNamesPreview namesPreview;

    /// What "Cancel" comes back to.
    config::THotkeyOptions keptHotkeys;
    /// These options are the tutorial's. When it ends, the player's own are in force, and nothing of that is for them.
    bool hasKeptTutorial = false;
};

}
