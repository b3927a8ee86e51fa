#include "server/gameserver.h"

#include "server/bytes.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QRandomGenerator>
#include <zlib.h>

namespace localworld {

using namespace velmo::network;

namespace {

enum EServerMessage : quint8 { ReadyForSecondaryConnection = 11, PingBack = 30, LoginChallenge = 31 };
enum EClientMessage : quint8 { Login = 10, SecondaryLogin = 11, QuitGame = 20, ConnectionPingBack = 28, Ping = 29 };

constexpr int KeyBlockSize = 128;

QByteArray withLength(const QByteArray& data)
{
    return TByteWriter().string(data);
}

void check(bool condition, const char* complaint)
{
    if (!condition)
        throw std::runtime_error(complaint);
}

}

/// Raw deflate. In sync mode the stream goes on from packet to packet and the last four bytes of each piece, which
/// are always the same, don't travel.
struct TGameServer::TDeflater {
    TDeflater() { deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, -MAX_WBITS, MAX_MEM_LEVEL, Z_DEFAULT_STRATEGY); }
    ~TDeflater() { deflateEnd(&stream); }

    QByteArray deflate(QByteArray data, ECompression compression)
    {
        QByteArray result(int(deflateBound(&stream, uLong(data.size()))) + 16, 0);
        stream.next_in = reinterpret_cast<Bytef*>(data.data());
        stream.avail_in = uInt(data.size());
        stream.next_out = reinterpret_cast<Bytef*>(result.data());
        stream.avail_out = uInt(result.size());
        ::deflate(&stream, compression == ECompression::Finish ? Z_FINISH : Z_SYNC_FLUSH);
        result.chop(int(stream.avail_out));
        if (compression == ECompression::Finish)
            deflateReset(&stream);
        else
            result.chop(4);
        return result;
    }

    z_stream stream{};
};

TGameServer::TGameServer(const QString& keyFile) : key(keyFile)
{
    for (const EConnectionType type : {EConnectionType::Protected, EConnectionType::Unprotected})
        connect(&servers[size_t(type)], &QTcpServer::newConnection, this, [this, type] { accept(type); });
}

TGameServer::~TGameServer() = default;

bool TGameServer::listen(EConnectionType type, quint16 port)
{
    return servers[size_t(type)].listen(QHostAddress::LocalHost, port);
}

void TGameServer::accept(EConnectionType type)
{
    auto& line = lines[size_t(type)];
    line = std::make_unique<TClientLine>(servers[size_t(type)].nextPendingConnection(), lineFaults[size_t(type)]);
    connect(line.get(), &TClientLine::worldNamed, this,
            [this, &line](const QByteArray& name) { onWorldNamed(*line, name); });
    connect(line.get(), &TClientLine::packetReceived, this,
            [this, &line](const TGameserverNetworkPacket& packet) { onPacket(*line, packet); });
    connect(line.get(), &TClientLine::closed, this, [this, &line] {
        // It is still on the stack here, and must not outlive the server.
        line->setParent(this);
        line.release()->deleteLater();
    });
}

void TGameServer::onWorldNamed(TClientLine& line, const QByteArray& name)
{
    login.worldName = name;
    challengeTime = quint32(QDateTime::currentSecsSinceEpoch());
    challengeRandom = quint8(QRandomGenerator::global()->generate());
    line.send(
        TGameserverNetworkPacket(withLength(TByteWriter().u8(LoginChallenge).u32(challengeTime).u8(challengeRandom))));
}

void TGameServer::onPacket(TClientLine& line, const TGameserverNetworkPacket& packet)
{
    try {
        if (line.isLoggedIn)
            readMessage(packet);
        else if (packet.payload.startsWith(char(SecondaryLogin)))
            readSecondaryLogin(line, packet.payload);
        else
            readLogin(line, packet.payload);
    } catch (const std::runtime_error& error) {
        line.close();
        emit protocolError(error.what());
    }
}

void TGameServer::readLogin(TClientLine& line, const QByteArray& message)
{
    TByteReader reader(message);
    check(reader.u8() == Login, "no login message");
    login.clientType = reader.u16();
    login.protocolVersion = reader.u16();
    login.clientVersion = reader.u32();
    login.clientVersionText = reader.string();
    login.assetVersion = reader.u16();
    login.connection = reader.u8();

    TByteReader block(key.open(reader.raw(KeyBlockSize)));
    check(reader.rest().isEmpty(), "bytes after the login");
    check(block.u8() == 0, "no zero before the key");
    login.xteaKey = block.raw(16);
    check(block.u8() == 0, "no zero after the key");
    login.sessionKey = block.string();
    login.characterName = block.string();
    check(block.u32() == challengeTime && block.u8() == challengeRandom, "challenge not answered");

    xtea.emplace(login.xteaKey);
    deflater = std::make_unique<TDeflater>();
    lastSent = lastReceived = 0;
    line.isLoggedIn = true;
    emit loggedIn(login);
}

void TGameServer::readSecondaryLogin(TClientLine& line, const QByteArray& message)
{
    TByteReader reader(message);
    reader.u8();
    reader.u8();
    TByteReader block(key.open(reader.raw(KeyBlockSize)));
    check(reader.rest().isEmpty(), "bytes after the login");
    check(block.u8() == 0, "no zero before the token");
    const QByteArray token = QCryptographicHash::hash(login.sessionKey, QCryptographicHash::Sha1).toHex().toUpper();
    check(block.string() == token, "wrong token");
    check(!secondConnectionText.isEmpty() && block.string() == secondConnectionText, "second connection not offered");
    line.isLoggedIn = true;
    emit secondConnectionLoggedIn();
}

void TGameServer::readMessage(const TGameserverNetworkPacket& packet)
{
    check(packet.payload.size() % 8 == 0, "not enciphered");
    const QByteArray message = TByteReader(xtea->decipher(packet.payload)).string();
    check(!message.isEmpty(), "empty message");
    if (packet.sequenceNumber == 0) {
        check(message.at(0) == ConnectionPingBack, "message without a number");
        emit connectionPingAnswered();
        return;
    }
    if (packet.sequenceNumber <= lastReceived)
        return;
    // The count of a client that logs in again goes on.
    check(lastReceived == 0 || packet.sequenceNumber == lastReceived + 1, "message lost");
    lastReceived = packet.sequenceNumber;
    if (message.at(0) == Ping)
        send(TByteWriter().u8(PingBack));
    emit messageReceived(message);
    if (message.at(0) == QuitGame) {
        closeConnection(EConnectionType::Protected);
        closeConnection(EConnectionType::Unprotected);
    }
}

void TGameServer::send(const QByteArray& messages, ECompression compression)
{
    if (!xtea)
        return;
    TGameserverNetworkPacket packet;
    packet.payload = compression == ECompression::None ? messages : deflater->deflate(messages, compression);
    packet.payload = xtea->encipher(withLength(packet.payload));
    packet.compression = compression;
    packet.sequenceNumber = ++lastSent;
    for (const auto& line : lines) {
        if (line && line->isLoggedIn)
            line->send(packet);
    }
}

void TGameServer::offerSecondConnection(const QByteArray& text)
{
    secondConnectionText = text;
    send(TByteWriter().u8(ReadyForSecondaryConnection).string(text));
}

void TGameServer::closeConnection(EConnectionType type)
{
    if (const auto& line = lines[size_t(type)])
        line->close();
}

void TGameServer::closeAll()
{
    for (const EConnectionType type : {EConnectionType::Protected, EConnectionType::Unprotected}) {
        servers[size_t(type)].close();
        closeConnection(type);
    }
}

}
