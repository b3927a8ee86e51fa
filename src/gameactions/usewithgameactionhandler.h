#pragma once

#include "input/targetwish.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::input {

/// Uses an object on something else: a rope on a hole, a rune on a monster. When the action has no target yet, it
/// has the player choose one first.
class TUseWithGameActionHandler : public QObject {
    Q_OBJECT

public:
    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> pGameAction);
    void sendUseTwoObjects(const velmo::protobuf::protocol::GameclientMessageUseTwoObjects& message);
    void sendUseOnCreature(const velmo::protobuf::protocol::GameclientMessageUseOnCreature& message);

private:
    void useWith(const std::shared_ptr<TGameActionUseWith>& use);
    void useOnCreature(const payload::TObjectAndCreature& use);
    void completePendingUse(const payload::TObject& target);

    TTargetWish<std::shared_ptr<const TGameActionUseWith>> pendingUseWith;
};

}
