#include "client/playedclient.h"

#include "client/gameapplication.h"
#include "eventually.h"
#include "gamewindow/dialogstackcontroller.h"
#include "project/projectfolders.h"
#include "waituntilread.h"

#include <csignal>
#include <filesystem>
#include <QDebug>
#include <QMessageBox>
#include <QProcess>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>
#include <QTimer>

namespace {

constexpr char ActionVariable[] = "PLAYED_CLIENT_ACTION";
/// For a whole run, as eventually() has it for a step.
constexpr int RunMilliseconds = 300'000;

void press(QWindow& window, Qt::Key key)
{
    if (waitUntilRead(dynamic_cast<QQuickWindow&>(window), key))
        QTest::keyClick(&window, key);
}

void logMessage(const QQuickItem& item)
{
    if (item.isVisible() && item.property("message").isValid())
        qInfo() << "answered:" << item.property("message").toString();
    for (const QQuickItem* child : item.childItems())
        logMessage(*child);
}

/// Logs the messages that are shown, one after the other, and answers them.
void answerMessages(QWindow& window)
{
    const auto stack = velmo::gamewindow::TDialogStackController::instance;
    for (int count = 0; stack->hasOpenDialogs() && count < 5; ++count) {
        logMessage(*dynamic_cast<QQuickWindow&>(window).contentItem());
        press(window, Qt::Key_Return);
    }
}

void printVisibleTexts(const QQuickItem& item)
{
    if (item.isVisible() && item.property("text").isValid())
        printf("shown: %s\n", qPrintable(item.property("text").toString()));
    for (const QQuickItem* child : item.childItems())
        printVisibleTexts(*child);
}

void answerFailure()
{
    if (auto* box = qobject_cast<QMessageBox*>(QApplication::activeModalWidget())) {
        printf("told: %s\n", qPrintable(box->text()));
        // Else a report of leaks can end the program before this is written.
        fflush(stdout);
        box->close();
    }
}

/// "move 10 20 1100 750", "maximize", "keypad", "throw", "die", "terminate 15", "quit", "crash", "decline" or "answer".
void act(QWindow& window, const QByteArray& action)
{
    const QList<QByteArray> words = action.split(' ');
    if (words[0] == "move") {
        const QRect place(words[1].toInt(), words[2].toInt(), words[3].toInt(), words[4].toInt());
        window.setGeometry(place);
        // The client hears of it from the window system.
        const QQuickItem* const content = dynamic_cast<QQuickWindow&>(window).contentItem();
        if (!eventually([&] { return content->size().toSize() == place.size(); }))
            _Exit(EXIT_FAILURE);
    }
    if (words[0] == "maximize")
        window.setWindowState(Qt::WindowMaximized);
    if (words[0] == "keypad") {
        // As Wayland tells of it.
        QKeyEvent home(QEvent::KeyPress, Qt::Key_Home, Qt::NoModifier, 79, 0xFF95, 0);
        QCoreApplication::sendEvent(&window, &home);
        printf("keypad: %d\n", home.modifiers() == Qt::KeypadModifier);
    }
    if (words[0] == "throw")
        QTimer::singleShot(0, &window, [] { throw std::runtime_error("thrown by the player"); });
    if (words[0] == "die") {
        window.resize(1030, 730);
        QFile options(QCoreApplication::applicationDirPath() + "/../conf/clientoptions.json");
        const auto isSaved = [&] {
            options.close();
            return options.open(QIODevice::ReadOnly) && options.readAll().contains("1030");
        };
        _Exit(eventually(isSaved) ? EXIT_SUCCESS : EXIT_FAILURE);
    }
    if (words[0] == "terminate") {
        std::raise(words[1].toInt());
        if (!eventually([&] { return !window.isVisible(); }))
            _Exit(EXIT_FAILURE);
    }
    if (words[0] == "quit") {
        QObject::connect(&window, &QWindow::visibleChanged, [] {
            printf(velmo::gamewindow::TDialogStackController::instance ? "hidden in time\n" : "hidden too late\n");
        });
        QCoreApplication::quit();
    }
    if (words[0] == "crash")
        std::raise(SIGSEGV);
    if (words[0] == "decline") {
        printVisibleTexts(*window.findChild<QQuickItem*>("dialogPlaceholder"));
        press(window, Qt::Key_Escape);
    }
    if (words[0] == "answer")
        answerMessages(window);
}

}

TPlayedClient::TPlayedClient()
    // Hard links don't leave their disk.
    : installation(QCoreApplication::applicationDirPath() + "/../played-client")
{
    const QString programs = QCoreApplication::applicationDirPath();
    QDir(installation.folder.path()).mkdir("bin");
    std::filesystem::create_hard_link(QCoreApplication::applicationFilePath().toStdString(),
                                      installation.path("bin/client").toStdString());
    for (const char* file : {"client.en", "graphics_resources.rcc"})
        QFile::copy(programs + '/' + file, installation.path("bin/") + file);
    QFile::link(velmo::project::buildPath("assets"), installation.path("assets"));

    // Nobody answers, and no name has to be looked up for that.
    QFile settings(velmo::project::sourcePath("conf/config.ini"));
    settings.open(QIODevice::ReadOnly);
    installation.write("conf/config.ini",
                       settings.readAll().replace("https://www.velmo.example", "http://127.0.0.1:9"));
}

TPlayedClient::TRun TPlayedClient::run(const QByteArray& action, const QStringList& arguments) const
{
    QProcess process;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert(ActionVariable, action.isEmpty() ? "nothing" : action);
    environment.insert("QT_QPA_PLATFORM", "xcb");
    environment.insert("XDG_RUNTIME_DIR", installation.folder.path());
    // The software renderer doesn't free the textures that its window still shows at the end.
    environment.insert("LSAN_OPTIONS", "suppressions=" + velmo::project::sourcePath("tests/client/renderer.supp"));
    process.setProcessEnvironment(environment);
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    process.start(installation.path("bin/client"), arguments);
    if (!process.waitForFinished(RunMilliseconds) || process.exitStatus() != QProcess::NormalExit)
        return {};

    const QByteArray output = process.readAllStandardOutput();
    TRun run{process.exitCode(), {}, output};
    int x, y, width, height;
    const int geometry = output.indexOf("geometry ");
    if (geometry != -1 && sscanf(output.data() + geometry, "geometry %d %d %d %d", &x, &y, &width, &height) == 4)
        run.geometry.setRect(x, y, width, height);
    return run;
}

bool isPlayedClient()
{
    return qEnvironmentVariableIsSet(ActionVariable);
}

int playClient(int argc, char** argv)
{
    // A script's shell lets what it starts in the background ignore SIGINT.
    for (const int request : {SIGTERM, SIGINT, SIGHUP})
        std::signal(request, SIG_DFL);
    Q_INIT_RESOURCE(documents);
    qAddPreRoutine(
        [] { QMetaObject::invokeMethod(QCoreApplication::instance(), answerFailure, Qt::QueuedConnection); });
    return velmo::client::TGameApplication::run(argc, argv, [] {
        QWindow* window = QGuiApplication::topLevelWindows().first();
        QTimer::singleShot(0, window, [window] {
            // It is made after the start screen, together with all dialogs.
            const auto isReadyOrGone = [window] {
                return window->findChild<QObject*>("mainFrame") != nullptr || !window->isVisible();
            };
            if (!QTest::qWaitFor(isReadyOrGone, RunMilliseconds))
                qCritical() << "The client didn't finish its start.";
            const QRect geometry = window->geometry();
            printf("geometry %d %d %d %d\n", geometry.x(), geometry.y(), geometry.width(), geometry.height());
            act(*window, qgetenv(ActionVariable));
            QTimer::singleShot(100, window, &QWindow::close);
        });
    });
}
