#pragma once

#include "authentication/authenticationandencryptioninfo.h"
#include "authentication/gameserverloginrequestdata.h"
#include "network/messagequeuefwd.h"
#include "session/gamesessionbase.h"
#include "shared/countinglog.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::authentication {
class TGameserverLoginProcessController;
class TLoginProtocolMessageHandler;
}

namespace velmo::network {
class TGameserverDualConnection;
class TGameserverNetworkPacketRawDataProcessor;
class TGameserverNetworkPacketSequenceFlowProcessor;
class TNetworkQualityProtocolMessageHandler;
}

namespace velmo::protocol {
class TProtocolClientMessageProcessor;
class TProtocolServerPacketProcessor;
}

namespace velmo::keyboard {
class TActionButtonGameActionHandler;
}
namespace velmo::walking {
class TPlayerMovementGameActionHandler;
class TPlayerMovementIntentHandler;
}

namespace velmo::game {

/// Plays a character on a game server. It owns the road between the sockets and the message queue, in both
/// directions, and looks after the connections.
class TGameserverGameSession : public TGameSessionBase {
    Q_OBJECT

public:
    using TGameSessionBase::TGameSessionBase;
    ~TGameserverGameSession() override;

    /// Also throws std::runtime_error when the server's public key is no key.
    void initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo) override;
    void connectToGameserver();
    void start() override {}
    /// Saves the character's settings. No further message is read or sent; the connections close in their own time.
    void quit() override;

    /// Ways are found on the tiles: without them the player doesn't walk.
    void setMinimapStorages(const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
                            const std::shared_ptr<minimap::TMinimapMarkerStorage>& markers) override;

    network::TConnectionStatus getConnectionStatus() const override;
    network::EConnectionsUsed getConnectionsUsed() const override;
    void serviceConnections() override;

    std::shared_ptr<authentication::TGameserverLoginProcessController> getGameserverLoginProcessController() const
    {
        return loginProcessController;
    }
    std::shared_ptr<authentication::TLoginProtocolMessageHandler> getLoginProtocolMessageHandler() const
    {
        return loginProtocolMessageHandler;
    }
    std::shared_ptr<network::TProtocolMessageQueue> getProtocolMessageQueue() const { return protocolMessageQueue; }
    bool containsPassword(const QString& text) const override
    {
        const QString& password = loginRequestData.credentials.password;
        return !password.isEmpty() && text.contains(password);
    }

protected:
    void createProtocolMessageHandlers() override;
    void connectProtocolMessageHandlers() override;
    void processPerFrameTasks() override;

private:
    void createConnections();
    void createServerMessageProcessors();
    void createClientMessageProcessor(const QString& gameserverPublicKey);
    void connectNetworkPipeline();
    void setUpWalking(const TGameSessionMetaInfo& metaInfo);
    void setUpActionButtons();
    void followPlayerCreature(const std::weak_ptr<creatures::TCreature>& player);

    void receivePacket(network::TGameserverNetworkPacket packet);
    void onPacketLost();
    void sendMessage(const std::shared_ptr<protobuf::protocol::GameclientMessage>& message);
    void onGameReadyForSecondaryConnection();

    std::shared_ptr<authentication::TLoginProtocolMessageHandler> loginProtocolMessageHandler;
    std::shared_ptr<network::TNetworkQualityProtocolMessageHandler> networkQualityProtocolMessageHandler;
    std::shared_ptr<protocol::TProtocolServerPacketProcessor> serverPacketProcessor;
    std::shared_ptr<protocol::TProtocolClientMessageProcessor> clientMessageProcessor;
    std::shared_ptr<network::TGameserverNetworkPacketRawDataProcessor> rawDataProcessor;
    std::shared_ptr<authentication::TAuthenticationAndEncryptionInfo> authenticationAndEncryptionInfo =
        std::make_shared<authentication::TAuthenticationAndEncryptionInfo>();
    std::shared_ptr<authentication::TGameserverLoginProcessController> loginProcessController;
    authentication::TGameserverLoginRequestData loginRequestData;
    std::shared_ptr<network::TGameserverDualConnection> dualConnection;
    std::shared_ptr<network::TGameserverNetworkPacketSequenceFlowProcessor> sequenceFlowProcessor;
    std::shared_ptr<walking::TPlayerMovementIntentHandler> movementIntentHandler;
    std::shared_ptr<walking::TPlayerMovementGameActionHandler> movementGameActionHandler;
    std::shared_ptr<keyboard::TActionButtonGameActionHandler> actionButtonGameActionHandler;
    shared::TCountingLog log;
    /// The two that quit cuts.
    shared::TQtConnectionManager pipelineConnections;
};

}
