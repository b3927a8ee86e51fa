#pragma once

#include "project/projectfolders.h"
#include "server/clientlink.h"

#include <array>
#include <list>
#include <QTcpServer>

namespace localworld {

/// The door of a game world on this computer: it listens on two ports, as real worlds do on two addresses, checks
/// logins and keeps up one or two connections for each client. What happens in the world is up to its owner. A script
/// or a test with one client speaks through the server itself; TWorldServer speaks to each client's link.
class TGameServer : public QObject {
    Q_OBJECT

public:
    using EConnectionType = velmo::network::EConnectionType;
    using ECompression = velmo::network::ECompression;

    static constexpr quint16 ProtectedPort = 24810;
    static constexpr quint16 UnprotectedPort = 24811;

    explicit TGameServer(const QString& keyFile = velmo::project::sourcePath("localworld/gameserver-key.pem"));
    ~TGameServer() override;

    /// Port 0 lets the system choose. Only this computer can connect.
    bool listen(EConnectionType type, quint16 port = 0);
    quint16 port(EConnectionType type) const { return servers[size_t(type)].serverPort(); }
    TLineFaults& faults(EConnectionType type) { return lineFaults[size_t(type)]; }

    /// To the client that logged in last: one packet with any number of messages.
    void send(const QByteArray& messages, ECompression compression = ECompression::None);
    /// Lets that client open a second connection, which must show this text.
    void offerSecondConnection(const QByteArray& text);

    void closeConnection(EConnectionType type);
    /// Also refuses new ones.
    void closeAll();

    /// False for an owner that decides by itself whether a client may go.
    bool closesOnQuit = true;

signals:
    void linked(const std::shared_ptr<localworld::TClientLink>& link);
    void loggedIn(const localworld::TLogin& login);
    void secondConnectionLoggedIn();
    /// These two as TClientLink emits them, of every client.
    void messageReceived(const QByteArray& message);
    void connectionPingAnswered();
    /// A client has broken the protocol; its connection is closed.
    void protocolError(const QString& description);

private:
    struct TConnection {
        EConnectionType type{};
        std::unique_ptr<TClientLine> line;
        QByteArray worldName;
        quint32 challengeTime = 0;
        quint8 challengeRandom = 0;
        /// Empty until it has logged in.
        std::shared_ptr<TClientLink> link;
    };

    void accept(EConnectionType type);
    void challenge(TConnection& connection, const QByteArray& worldName);
    void onPacket(TConnection& connection, const velmo::network::TGameserverNetworkPacket& packet);
    void onClosed(TConnection& connection);
    TLogin readLogin(const TConnection& connection, const QByteArray& message) const;
    void link(TConnection& connection, const TLogin& login);
    void readSecondaryLogin(TConnection& connection, const QByteArray& message);

    const TServerKey key;
    std::array<QTcpServer, 2> servers;
    std::array<TLineFaults, 2> lineFaults;
    std::list<TConnection> connections;
    std::shared_ptr<TClientLink> latestLink;
};

}
