#pragma once

#include "game/selectoutfitdialogdata.h"
#include "network/messagequeuefwd.h"
#include "worldmap/directions.h"

#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::creatures {
class TCreatureStorage;
}
namespace velmo::input {
class IGameAction;
}
namespace velmo::walking {
class TPlayerMovementIntentHandler;
}

namespace velmo::game {

class TCooldownStorage;
class TPlayerData;

/// Takes the values, cooldowns and tactics of the player's own character from the server, and sends its steps. An
/// unknown vocation, blessing or tactic makes a handler throw.
class TPlayerProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    /// inspectPlayerAllowAll is told to the server whenever the world is entered.
    TPlayerProtocolMessageHandler(std::shared_ptr<TPlayerData> playerData,
                                  std::shared_ptr<creatures::TCreatureStorage> creatures,
                                  std::shared_ptr<TCooldownStorage> cooldowns,
                                  std::shared_ptr<shared::IClockService> clock, bool inspectPlayerAllowAll);

    /// Also hands the steps to the queue.
    void receiveFrom(const network::TProtocolMessageQueue& queue);
    /// What would be wrong to act on in a replay.
    void receiveLiveFrom(const network::TProtocolMessageQueue& queue);
    /// From now on the steps of the given handler are sent, and it decides what becomes of a walk that the server
    /// stops.
    void setMovementIntentHandler(std::shared_ptr<walking::TPlayerMovementIntentHandler> handler);

    // Its values
    void handlePlayerDataBasicMessage(const protobuf::protocol::GameserverMessagePlayerDataBasic& message);
    void handlePlayerDataCurrentMessage(const protobuf::protocol::GameserverMessagePlayerDataCurrent& message);
    void handlePlayerSkillsMessage(const protobuf::protocol::GameserverMessagePlayerSkills& message);
    void handlePlayerStateMessage(const protobuf::protocol::GameserverMessagePlayerState& message);
    void handleCreatureSpeedMessage(const protobuf::protocol::GameserverMessageCreatureSpeed& message);
    void handleSetTacticsMessage(const protobuf::protocol::GameserverMessageSetTactics& message);
    void handleBlessingsMessage(const protobuf::protocol::GameserverMessageBlessings& message);
    void handleLoginSuccessMessage(const protobuf::protocol::GameserverMessageLoginSuccess& message);
    void handleResourceBalanceMessage(const protobuf::protocol::GameserverMessageResourceBalance& message);
    void handlePlayerDataTournamentMessage(const protobuf::protocol::GameserverMessagePlayerDataTournament& message);
    void handleTournamentInformationMessage(const protobuf::protocol::GameserverMessageTournamentInformation& message);

    // Cooldowns
    void handleSpellDelayMessage(const protobuf::protocol::GameserverMessageSpellDelay& message);
    void handleSpellGroupDelayMessage(const protobuf::protocol::GameserverMessageSpellGroupDelay& message);
    void handleMultiUseDelayMessage(const protobuf::protocol::GameserverMessageMultiUseDelay& message);

    // What the server wants of the client
    void handleWorldEnteredMessage(const protobuf::protocol::GameserverMessageWorldEntered& message);
    void handleOutfitMessage(const protobuf::protocol::GameserverMessageOutfit& message);
    void handleSwitchPresetMessage(const protobuf::protocol::GameserverMessageSwitchPreset& message);
    void handleHirelingNameChangeMessage(const protobuf::protocol::GameserverMessageHirelingNameChange& message);

    // Walking
    void handleSnapBackMessage(const protobuf::protocol::GameserverMessageSnapBack& message);
    void handleStopMessage(const protobuf::protocol::GameserverMessageStop& message);
    /// Throws std::invalid_argument for a direction that is no step.
    void goPath(const std::vector<worldmap::ECreatureMoveDirection>& path);
    /// Ends all that the character does.
    void cancel();

signals:
    void worldEntered();
    void showSelectOutfitDialog(const std::shared_ptr<velmo::game::TSelectOutfitDialogData>& pDialogData);
    void showHirelingNameChangeConfiguration(quint32 HirelingCreatureID, quint32 HirelingData);
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);

    void sendGoNorth(const velmo::protobuf::protocol::GameclientMessageGoNorth& message);
    void sendGoNorthEast(const velmo::protobuf::protocol::GameclientMessageGoNorthEast& message);
    void sendGoEast(const velmo::protobuf::protocol::GameclientMessageGoEast& message);
    void sendGoSouthEast(const velmo::protobuf::protocol::GameclientMessageGoSouthEast& message);
    void sendGoSouth(const velmo::protobuf::protocol::GameclientMessageGoSouth& message);
    void sendGoSouthWest(const velmo::protobuf::protocol::GameclientMessageGoSouthWest& message);
    void sendGoWest(const velmo::protobuf::protocol::GameclientMessageGoWest& message);
    void sendGoNorthWest(const velmo::protobuf::protocol::GameclientMessageGoNorthWest& message);
    void sendRotateNorth(const velmo::protobuf::protocol::GameclientMessageRotateNorth& message);
    void sendRotateEast(const velmo::protobuf::protocol::GameclientMessageRotateEast& message);
    void sendRotateSouth(const velmo::protobuf::protocol::GameclientMessageRotateSouth& message);
    void sendRotateWest(const velmo::protobuf::protocol::GameclientMessageRotateWest& message);
    void sendStop(const velmo::protobuf::protocol::GameclientMessageStop& message);
    void sendCancel(const velmo::protobuf::protocol::GameclientMessageCancel& message);
    void sendGoPath(const velmo::protobuf::protocol::GameclientMessageGoPath& message);

private:
    /// Answers the intent handler's signal with a message that has no content.
    template <typename Message>
    void relay(void (walking::TPlayerMovementIntentHandler::*wish)(),
               void (TPlayerProtocolMessageHandler::*signal)(const Message&));

    const std::shared_ptr<TPlayerData> playerData;
    const std::shared_ptr<creatures::TCreatureStorage> creatures;
    const std::shared_ptr<TCooldownStorage> cooldowns;
    const std::shared_ptr<shared::IClockService> clock;
    const bool inspectPlayerAllowAll;
    /// Empty in a replay.
    std::shared_ptr<walking::TPlayerMovementIntentHandler> movementIntentHandler;
};

}
