#pragma once

#include "server/gameserver.h"
#include "world/subjects/characters.h"
#include "world/world.h"

namespace localworld {

/// The living world on the network, for any number of clients. Tests run it inside their own program, on free ports,
/// and reach into `world` whenever they like: what they change there is sent a moment later.
class TWorldServer : public QObject {
public:
    using EConnectionType = TGameServer::EConnectionType;

    static constexpr quint16 ProtectedPort = TGameServer::ProtectedPort;
    static constexpr quint16 UnprotectedPort = TGameServer::UnprotectedPort;
    static constexpr const char* WorldName = "Emberlake";

    explicit TWorldServer(unsigned seed = 1, std::shared_ptr<TAccounts> accounts = std::make_shared<TAccounts>());

    TWorld world;
    /// Tells of logins and of every message, and sends whatever a script or a test writes by hand.
    TGameServer gate;

    /// Port 0 lets the system choose.
    bool listen(EConnectionType type, quint16 port = 0) { return gate.listen(type, port); }
    quint16 port(EConnectionType type) const { return gate.port(type); }

    /// Whether a session may play a character; without it everybody may. Who isn't known yet is made.
    std::function<bool(const QString& sessionKey, const QString& characterName)> admits;

    /// Keeps all that the character's client gets and sends, from its next login on.
    std::shared_ptr<const TSessionRecording> record(TPlayer& player, const QString& worldName = WorldName);

    /// Everything leaves so much later.
    void delayAnswers(int milliseconds);
    /// Nothing leaves until releaseAnswers.
    void holdAnswers() { setHeld(true); }
    void releaseAnswers() { setHeld(false); }
    /// The world is full: so many logins are told to wait a second and try again.
    int waitingQueue = 0;
    /// Closes all connections and refuses new ones, until comeBack.
    void goDown();
    /// On the same ports.
    bool comeBack();

private:
    void setHeld(bool isHeld);
    void admit(const std::shared_ptr<TClientLink>& link);
    void attach(TPlayer& player, const std::shared_ptr<TClientLink>& link);
    void keepTime();
    void flush();

    std::map<TPlayer*, std::shared_ptr<TClientLink>> links;
    std::array<quint16, 2> lastPorts{};
    QElapsedTimer clock;
    /// The clock's reading when time was last kept.
    qint64 keptTime = 0;
    QTimer timer;
};

}
