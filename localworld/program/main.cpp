#include "shared/standardfiles.h"
#include "whole/layouts.h"
#include "whole/localworld.h"

#include <csignal>
#include <fcntl.h>
#include <QCommandLineParser>
#include <QCoreApplication>
#include <QDir>
#include <QGuiApplication>
#include <QProcess>
#include <QScreen>
#include <sys/wait.h>
#include <unistd.h>

using namespace localworld;

namespace {

void tellAccounts(const TAccounts& accounts)
{
    qInfo("The local world is running. Sign in with:");
    for (const TAccount& account : accounts.all) {
        // Nobody can sign in to the others.
        if (!account.email.isEmpty())
            qInfo().noquote() << " " << account.email.leftJustified(22) << account.password << account.code;
    }
}

/// The program that the world runs with.
pid_t runningProgram = 0;

void endRunningProgram(int signal)
{
    kill(runningProgram, signal);
}

/// The world ends with the program, and with its exit code. Whoever asks the world to end asks the program.
int runWith(QStringList command)
{
    QProcess program;
    program.setProcessChannelMode(QProcess::ForwardedChannels);
    QObject::connect(&program, qOverload<int, QProcess::ExitStatus>(&QProcess::finished),
                     [](int code, QProcess::ExitStatus status) {
                         QCoreApplication::exit(status == QProcess::NormalExit ? code : 1);
                     });
    const QString name = command.takeFirst();
    program.start(name, command);
    if (!program.waitForStarted())
        throw std::runtime_error((name + ": " + program.errorString()).toStdString());
    runningProgram = pid_t(program.processId());
    for (const int signal : {SIGTERM, SIGINT, SIGHUP})
        std::signal(signal, endRunningProgram);
    return QCoreApplication::exec();
}

void writeRecording(const TSessionRecording& recording, const QString& fileName)
{
    if (recording.isEmpty())
        throw std::runtime_error("Nothing was recorded: the character has not been played.");
    QFile file(fileName);
    if (!file.open(QIODevice::WriteOnly) || file.write(recording.file()) != recording.file().size())
        throw std::runtime_error((fileName + ": " + file.errorString()).toStdString());
    qInfo().noquote() << "The session is in" << fileName;
}

/// Where windows can stand; empty when no display is named, since the world alone needs none. Asked before the
/// program's own application exists, for one with windows would keep some of the client's arguments to itself.
QRect usableScreen(char* program)
{
    if (qEnvironmentVariableIsEmpty("DISPLAY"))
        return {};
    // The second if nobody answers at that display.
    char option[] = "-platform";
    char platforms[] = "xcb;offscreen";
    char* arguments[] = {program, option, platforms, nullptr};
    int argumentCount = 3;
    const QGuiApplication application(argumentCount, arguments);
    const QScreen* screen = QGuiApplication::primaryScreen();
    return screen ? screen->availableGeometry() : QRect();
}

/// Calls usableScreen in a process of its own: what KDE adds to an application with windows outlives it there, and
/// would crash the program's own one.
QRect usableScreenFromOutside(char* program)
{
    QRect screen;
    int answer[2];
    if (pipe2(answer, O_CLOEXEC) != 0)
        return screen;
    if (fork() == 0) {
        screen = usableScreen(program);
        _exit(write(answer[1], &screen, sizeof screen) < 0);
    }
    close(answer[1]);
    [[maybe_unused]] const auto size = read(answer[0], &screen, sizeof screen);
    close(answer[0]);
    wait(nullptr);
    return screen;
}

}

int main(int argc, char** argv)
{
    velmo::shared::openStandardFiles();
    const QRect screen = usableScreenFromOutside(argv[0]);
    QCoreApplication application(argc, argv);
    QCommandLineParser arguments;
    arguments.setApplicationDescription("Login, web services and game worlds on this computer.");
    arguments.setOptionsAfterPositionalArgumentsMode(QCommandLineParser::ParseAsPositionalArguments);
    arguments.addHelpOption();
    const QString config = QDir::cleanPath(QCoreApplication::applicationDirPath() + "/../conf/config.ini");
    arguments.addOption({"config", "The config.ini that gets the addresses.", "file", config});
    arguments.addOption(
        {"record",
         "Records what a character does, from his next login on, into NAME.dmp. It is written when the client has "
         "ended.",
         "name"});
    arguments.addPositionalArgument("client", "Is started, and the world ends with it.", "[client [argument...]]");
    arguments.process(application);

    try {
        const QString recorded = arguments.value("record");
        if (!recorded.isEmpty() && arguments.positionalArguments().isEmpty())
            throw std::runtime_error("To record a session, name the client that plays it.");
        TLocalWorld world;
        const QString usedConfig = arguments.value("config");
        if (world.web.writeConfigIni(usedConfig)) {
            writeLayouts(QFileInfo(usedConfig).path() + "/..", world, screen);
            tellAccounts(*world.web.login.accounts);
        } else {
            qInfo().noquote() << usedConfig << "names another world and stays as it is.";
        }
        for (const char* name : WorldNames)
            world.server(name).world.isLively = true;
        std::shared_ptr<const TSessionRecording> recording;
        if (!recorded.isEmpty())
            recording = world.record(recorded);

        const int exitCode =
            arguments.positionalArguments().isEmpty() ? application.exec() : runWith(arguments.positionalArguments());
        if (recording)
            writeRecording(*recording, recorded + ".dmp");
        return exitCode;
    } catch (const std::runtime_error& error) {
        qCritical().noquote() << error.what();
        return 1;
    }
}
