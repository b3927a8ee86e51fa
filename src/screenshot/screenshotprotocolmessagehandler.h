#pragma once

#include "input/gameaction.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::screenshot {

/// Asks for a screenshot when the server tells of an event that is worth one.
class TScreenshotProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    void receiveFrom(const network::TProtocolMessageQueue& queue);

    /// Throws std::runtime_error for an unknown event.
    void handleScreenshotEventMessage(const protobuf::protocol::GameserverMessageScreenshotEvent& message);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
};

}
