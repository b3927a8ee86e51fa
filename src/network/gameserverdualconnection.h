#pragma once

#include "network/gameservernetworkpacketconnection.h"

#include <chrono>
#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace velmo::shared {
class IClockService;
}

namespace velmo::config {
class TClientOptions;
}

namespace velmo::network {

struct TDualConnectionInfo {
    std::vector<std::shared_ptr<TGameserverNetworkPacketConnection>> connections;
};

struct TConnectionUrlRecord {
    bool isProtected = false;
    /// Milliseconds of the session's clock.
    qint64 nextAttempt = 0;
    /// Since the server last took a login there.
    int failures = 0;
    bool connected = false;
};

/// The addresses of one game world.
using TDualConnectionUrlInfo = std::map<QUrl, TConnectionUrlRecord>;

/// The connections of a session to its game world: one, or two side by side to different addresses, so that the game
/// goes on when one of them fails. Its owner calls processDisconnectEvents and requestNextConnection regularly; nothing
/// is connected again without them. An address that failed rests for 1, 2, 4, 8, then 16 seconds. Until the world has
/// answered the login, the end of a connection only means that the next address is tried, unless all have failed. One
/// that asks for no login within 3 seconds gets the other beside it if that hasn't failed; the first that asks stays.
/// The game is carried by the connections that have logged in, and ends with the last of them.
class TGameserverDualConnection : public QObject {
    Q_OBJECT

public:
    TGameserverDualConnection(std::shared_ptr<TDualConnectionInfo> info, std::shared_ptr<shared::IClockService> clock,
                              std::shared_ptr<config::TClientOptions> clientOptions);

    /// Starts with the protected address. The text opens every connection.
    void setConnectionUrls(std::shared_ptr<TDualConnectionUrlInfo> urls, const QString& firstLine);

    /// The second connection also needs the player's consent in the options.
    void allowSecondaryConnection();
    void requestNextConnection();

    /// Takes the packets that have arrived without waiting for the sockets to tell.
    void processBufferedData();
    void processDisconnectEvents();

    /// Ends all connections as if they had been lost for this reason.
    void giveUp(const QString& reason);
    void giveUp(EConnectionType type, const QString& reason);
    void quit();
    bool isQuitting() const { return quitting; }

    /// Also those that haven't logged in.
    EConnectionsUsed getConnectionsUsed() const;
    /// The other connection carries the game.
    bool canSpare(EConnectionType type) const;

    /// Chooses the connection of a login and numbers what takes every connection.
    void routePacket(TGameserverNetworkPacket& packet);
    void sendPacket(const TGameserverNetworkPacket& packet);

signals:
    void connected(const QUrl& url);
    void secondaryConnected(const QUrl& url);
    void disconnected();
    void connectionsUsedChanged(velmo::network::EConnectionsUsed connectionsUsed);
    /// Those that have sent their login: only they get the numbered packets.
    void connectionsLoggedInChanged(velmo::network::EConnectionsUsed connectionsLoggedIn);
    /// The game was lost, or no address has led to one.
    void error(const QString& errorDescription);
    void packetReceived(const velmo::network::TGameserverNetworkPacket& packet);

private:
    struct TLink {
        std::shared_ptr<TGameserverNetworkPacketConnection> connection;
        /// Empty while the connection is free for another attempt.
        QUrl url;
        /// Why it has ended; waits for processDisconnectEvents.
        std::optional<QString> endReason;
        /// When the attempt began, in milliseconds of the session's clock.
        qint64 startTime = 0;
        /// Its place among the packets of both; 0 before the first. The last to speak is who asks for a login.
        quint64 latestPacket = 0;
        /// When it last received something of the game; 0 before. Only that shows that its login has been answered.
        qint64 lastNews = 0;
    };

    /// Keeps only one connection when the player takes his consent back: the older of those that work.
    void onOptionChanged(int option);
    void onConnected(TLink& link);
    void onPacketReceived(TLink& link, TGameserverNetworkPacket packet);
    void processDisconnect(TLink& link);
    /// Frees the link for another attempt. The result tells whether it was connected.
    bool release(TLink& link);
    void endGame(const QString& reason);
    static void giveUp(TLink& link, const QString& reason);
    /// Its address is not to blame, and the next to be tried.
    void withdraw(TLink& link);
    void announceConnections();
    bool wantsConnection() const;
    bool isOlderThan(const TLink& link, std::chrono::milliseconds age) const;
    EConnectionsUsed getConnectionsLoggedIn() const;
    /// The address that has been due for longest, or none.
    QUrl nextDueUrl() const;
    ERouting routingOf(const TLink& link) const;
    bool hasLoggedIn(const TLink& link) const;

    std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::vector<TLink> links;
    std::shared_ptr<TDualConnectionUrlInfo> urls;
    QString firstLine;
    TPacketSequenceNumber lastSequenceNumber = 0;
    quint64 receivedPackets = 0;
    bool isLoginAnswered = false;
    bool secondaryAllowed = false;
    bool quitting = false;
};

}
