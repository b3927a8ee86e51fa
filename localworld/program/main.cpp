#include "project/projectfolders.h"
#include "whole/layouts.h"
#include "whole/localworld.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QProcess>

using namespace localworld;

namespace {

void tellAccounts(const TAccounts& accounts)
{
    qInfo("The local world is running. Sign in with:");
    for (const TAccount& account : accounts.all)
        qInfo().noquote() << " " << account.email.leftJustified(22) << account.password << account.code;
}

/// The world ends with the program, and with its exit code.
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
    arguments.addOption(
        {"config", "The config.ini that gets the addresses.", "file", velmo::project::buildPath("conf/config.ini")});
    arguments.addPositionalArgument("client", "Is started, and the world ends with it.", "[client [argument...]]");
    arguments.process(application);

    try {
        TLocalWorld world;
        const QString config = arguments.value("config");
        if (world.web.writeConfigIni(config)) {
            writeLayouts(QFileInfo(config).path() + "/..", world.server().world);
            tellAccounts(*world.web.login.accounts);
        } else {
            qInfo().noquote() << config << "names another world and stays as it is.";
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
