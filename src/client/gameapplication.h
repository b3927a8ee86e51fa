#pragma once

#include "client/preventcloseeventfilter.h"
#include "client/runningclientmarker.h"
#include "client/terminationwatch.h"
#include "shared/qmlsupport/pictureaccess.h"

#include <memory>
#include <QApplication>
#include <QTranslator>

class QQmlEngine;
class QQuickWindow;

namespace velmo::shared {
class TDownloadPool;
}
namespace velmo::config {
class TClientOptions;
class TVelmoConfig;
}
namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::client {

class TClientWindowPlacement;
class TClientOptionsSaver;
class TGameClient;

/// The process: it makes the services that exist once (log, options, QML engine) in their order, opens the main
/// window with the game client in it, and takes all down again. What the client does is TGameClient's.
class TGameApplication : public QApplication {
    Q_OBJECT

public:
    /// The whole life of the process; returns its exit code. When the client can't start, a window says why, and the
    /// log if it was open already. The function is called when the main window is open.
    static int run(int& argc, char** argv, const std::function<void()>& onStarted = {});

    /// The last net for exceptions from timers, events and QML: they are logged, and the program goes on.
    bool notify(QObject* receiver, QEvent* event) override;

public slots:
    /// Until there is a window to show it in, the message waits.
    void showErrorAsPopupAndCriticalLog(const QString& message);
    void onRequestClose();
    /// Leaves as the window's cross does, but without a question.
    void onTerminationRequested();
    void onClientPluginReadyToClose();
    void onAboutToQuit();
    void onNumberOfSidebarsChanged(int numberOfSidebars);

private:
    /// Throws std::runtime_error when the client can't run; start does too.
    TGameApplication(int& argc, char** argv);
    ~TGameApplication() override;
    void start();

    void readCommandLine();
    void loadTranslation();
    void createClientWindow();
    void createClient();

    TRunningClientMarker runningClientMarker;
    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    std::shared_ptr<config::TVelmoConfig> config;
    std::shared_ptr<shared::TDownloadPool> downloadPool;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::unique_ptr<TClientOptionsSaver> optionsSaver;
    QTranslator translator;
    TPreventCloseEventFilter preventCloseFilter;
    TTerminationWatch terminationWatch;
    std::exception_ptr startFailure;
    bool packageIsUpToDate = false;
    QStringList pendingErrorMessages;

    shared::TPictureAccess pictureAccess;
    // Later ones need earlier ones. They go when the event loop ends.
    std::unique_ptr<QQmlEngine> engine;
    std::unique_ptr<QQuickWindow> window;
    std::unique_ptr<TClientWindowPlacement> placement;
    std::unique_ptr<TGameClient> client;
};

/// Still hidden, and empty but for the item "placeholder". Throws std::runtime_error for a document with errors.
std::unique_ptr<QQuickWindow> createMainWindow(QQmlEngine& engine);

/// The character's name, world and position.
void clearCrashReportCharacterInfo();

}
