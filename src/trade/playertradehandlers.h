#pragma once

#include "container/containertypes.h"
#include "input/targetwish.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::creatures {
class TCreatureStorage;
}

namespace velmo::trade {

class TPlayerTradeStorage;

/// The messages of a running trade with another player, in both directions. It also says when its widget is wanted.
class TPlayerTradeProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TPlayerTradeProtocolMessageHandler(std::shared_ptr<TPlayerTradeStorage> storage,
                                       std::shared_ptr<appearances::TAppearanceInstanceFactory> factory,
                                       std::shared_ptr<shared::IClockService> clock);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void acceptTrade();
    void rejectTrade();
    /// These throw std::runtime_error for a side that is no ETradeSide.
    void lookAtTradeItem(int index, int side);
    void inspectTradeItem(int index, int side);

public slots:
    void handleOwnOfferMessage(const velmo::protobuf::protocol::GameserverMessageOwnOffer& message);
    void handleCounterOfferMessage(const velmo::protobuf::protocol::GameserverMessageCounterOffer& message);
    void handleCloseTradeMessage(const velmo::protobuf::protocol::GameserverMessageCloseTrade& message);

signals:
    void requestOpenPlayerTradeWidget();
    void requestClosePlayerTradeWidget();
    void sendLookTrade(const velmo::protobuf::protocol::GameclientMessageLookTrade& message);
    void sendInspectObject(const velmo::protobuf::protocol::GameclientMessageInspectObject& message);
    void sendAcceptTrade(const velmo::protobuf::protocol::GameclientMessageAcceptTrade& message);
    void sendRejectTrade(const velmo::protobuf::protocol::GameclientMessageRejectTrade& message);

private:
    template <typename TMessage>
    container::TObjects objectsOf(const TMessage& offer) const;

    const std::shared_ptr<TPlayerTradeStorage> storage;
    const std::shared_ptr<appearances::TAppearanceInstanceFactory> factory;
    const std::shared_ptr<shared::IClockService> clock;
};

/// Offers an object for trade to another player, whom the player first picks with the cross-hair.
class TPlayerTradeGameActionHandler : public QObject {
    Q_OBJECT

public:
    explicit TPlayerTradeGameActionHandler(std::shared_ptr<creatures::TCreatureStorage> creatureStorage);

    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void sendTradeObject(const velmo::protobuf::protocol::GameclientMessageTradeObject& message);

private:
    void offer(const std::shared_ptr<input::TGameActionPlayerTradeItem>& trade);
    void choosePartner(const input::payload::TObject& target);

    const std::shared_ptr<creatures::TCreatureStorage> creatureStorage;
    input::TTargetWish<std::shared_ptr<input::TGameActionPlayerTradeItem>> pendingOffer;
};

}
