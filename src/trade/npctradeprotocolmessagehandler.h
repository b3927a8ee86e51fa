#pragma once

#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
class TObjectAppearanceInstance;
}

namespace velmo::trade {

class TNPCTradeStorage;

/// The messages of a trade with a person of the world, in both directions. It also says when its widget is wanted.
class TNPCTradeProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TNPCTradeProtocolMessageHandler(std::shared_ptr<TNPCTradeStorage> storage,
                                    std::shared_ptr<appearances::TAppearanceInstanceFactory> factory,
                                    std::shared_ptr<shared::IClockService> clock);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void closeTrade();
    void lookAtGood(const appearances::TObjectAppearanceInstance& good);
    void inspectGood(const appearances::TObjectAppearanceInstance& good);
    void buyGood(const appearances::TObjectAppearanceInstance& good, quint8 amount, bool ignoreCapacity,
                 bool withBackpacks);
    void sellGood(const appearances::TObjectAppearanceInstance& good, quint8 amount, bool keepEquipped);

public slots:
    void handleNPCOfferMessage(const velmo::protobuf::protocol::GameserverMessageNPCOffer& message);
    void handlePlayerGoodsMessage(const velmo::protobuf::protocol::GameserverMessagePlayerGoods& message);
    void handleResourceBalanceMessage(const velmo::protobuf::protocol::GameserverMessageResourceBalance& message);
    void handleCloseNPCTradeMessage(const velmo::protobuf::protocol::GameserverMessageCloseNPCTrade& message);
    void handleDeadMessage(const velmo::protobuf::protocol::GameserverMessageDead& message);

signals:
    void requestOpenNPCTradeWidget();
    void requestCloseNPCTradeWidget();
    void sendCloseNPCTrade(const velmo::protobuf::protocol::GameclientMessageCloseNPCTrade& message);
    void sendLookNPCTrade(const velmo::protobuf::protocol::GameclientMessageLookNPCTrade& message);
    void sendInspectObject(const velmo::protobuf::protocol::GameclientMessageInspectObject& message);
    void sendBuyObject(const velmo::protobuf::protocol::GameclientMessageBuyObject& message);
    void sendSellObject(const velmo::protobuf::protocol::GameclientMessageSellObject& message);

private:
    const std::shared_ptr<TNPCTradeStorage> storage;
    const std::shared_ptr<appearances::TAppearanceInstanceFactory> factory;
    const std::shared_ptr<shared::IClockService> clock;
};

}
