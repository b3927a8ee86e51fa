#include "server/gameserver.h"

#include "server/messagetypes.h"

#include <QDateTime>
#include <QRandomGenerator>

namespace localworld {

using namespace velmo::network;

namespace {

constexpr int KeyBlockSize = 128;
constexpr EConnectionType ConnectionTypes[] = {EConnectionType::Protected, EConnectionType::Unprotected};

/// Until the server listens on it again, another program could get the port and answer in its place.
void closeAndKeepPort(QTcpServer& server)
{
    const quint16 port = server.serverPort();
    server.close();
    auto* const keeper = new QTcpSocket(&server);
    keeper->bind(QHostAddress::LocalHost, port, QAbstractSocket::ReuseAddressHint);
}

}

TGameServer::TGameServer(const QString& keyFile) : key(keyFile)
{
    for (const EConnectionType type : ConnectionTypes)
        connect(&servers[size_t(type)], &QTcpServer::newConnection, this, [this, type] { accept(type); });
}

TGameServer::~TGameServer() = default;

bool TGameServer::listen(EConnectionType type, quint16 port)
{
    return servers[size_t(type)].listen(QHostAddress::LocalHost, port);
}

void TGameServer::accept(EConnectionType type)
{
    TConnection& connection = connections.emplace_back();
    connection.type = type;
    connection.line = std::make_unique<TClientLine>(servers[size_t(type)].nextPendingConnection(), faults(type));
    const TClientLine* const line = connection.line.get();
    connect(line, &TClientLine::worldNamed, this, [&](const QByteArray& name) { challenge(connection, name); });
    connect(line, &TClientLine::packetReceived, this, [&](const auto& packet) { onPacket(connection, packet); });
    // A line may close in the midst of anything that writes to it or reads from it.
    connect(
        line, &TClientLine::closed, this, [&] { onClosed(connection); }, Qt::QueuedConnection);
}

void TGameServer::challenge(TConnection& connection, const QByteArray& worldName)
{
    connection.worldName = worldName;
    connection.challengeTime = quint32(QDateTime::currentSecsSinceEpoch());
    connection.challengeRandom = quint8(QRandomGenerator::global()->generate());
    const auto challenge =
        message(EToClient::LoginChallenge).u32(connection.challengeTime).u8(connection.challengeRandom);
    connection.line->send(TGameserverNetworkPacket(TByteWriter().string(challenge)));
}

void TGameServer::onPacket(TConnection& connection, const TGameserverNetworkPacket& packet)
{
    try {
        if (connection.link)
            connection.link->receive(connection.line.get(), packet);
        else if (packet.payload.startsWith(char(EFromClient::SecondaryLogin)))
            readSecondaryLogin(connection, packet.payload);
        else
            link(connection, readLogin(connection, packet.payload));
    } catch (const std::runtime_error& error) {
        connection.line->close();
        emit protocolError(error.what());
    }
}

void TGameServer::onClosed(TConnection& connection)
{
    if (connection.link)
        connection.link->removeLine(connection.line.get());
    connections.remove_if([&](const TConnection& other) { return &other == &connection; });
}

TLogin TGameServer::readLogin(const TConnection& connection, const QByteArray& message) const
{
    TByteReader reader(message);
    checkProtocol(EFromClient(reader.u8()) == EFromClient::Login, "no login message");
    TLogin login;
    login.worldName = connection.worldName;
    login.clientType = reader.u16();
    login.protocolVersion = reader.u16();
    login.clientVersion = reader.u32();
    login.clientVersionText = reader.string();
    login.assetVersion = reader.u16();
    login.connection = reader.u8();

    TByteReader block(key.open(reader.raw(KeyBlockSize)));
    checkProtocol(reader.rest().isEmpty(), "bytes after the login");
    checkProtocol(block.u8() == 0, "no zero before the key");
    login.xteaKey = block.raw(16);
    checkProtocol(block.u8() == 0, "no zero after the key");
    login.sessionKey = block.string();
    login.characterName = block.string();
    checkProtocol(block.u32() == connection.challengeTime && block.u8() == connection.challengeRandom,
                  "challenge not answered");
    return login;
}

void TGameServer::link(TConnection& connection, const TLogin& login)
{
    latestLink = connection.link = std::make_shared<TClientLink>(login);
    TClientLink* const link = latestLink.get();
    link->addLine(connection.line.get());
    connect(link, &TClientLink::connectionPingAnswered, this, &TGameServer::connectionPingAnswered);
    connect(link, &TClientLink::messageReceived, this, [this, link](const QByteArray& message) {
        emit messageReceived(message);
        if (closesOnQuit && EFromClient(message.at(0)) == EFromClient::QuitGame)
            link->close();
    });
    emit linked(connection.link);
    emit loggedIn(login);
}

void TGameServer::readSecondaryLogin(TConnection& connection, const QByteArray& message)
{
    TByteReader reader(message);
    reader.u8();
    reader.u8();
    TByteReader block(key.open(reader.raw(KeyBlockSize)));
    checkProtocol(reader.rest().isEmpty(), "bytes after the login");
    checkProtocol(block.u8() == 0, "no zero before the token");
    const QByteArray token = block.string();
    const QByteArray text = block.string();

    const auto expects = [&](const auto& link) { return link && link->expectsSecondConnection(token, text); };
    const auto first = std::ranges::find_if(connections, expects, &TConnection::link);
    // The first connection may have broken while the second was on its way.
    const auto link = first == connections.end() ? latestLink : first->link;
    checkProtocol(expects(link), "second connection not offered");
    connection.link = link;
    link->addLine(connection.line.get());
    emit secondConnectionLoggedIn();
}

void TGameServer::send(const QByteArray& messages, ECompression compression)
{
    if (latestLink)
        latestLink->send(messages, compression);
}

void TGameServer::offerSecondConnection(const QByteArray& text)
{
    if (latestLink)
        latestLink->offerSecondConnection(text);
}

void TGameServer::closeConnection(EConnectionType type)
{
    for (const TConnection& connection : connections) {
        if (connection.type == type)
            connection.line->close();
    }
}

void TGameServer::closeAll()
{
    for (const EConnectionType type : ConnectionTypes) {
        closeAndKeepPort(servers[size_t(type)]);
        closeConnection(type);
    }
}

}
