#pragma once

#include "project/projectfolders.h"
#include "server/ciphers.h"
#include "server/clientline.h"

#include <array>
#include <optional>
#include <QTcpServer>
#include <vector>

namespace localworld {

/// What a client has told in its login.
struct TLogin {
    QByteArray worldName;
    quint16 clientType = 0;
    quint16 protocolVersion = 0;
    quint32 clientVersion = 0;
    QByteArray clientVersionText;
    quint16 assetVersion = 0;
    quint8 connection = 0;
    QByteArray xteaKey;
    QByteArray sessionKey;
    QByteArray characterName;
};

/// A game world on this computer for one player at a time: it listens on two ports, as real worlds do on two
/// addresses, checks the login, keeps up one or two connections and speaks the protocol. What happens in the
/// world is up to its owner, who sends messages and hears those of the client.
class TGameServer : public QObject {
    Q_OBJECT

public:
    using EConnectionType = velmo::network::EConnectionType;
    using ECompression = velmo::network::ECompression;

    explicit TGameServer(const QString& keyFile = velmo::project::sourcePath("localworld/gameserver-key.pem"));
    ~TGameServer() override;

    /// Port 0 lets the system choose. Only this computer can connect.
    bool listen(EConnectionType type, quint16 port = 0);
    quint16 port(EConnectionType type) const { return servers[size_t(type)].serverPort(); }
    TLineFaults& faults(EConnectionType type) { return lineFaults[size_t(type)]; }

    /// One packet with any number of messages, to every connection that is logged in.
    void send(const QByteArray& messages, ECompression compression = ECompression::None);
    /// Lets the client open a second connection, which must show this text.
    void offerSecondConnection(const QByteArray& text);

    void closeConnection(EConnectionType type);
    /// Also refuses new ones.
    void closeAll();

signals:
    void loggedIn(const localworld::TLogin& login);
    void secondConnectionLoggedIn();
    /// Type byte and fields. What the client sends on both connections comes once.
    void messageReceived(const QByteArray& message);
    /// Came in on one connection only, for that connection.
    void connectionPingAnswered();
    /// The client has broken the protocol; its connection is closed.
    void protocolError(const QString& description);

private:
    struct TDeflater;

    void accept(EConnectionType type);
    void onWorldNamed(TClientLine& line, const QByteArray& name);
    void onPacket(TClientLine& line, const velmo::network::TGameserverNetworkPacket& packet);
    void readLogin(TClientLine& line, const QByteArray& message);
    void readSecondaryLogin(TClientLine& line, const QByteArray& message);
    void readMessage(const velmo::network::TGameserverNetworkPacket& packet);

    const TServerKey key;
    std::array<QTcpServer, 2> servers;
    std::array<TLineFaults, 2> lineFaults;
    std::array<std::unique_ptr<TClientLine>, 2> lines;

    quint32 challengeTime = 0;
    quint8 challengeRandom = 0;
    TLogin login;
    QByteArray secondConnectionText;
    std::optional<TXtea> xtea;
    std::unique_ptr<TDeflater> deflater;
    quint32 lastSent = 0;
    quint32 lastReceived = 0;
};

}
