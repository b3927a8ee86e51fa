#pragma once

#include "network/gameservernetworkpacketconnection.h"
#include "shared/namespaces.h"

#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace shared {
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

/// The connections of a session to its game world: one, or two side by side to different addresses, so that the
/// game goes on when one of them fails. Its owner calls processDisconnectEvents and requestNextConnection
/// regularly; nothing is connected again without them. An address that failed rests for 1, 2, 4, 8, then 16
/// seconds. While the first login has no answer for 3 seconds, the other address is tried beside it; the one that
/// speaks first stays.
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
    void quit();
    bool isQuitting() const { return quitting; }

    EConnectionsUsed getConnectionsUsed() const;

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
    /// Only when no connection is left and no address untried: a game that goes on has no error.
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
    };

    void onConnected(TLink& link);
    void onPacketReceived(const TLink& link, TGameserverNetworkPacket packet);
    void processDisconnect(TLink& link);
    static void giveUp(TLink& link, const QString& reason);
    void announceConnections();
    bool wantsConnection() const;
    /// Whether the attempt has gone for so many milliseconds without an answer to the first login.
    bool isUnanswered(const TLink& link, qint64 milliseconds) const;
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
    bool isLoginAnswered = false;
    bool secondaryAllowed = false;
    bool quitting = false;
};

}
