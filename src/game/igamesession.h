#pragma once

#include "game/sessionobjects.h"
#include "game/worldtype.h"
#include "network/connectionstatus.h"
#include "network/gameservernetworkpacket.h"

#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::chat {
class TWhiteBlacklist;
}
namespace velmo::creatures {
class TCreature;
}
namespace velmo::minimap {
class TMinimapMarkerStorage;
class TMinimapTileStorage;
}

namespace velmo::game {

class TPremiumTimeStorage;
struct TGameSessionMetaInfo;

/// One running game, live or replayed: all that a feature knows of it. Create it with std::make_shared, then call
/// initialize, and start when everybody who watches the session is connected. What a session doesn't have is an empty
/// pointer.
class IGameSession : public QObject, public std::enable_shared_from_this<IGameSession> {
    Q_OBJECT

public:
    /// Throws std::invalid_argument for the meta information of another kind of session.
    virtual void initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo) = 0;
    virtual void start() = 0;
    virtual void quit() = 0;
    /// To be called every 50 ms.
    virtual void serviceConnections() = 0;
    /// The time is when the frame will be seen, in milliseconds of the client's clock. Replays go by their own.
    virtual void onPrepareNextFrameToRender(qint64 nextFramePredictedTimestamp) = 0;
    /// What can't wait for a timer, such as the player's next step. Called several times in each frame.
    virtual void processPerFrameTasks() {}

    /// These belong to the client, which takes them back with empty pointers when the session ends.
    virtual void setMinimapStorages(const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
                                    const std::shared_ptr<minimap::TMinimapMarkerStorage>& markers) = 0;
    virtual void setWhiteBlacklist(const std::shared_ptr<chat::TWhiteBlacklist>& list) = 0;
    virtual void setPremiumTimeStorage(const std::shared_ptr<TPremiumTimeStorage>& storage) = 0;

    virtual EWorldType getWorldType() const = 0;
    virtual EWorldTournamentType getWorldTournamentType() const = 0;
    virtual bool isLoginRampUpFinished() const = 0;
    virtual bool canChangePvPFrameSetting() const = 0;
    virtual network::TConnectionStatus getConnectionStatus() const { return {}; }
    virtual network::EConnectionsUsed getConnectionsUsed() const { return network::EConnectionsUsed::Unprotected; }
    /// To keep the player from telling the password with which the game was entered.
    virtual bool containsPassword(const QString&) const { return false; }

    virtual std::shared_ptr<shared::IClockService> getClockService() const = 0;
    /// Milliseconds of the session's clock.
    qint64 getCurrentTime() const;
    /// Counts the frames that were prepared.
    virtual quint32 getFrameCounter() const = 0;
    /// Empty until the server has shown the player's own creature.
    virtual std::weak_ptr<creatures::TCreature> getPlayerCreature() const = 0;

#define VELMO_GETTER(module, Name, member) virtual std::shared_ptr<module::T##Name> get##Name() const;
    VELMO_SESSION_OBJECTS(VELMO_GETTER)
#undef VELMO_GETTER

signals:
    void playerCreatureAddedToCreatureStorage(const std::weak_ptr<velmo::creatures::TCreature>& pPlayer);
    /// The character's first hit points, mana and the like have arrived.
    void loginRampUpFinished();
    void connected();
    void disconnected();
    void connectionError(const QString& ErrorDescription);
    void gameLoginSuccessful();
    void worldTypeSet();
    void worldTournamentTypeSet(velmo::game::EWorldTournamentType TournamentType);
    void gameLoginChallengeMessage();
    void gameLoginErrorMessage(const QString& ErrorMessage);
    void gameLoginAdviceMessage(const QString& AdviceMessage);
    void gameLoginWaitMessage(const QString& WaitMessage, qint64 WaitSeconds);
    void pingTimeout();
    void pingTimeoutRecovered();
    /// Whether an end of the connection is no fault from now on, as after a death.
    void expectDisconnect(bool DisconnectWasExpected);
    void showCharacterSelectionDialog();
};

}
