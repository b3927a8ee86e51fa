#pragma once

#include "game/death.h"
#include "game/inspectobjectdata.h"
#include "game/worldtype.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::creatures {
class TCreatureMovementSpeedCalculator;
}

namespace velmo::game {

/// The messages about the game as a whole: the world's settings at the login, entering the world, the character's
/// death, and inspections.
class TGameProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TGameProtocolMessageHandler(std::shared_ptr<creatures::TCreatureMovementSpeedCalculator> speedCalculator,
                                std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory,
                                std::shared_ptr<shared::IClockService> clock);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    /// What would be wrong to act on in a replay.
    void receiveLiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    /// Throws for an unknown type of world or tournament.
    void handleLoginSuccessMessage(const protobuf::protocol::GameserverMessageLoginSuccess& message);
    void handleSessionDumpStartMessage(const protobuf::protocol::GameserverMessageSessionDumpStart& message);
    /// Enters the world at once, except after a death: then the player decides.
    void handlePendingStateEnteredMessage(const protobuf::protocol::GameserverMessagePendingStateEntered& message);
    void handleDeadMessage(const protobuf::protocol::GameserverMessageDead& message);
    void handleInspectionListMessage(const protobuf::protocol::GameserverMessageInspectionList& message);

public slots:
    void emitSendEnterWorldMessage();

signals:
    void sendEnterWorldMessage(const velmo::protobuf::protocol::GameclientMessageEnterWorld& EnterWorldMessage);
    /// Emitted by the dialog that asks.
    void sendInspectObject(const velmo::protobuf::protocol::GameclientMessageInspectObject& InspectObjectMessage);

    /// After the four signals with the world's settings.
    void loginSuccess();
    void settingHintsFromServer(bool CanChangePvPFrameSetting);
    void canReportBugsSettingReceived(bool CanReportBugs);
    void worldTypeReceived(velmo::game::EWorldType WorldType);
    void worldTournamentTypeRecieved(velmo::game::EWorldTournamentType TournamentType);

    void requestOpenDeathDialog(velmo::game::EDeathType DeathType, velmo::game::TFairFightFactor FairFightFactor,
                                bool ApplicableForSubsequentBlessing);
    void expectDisconnect(bool DisconnectWasExpected);

    void inspectObjectDataReceived(const std::vector<velmo::game::TInspectObjectData>& InspectObjectList,
                                   velmo::game::EInspectionListWindow ClientWindow);
    void requestOpenInspectPlayerDialog(const std::vector<velmo::game::TInspectObjectData>& InspectObjectList);

private:
    const std::shared_ptr<creatures::TCreatureMovementSpeedCalculator> speedCalculator;
    const std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory;
    const std::shared_ptr<shared::IClockService> clock;
    bool enterWorldOnPendingState = true;
};

}
