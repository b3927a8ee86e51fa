#pragma once

#include "input/gameaction.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::tutorial {

/// Shows the pictures with hints that the server asks for.
class TTutorialProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    void receiveFrom(const network::TProtocolMessageQueue& queue);

public slots:
    void handleTutorialHintMessage(const velmo::protobuf::protocol::GameserverMessageTutorialHint& TutorialHintMessage);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
};

}
