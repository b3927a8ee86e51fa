#pragma once

#include "input/gameaction.h"
#include "market/marketoffers.h"
#include "network/messagequeuefwd.h"

namespace velmo::market {

class TMarketStorage;

/// Fills the market storage from the server's messages, and sends what the player does at the market.
class TMarketProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TMarketProtocolMessageHandler(std::shared_ptr<TMarketStorage> storage) : storage(std::move(storage)) {}

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    /// The answer comes as offers and details of this object type. Nothing happens for type 0.
    void browseMarket(quint16 objectTypeId);
    void browseOwnOffers();
    void browseOwnHistory();
    void leaveMarket();
    void cancelOffer(const TMarketOfferID& id);
    void acceptOffer(const TMarketOfferID& id, quint32 amount);
    void createOffer(EMarketOfferKind kind, quint16 objectTypeId, quint32 amount, quint32 piecePrice, bool anonymous);

public slots:
    void handleMarketEnterMessage(const velmo::protobuf::protocol::GameserverMessageMarketEnter& message);
    void handleMarketDetailMessage(const velmo::protobuf::protocol::GameserverMessageMarketDetail& message);
    void handleMarketLeaveMessage(const velmo::protobuf::protocol::GameserverMessageMarketLeave& message);
    /// Throws std::runtime_error for an offer that ended in an unknown way; nothing has changed then.
    void handleMarketBrowseMessage(const velmo::protobuf::protocol::GameserverMessageMarketBrowse& message);
    void handleMessageMessage(const velmo::protobuf::protocol::GameserverMessageMessage& message);

signals:
    void sendMarketBrowse(const velmo::protobuf::protocol::GameclientMessageMarketBrowse& MarketBrowseMessage);
    void sendMarketLeave(const velmo::protobuf::protocol::GameclientMessageMarketLeave& message);
    void sendMarketCancel(const velmo::protobuf::protocol::GameclientMessageMarketCancel& message);
    void sendMarketAccept(const velmo::protobuf::protocol::GameclientMessageMarketAccept& message);
    void sendMarketCreate(const velmo::protobuf::protocol::GameclientMessageMarketCreate& message);
    void requestOpenMarketDialog();
    void requestCloseMarketDialog();
    void requestMarketMessageDialog(const QString& Message);

private:
    void browse(quint16 target);

    std::shared_ptr<TMarketStorage> storage;
};

/// Asks for the offers for an object that the player has chosen elsewhere.
class TMarketGameActionHandler : public QObject {
    Q_OBJECT

public:
    explicit TMarketGameActionHandler(std::shared_ptr<TMarketProtocolMessageHandler> handler)
        : handler(std::move(handler))
    {
    }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    std::shared_ptr<TMarketProtocolMessageHandler> handler;
};

}
