#pragma once

#include "network/gameservernetworkpacket.h"
#include "network/networkqualityprotocolmessagehandler.h"
#include "shared/namespaces.h"

#include <memory>
#include <QObject>

namespace velmo::worldmap {
class TWorldMapViewport;
}

namespace velmo::game {

class TEditTextProtocolMessageHandler;
class TServerModalDialogProtocolMessageHandler;
struct TGameSessionMetaInfo;

/// One running game, live or replayed. Create it with std::make_shared, then call initialize, and start when
/// everybody who watches the session is connected.
class IGameSession : public QObject, public std::enable_shared_from_this<IGameSession> {
    Q_OBJECT

public:
    /// Throws std::invalid_argument for the meta information of another kind of session.
    virtual void initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo) = 0;
    virtual void start() = 0;
    virtual void quit() = 0;

    virtual bool isLoginRampUpFinished() const = 0;
    virtual network::TConnectionStatus getConnectionStatus() const = 0;
    virtual network::EConnectionsUsed getConnectionsUsed() const = 0;

    virtual std::shared_ptr<worldmap::TWorldMapViewport> getWorldMapViewport() const = 0;
    virtual std::shared_ptr<shared::IClockService> getClockService() const = 0;
    /// Milliseconds of the session's clock.
    virtual qint64 getCurrentTime() const = 0;

    virtual std::shared_ptr<TEditTextProtocolMessageHandler> getEditTextProtocolMessageHandler() const = 0;
    virtual std::shared_ptr<TServerModalDialogProtocolMessageHandler>
    getServerModalDialogProtocolMessageHandler() const = 0;

    /// To be called every 50 ms.
    virtual void serviceConnections() = 0;

signals:
    /// The first data of the player has arrived: the game can be shown.
    void loginRampUpFinished();
    void connected();
    void disconnected();
    void connectionError(const QString& ErrorDescription);
    void gameLoginChallengeMessage();
    void gameLoginErrorMessage(const QString& ErrorMessage);
    void gameLoginAdviceMessage(const QString& AdviceMessage);
    void gameLoginWaitMessage(const QString& WaitMessage, qint64 WaitSeconds);
    void pingTimeout();
    void pingTimeoutRecovered();
};

}
