#include "client/gameapplication.h"

#include "client/clientoptionssaver.h"
#include "client/clientwindowplacement.h"
#include "client/gameclient.h"
#include "client/log.h"
#include "client/resourcebundles.h"
#include "client/scenegraphenvironment.h"
#include "config/clientoptions.h"
#include "config/renderer.h"
#include "config/velmoconfig.h"
#include "gamewindow/messagedialogcontroller.h"
#include "qmlcomponents/composedtextfilter.h"
#include "qmlcomponents/repeatedkeyfilter.h"
#include "qmltypes/registerqmltypes.h"
#include "shared/clientconstants.h"
#include "shared/crash/crashhandler.h"
#include "shared/files/jointreplacement.h"
#include "shared/files/velmofilesystemhelper.h"
#include "shared/qmlsupport/imageproviders.h"
#include "shared/standardfiles.h"
#include "shared/text/texts.h"
#include "shared/web/downloadpool.h"
#include "shared/web/networkaccessmanagerwrapper.h"

#include <malloc.h>
#include <QCommandLineParser>
#include <QIcon>
#include <QKeyEvent>
#include <QMessageBox>
#include <QQmlComponent>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>
#include <QScopeGuard>

using namespace velmo::config;

namespace velmo::client {
namespace {

constexpr char WindowDocument[] = "qrc:/qml/clientwindow.qml";

/// Pictures of the window are large and many. From the heap they would leave gaps; as blocks of their own they go back
/// to the system.
void keepLargeBlocksOutOfTheHeap()
{
#ifdef M_MMAP_THRESHOLD
    // Once set, the allocator no longer raises it by itself.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
}

std::shared_ptr<shared::TDownloadPool> createDownloadPool(TVelmoConfig& config)
{
    return std::make_shared<shared::TDownloadPool>(config.getUIntAtLeast("NETWORK", "maxConcurrentDownloads", 5, 1),
                                                   std::make_shared<shared::QNetworkAccessManagerWrapper>());
}

void initializeCrashHandler(const shared::TVelmoFileSystemHelper& files)
{
    QString dumpFolder;
    try {
        dumpFolder = files.crashDumpFolder().absolutePath();
    } catch (const std::exception& error) {
        qWarning() << "Crashes will leave no dump:" << error.what();
        return;
    }

    shared::TCrashHandler& handler = shared::TCrashHandler::instance();
    handler.install(shared::fullClientVersion(), dumpFolder);
    handler.setMetadata(shared::CrashMetadata::HardwareId, shared::TCrashHandler::clientId());
    handler.setMetadata(shared::CrashMetadata::OperatingSystem, QSysInfo::prettyProductName());
    handler.setMetadata(shared::CrashMetadata::EngineId, QString::number(chosenRenderer()));
    handler.setPassCrashOn(false);
}

/// In an application of its own, which needs none of the client's files.
void showWhyNotStarted(int& argc, char** argv, const QString& reason)
{
    const QApplication application(argc, argv);
    QMessageBox box(QMessageBox::Critical, "Velmo", "Velmo can't start.\n\n" + reason, QMessageBox::Close);
    box.setTextFormat(Qt::PlainText);
    box.exec();
}

/// Qt does this under X11, but not under Wayland, where the keys have the same numbers.
void markKeypadKey(QEvent& event)
{
    constexpr quint32 FirstKeypadKey = 0xFF80, LastKeypadKey = 0xFFB9;
    if (event.type() != QEvent::KeyPress && event.type() != QEvent::KeyRelease)
        return;
    auto& key = static_cast<QKeyEvent&>(event);
    if (key.nativeVirtualKey() >= FirstKeypadKey && key.nativeVirtualKey() <= LastKeypadKey)
        key.setModifiers(key.modifiers() | Qt::KeypadModifier);
}

/// Makes a finger the left mouse button, as Qt does with touches that a window ignores. Otherwise they would go
/// straight to the items, past the window, where drags and the choice of a target are followed. No finger taps quite
/// still: the mouse stays where it was put down until it goes farther, or many a tap would begin a drag.
class TTouchFilter : public QObject {
public:
    using QObject::QObject;

    bool eventFilter(QObject*, QEvent* event) override
    {
        switch (event->type()) {
        case QEvent::TouchBegin:
            isTap = true;
            [[fallthrough]];
        case QEvent::TouchUpdate:
        case QEvent::TouchEnd:
            holdStill(static_cast<QTouchEvent&>(*event));
            event->ignore();
            return true;
        default:
            return false;
        }
    }

private:
    void holdStill(QTouchEvent& touch)
    {
        QList<QTouchEvent::TouchPoint> fingers = touch.touchPoints();
        for (QTouchEvent::TouchPoint& finger : fingers) {
            isTap = isTap && QLineF(finger.startPos(), finger.pos()).length() <= QApplication::startDragDistance();
            if (!isTap)
                return;
            finger.setPos(finger.startPos());
            finger.setScreenPos(finger.startScreenPos());
        }
        touch.setTouchPoints(fingers);
    }

    bool isTap = false;
};

}

TGameApplication::TGameApplication(int& argc, char** argv)
    : QApplication(argc, argv)
    , fileSystemHelper(std::make_shared<shared::TVelmoFileSystemHelper>(shared::applicationBaseDirectory(),
                                                                        std::make_shared<shared::TFileSystemHelper>()))
    , config(std::make_shared<TVelmoConfig>(fileSystemHelper->openConfigIni()))
    , downloadPool(createDownloadPool(*config))
{
    setApplicationName("Velmo");
    setOrganizationName("Morvane GmbH");
    setOrganizationDomain("morvane.example");

    // Otherwise the end of the desktop's session would try to close the window, which asks the player first.
    setFallbackSessionManagementEnabled(false);
    configureLogging(fileSystemHelper->logFolder().filePath(shared::ClientLogFileName));
    shared::finishInterruptedReplacement(shared::applicationBaseDirectory());
    clientOptions = std::make_shared<TClientOptions>(fileSystemHelper);
    connect(this, &QCoreApplication::aboutToQuit, this, &TGameApplication::onAboutToQuit);
    connect(&preventCloseFilter, &TPreventCloseEventFilter::preventedClose, this, &TGameApplication::onRequestClose);
    connect(&terminationWatch, &TTerminationWatch::terminationRequested, this,
            &TGameApplication::onTerminationRequested);
    connect(clientOptions.get(), &TClientOptions::failedToSaveClientOptions, this,
            &TGameApplication::showErrorAsPopupAndCriticalLog);
    optionsSaver = std::make_unique<TClientOptionsSaver>(clientOptions);
    clientOptions->save();

    setUpSceneGraph(*fileSystemHelper, *clientOptions, *config);
    engine = std::make_unique<QQmlEngine>();
    engine->setNetworkAccessManagerFactory(&pictureAccess);
    readCommandLine();
    initializeCrashHandler(*fileSystemHelper);
    registerResourceBundles({"graphics"});
    qmlcomponents::registerQmlTypes();
    shared::registerImageProviders(*engine);
}

TGameApplication::~TGameApplication()
{
    try {
        clientOptions->save();
    } catch (const std::exception& error) {
        qWarning() << "Failed to save client options to disk!" << error.what();
    }
}

int TGameApplication::run(int& argc, char** argv, const std::function<void()>& onStarted)
{
    shared::openStandardFiles();
    keepLargeBlocksOutOfTheHeap();
    const auto endLog = qScopeGuard(stopLogging);
    try {
        TGameApplication application(argc, argv);
        application.start();
        if (onStarted)
            onStarted();
        exec();
        if (application.startFailure)
            std::rethrow_exception(application.startFailure);
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        qCritical() << error.what();
        showWhyNotStarted(argc, argv, QString::fromUtf8(error.what()));
        return EXIT_FAILURE;
    }
}

void TGameApplication::readCommandLine()
{
    const QCommandLineOption upToDate("package-is-up-to-date");
    QCommandLineParser parser;
    parser.addOption(upToDate);
    // Whatever else stands there is no reason not to start.
    parser.parse(arguments());
    packageIsUpToDate = parser.isSet(upToDate);
}

void TGameApplication::start()
{
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedKingdom));
    loadTranslation();
    createClientWindow();
    createClient();
}

void TGameApplication::loadTranslation()
{
    const bool isLoaded =
        translator.load(fileSystemHelper->translationFileName(), fileSystemHelper->applicationFolderPath());
    if (!isLoaded || !installTranslator(&translator))
        qWarning() << "Loading of translations failed!";
}

QIcon createWindowIcon()
{
    QIcon icon;
    for (const int size : {16, 32, 48, 64})
        icon.addFile(QString(":/images/icons/velmo-%1.png").arg(size));
    // Unsmoothed, since it is made of large pixels.
    icon.addPixmap(QPixmap(":/images/icons/velmo-64.png").scaled(256, 256));
    return icon;
}

std::unique_ptr<QQuickWindow> createMainWindow(QQmlEngine& engine)
{
    QQmlComponent component(&engine, QUrl(WindowDocument));
    std::unique_ptr<QQuickWindow> window(qobject_cast<QQuickWindow*>(component.create()));
    if (!window) {
        qCritical() << "Component creation error for" << WindowDocument << '\n' << component.errors();
        throw std::runtime_error(component.errorString().toStdString());
    }

    engine.rootContext()->setContextProperty(shared::ContextProperty::ClientRoot, window->contentItem());
    window->setColor("#041020");
    qmlcomponents::TRepeatedKeyFilter::of(*window);
    new qmlcomponents::TComposedTextFilter(*window);
    window->installEventFilter(new TTouchFilter(window.get()));
    return window;
}

void TGameApplication::createClientWindow()
{
    setWindowIcon(createWindowIcon());
    window = createMainWindow(*engine);
    // Qt would end the program without a word, and so at each start.
    if (window->rendererInterface()->graphicsApi() == QSGRendererInterface::OpenGL &&
        !isRendererAvailable(EQtRenderer::OpenGL)) {
        clientOptions->setRendererOption(int(EQtRenderer::Auto));
        throw std::runtime_error("The chosen renderer needs OpenGL 2. The next start takes another one.");
    }
    placement = std::make_unique<TClientWindowPlacement>(*window, clientOptions);
    window->installEventFilter(&preventCloseFilter);
}

void TGameApplication::createClient()
{
    client = std::make_unique<TGameClient>(engine.get(), window->findChild<QQuickItem*>("placeholder"),
                                           fileSystemHelper, clientOptions, config, downloadPool);
    connect(client.get(), &TGameClient::showErrorAsPopupAndCriticalLog, this,
            &TGameApplication::showErrorAsPopupAndCriticalLog);
    // Queued, so that the client has returned from its own preparations.
    connect(client.get(), &TGameClient::clientReadyToClose, this, &TGameApplication::onClientPluginReadyToClose,
            Qt::QueuedConnection);
    connect(client.get(), &TGameClient::numberOfSidebarsChanged, this, &TGameApplication::onNumberOfSidebarsChanged);
    connect(client.get(), &TGameClient::startFailed, this, [this](const std::exception_ptr& failure) {
        startFailure = failure;
        quit();
    });
    client->setPackageIsUpToDate(packageIsUpToDate);

    window->setVisible(true);
    window->raise();
    window->requestActivate();
    client->start();
    for (const QString& message : std::exchange(pendingErrorMessages, {}))
        showErrorAsPopupAndCriticalLog(message);
}

bool TGameApplication::notify(QObject* receiver, QEvent* event)
{
    markKeypadKey(*event);
    try {
        return QApplication::notify(receiver, event);
    } catch (const std::exception& error) {
        qCritical() << "Unhandled exception in" << receiver << event->type() << error.what();
    } catch (...) {
        qCritical() << "Unhandled exception in" << receiver << event->type();
    }
    return false;
}

void TGameApplication::showErrorAsPopupAndCriticalLog(const QString& message)
{
    qCritical().noquote() << message;
    if (!window || !window->isVisible()) {
        pendingErrorMessages.append(message);
        return;
    }

    // It goes with the client, since its items need the window.
    auto* dialog = new gamewindow::TSelfClosingMessageDialog(engine.get(), window->contentItem(), client.get());
    connect(dialog, &gamewindow::TDialogControllerBase::dialogClosed, dialog, &QObject::deleteLater);
    dialog->showMessage(qtTrId("error"), message, gamewindow::createOkMessageDialogButtons());
}

void TGameApplication::onRequestClose()
{
    if (client)
        client->onExitClientRequested();
}

void TGameApplication::onTerminationRequested()
{
    if (client)
        client->prepareClose();
    else
        quit();
}

void TGameApplication::onClientPluginReadyToClose()
{
    preventCloseFilter.disarm();
    placement->onDelayedCliendWindowChanged();
    window->close();
    quit();
}

void TGameApplication::onAboutToQuit()
{
    // The end of the desktop's session leaves it open, and a thread that draws would still tell the client of frames.
    window->hide();
    client.reset();
    placement.reset();
    window.reset();
    // What the dialogs have left behind belongs to the engine's documents.
    sendPostedEvents(nullptr, QEvent::DeferredDelete);
    engine.reset();
}

void TGameApplication::onNumberOfSidebarsChanged(int numberOfSidebars)
{
    window->setProperty("numberOfSidebars", numberOfSidebars);
}

void clearCrashReportCharacterInfo()
{
    for (const char* key :
         {shared::CrashMetadata::Character, shared::CrashMetadata::Server, shared::CrashMetadata::Position})
        shared::TCrashHandler::instance().removeMetadata(key);
}

}
