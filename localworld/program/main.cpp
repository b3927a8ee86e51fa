#include "whole/layouts.h"
#include "whole/localworld.h"

#include <csignal>
#include <QCommandLineParser>
#include <QCoreApplication>
#include <QDir>
#include <QProcess>

using namespace localworld;

namespace {

void tellAccounts(const TAccounts& accounts)
{
    qInfo("The local world is running. Sign in with:");
    for (const TAccount& account : accounts.all)
        qInfo().noquote() << " " << account.email.leftJustified(22) << account.password << account.code;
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
    QObject::connect(
        &program, qOverload<int, QProcess::ExitStatus>(&QProcess::finished),
        [](int code, QProcess::ExitStatus status) { qApp->exit(status == QProcess::NormalExit ? code : 1); });
    const QString name = command.takeFirst();
    program.start(name, command);
    if (!program.waitForStarted())
        throw std::runtime_error((name + ": " + program.errorString()).toStdString());
    runningProgram = pid_t(program.processId());
    std::signal(SIGTERM, endRunningProgram);
    return qApp->exec();
}

}

int main(int argc, char** argv)
{
    QCoreApplication application(argc, argv);
    QCommandLineParser arguments;
    arguments.setApplicationDescription("Login, web services and game worlds on this computer.");
    arguments.setOptionsAfterPositionalArgumentsMode(QCommandLineParser::ParseAsPositionalArguments);
    arguments.addHelpOption();
    const QString config = QDir::cleanPath(QCoreApplication::applicationDirPath() + "/../conf/config.ini");
    arguments.addOption({"config", "The config.ini that gets the addresses.", "file", config});
    arguments.addPositionalArgument("client", "Is started, and the world ends with it.", "[client [argument...]]");
    arguments.process(application);

    try {
        TLocalWorld world;
        const QString usedConfig = arguments.value("config");
        if (world.web.writeConfigIni(usedConfig)) {
            writeLayouts(QFileInfo(usedConfig).path() + "/..", world.server().world);
            tellAccounts(*world.web.login.accounts);
        } else {
            qInfo().noquote() << usedConfig << "names another world and stays as it is.";
        }
        for (const char* name : WorldNames)
            world.server(name).world.isLively = true;
        return arguments.positionalArguments().isEmpty() ? application.exec()
                                                         : runWith(arguments.positionalArguments());
    } catch (const std::runtime_error& error) {
        qCritical().noquote() << error.what();
        return 1;
    }
}
