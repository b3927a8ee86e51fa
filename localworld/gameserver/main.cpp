#include "server/script.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QFile>

using namespace localworld;

namespace {

/// Throws std::runtime_error for a script that can't be read or understood.
TScript readScript(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error(file.errorString().toStdString());
    return TScript(file.readAll());
}

void tellEvents(TGameServer& server)
{
    QObject::connect(&server, &TGameServer::loggedIn, [](const TLogin& login) {
        qInfo().noquote() << login.characterName << "has logged in to" << login.worldName;
    });
    QObject::connect(&server, &TGameServer::secondConnectionLoggedIn, [] { qInfo() << "Second connection"; });
    QObject::connect(&server, &TGameServer::messageReceived,
                     [](const QByteArray& message) { qInfo() << quint8(message.at(0)) << message.mid(1).toHex(' '); });
    QObject::connect(&server, &TGameServer::protocolError,
                     [](const QString& description) { qWarning().noquote() << "Connection closed:" << description; });
}

}

int main(int argc, char** argv)
{
    QCoreApplication application(argc, argv);
    QCommandLineParser arguments;
    arguments.setApplicationDescription("A game world on this computer that plays a script.");
    arguments.addHelpOption();
    arguments.addPositionalArgument("script", "What the server sends, and when.");
    arguments.addOption(
        {"protected-port", "Port of the protected address.", "port", QString::number(TGameServer::ProtectedPort)});
    arguments.addOption({"unprotected-port", "Port of the unprotected address.", "port",
                         QString::number(TGameServer::UnprotectedPort)});
    arguments.process(application);
    if (arguments.positionalArguments().size() != 1)
        arguments.showHelp(1);

    try {
        TGameServer server;
        readScript(arguments.positionalArguments().first()).play(server);
        tellEvents(server);
        if (!server.listen(TGameServer::EConnectionType::Protected, arguments.value("protected-port").toUShort()) ||
            !server.listen(TGameServer::EConnectionType::Unprotected, arguments.value("unprotected-port").toUShort()))
            throw std::runtime_error("port in use");
        return application.exec();
    } catch (const std::runtime_error& error) {
        qCritical().noquote() << error.what();
        return 1;
    }
}
