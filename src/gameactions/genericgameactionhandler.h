#pragma once

#include "analysers/analyserstorages.h"
#include "input/gameaction.h"
#include "input/gameactionpayloads.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::container {
class TContainerStorage;
}

namespace velmo::input {

/// Carries out actions such as using objects, leaving the game and switching names and bars on and off. It also unwraps
/// smart clicks.
class TGenericGameActionHandler : public QObject {
    Q_OBJECT

public:
    TGenericGameActionHandler(std::shared_ptr<const container::TContainerStorage> containers,
                              std::shared_ptr<config::TClientOptions> options,
                              cyclopedia::TAnalyserStorages analysers = {});

    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);
    void showCharacterSelectionDialog();

    void sendUseObject(const velmo::protobuf::protocol::GameclientMessageUseObject& message);
    void sendLook(const velmo::protobuf::protocol::GameclientMessageLook& message);
    void sendToggleWrapState(const velmo::protobuf::protocol::GameclientMessageToggleWrapState& message);
    void sendTurnObject(const velmo::protobuf::protocol::GameclientMessageTurnObject& message);
    void sendBrowseField(const velmo::protobuf::protocol::GameclientMessageBrowseField& message);
    void sendTeleport(const velmo::protobuf::protocol::GameclientMessageTeleport& message);
    void sendQuitGame(const velmo::protobuf::protocol::GameclientMessageQuitGame& message);
    void sendThankYou(const velmo::protobuf::protocol::GameclientMessageThankYou& message);
    void sendRequestResourceBalance(const velmo::protobuf::protocol::GameclientMessageRequestResourceBalance& message);

private:
    void look(const payload::TObject& object);
    void toggleWrapped(const payload::TObject& object);
    void rotate(const payload::TObject& object);
    void useObject(const payload::TObject& object, int actionType);
    void browseField(const payload::TLocation& place);
    void moveUp(const payload::TObject& moved);
    void teleport(const payload::TCoordinate& target);
    void thank(const payload::TStatement& statement);
    void requestResourceBalance(const payload::TResource& resource);
    void togglePlaytimeIndicator();
    void toggleCreatureHuds();

    const std::shared_ptr<const container::TContainerStorage> containers;
    const std::shared_ptr<config::TClientOptions> options;
    const cyclopedia::TAnalyserStorages analysers;
};

}
