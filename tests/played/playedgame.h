#pragma once

#include "config/installation.h"
#include "game/igamesession.h"
#include "manualclock.h"
#include "minimap/minimapservices.h"
#include "server/bytes.h"
#include "server/gameserver.h"

namespace localworld {
class TWorldServer;
}
namespace velmo::assets {
class TAssetServices;
}
namespace velmo::config {
class TClientOptions;
}

/// A real session whose character has logged in to a game server inside the test program, with the assets of the local
/// world. No world answers him: the test says what the server sends and reads what comes back.
class TPlayedGame {
public:
    static constexpr quint32 PlayerId = 0x10000001;
    static constexpr char Password[] = "lantern oil";

    explicit TPlayedGame(std::shared_ptr<velmo::config::TClientOptions> options = nullptr);
    ~TPlayedGame();

    /// Loaded once for all tests.
    static velmo::assets::TAssetServices& assets();

    /// Puts the character alone on an empty map, at (32000, 32000, 7).
    void enterWorld();
    /// Leaves `server` for a world that lives, with a new session. Returns when the character is in it.
    void playIn(localworld::TWorldServer& world, const QString& characterName);
    /// Returns when the client has handled the messages.
    void serverSends(const QByteArray& messages);
    /// What has reached the server since the last call, without pings and the request to enter the world. Waits for
    /// all that is under way.
    std::vector<QByteArray> takeSent();

    TInstallation installation;
    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<velmo::config::TClientOptions> options;
    velmo::minimap::TMinimapServices minimap{installation.files};
    localworld::TGameServer server;
    std::shared_ptr<velmo::game::IGameSession> session;

private:
    void createSession(const localworld::TGameServer& gate, const QString& characterName);

    std::vector<QByteArray> sent;
    int answeredPings = 0;
    QTimer tick;
};
