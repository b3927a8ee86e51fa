#pragma once

#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>
#include <vector>

namespace velmo::trade {

class TCharacterTradeStorage;

/// An auction as the player has filled it in.
struct TCharacterTradeConfigurationRequestInfo {
    quint32 minimumBid = 0;
    /// In seconds since 1970.
    quint32 auctionEnd = 0;
    std::vector<quint16> itemTypeIds;
    std::vector<quint16> storeItemTypeIds;
    std::vector<quint16> textualHighlightIds;
};

/// The messages of putting the character up for auction. Each request but the confirmation empties the records that its
/// answer will fill.
class TCharacterTradeProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TCharacterTradeProtocolMessageHandler(std::shared_ptr<TCharacterTradeStorage> storage);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    /// Asks for the base info.
    void requestCharacterTradeConfiguration();
    void requestHighlights();
    void requestCheck(const TCharacterTradeConfigurationRequestInfo& configuration);
    /// Starts the auction.
    void confirm(const TCharacterTradeConfigurationRequestInfo& configuration);

public slots:
    /// Throws for a value that it doesn't know, and leaves the storage as it is.
    void handleCharacterTradeConfigurationMessage(
        const velmo::protobuf::protocol::GameserverMessageCharacterTradeConfiguration& message);

signals:
    void sendCharacterTradeConfigurationAction(
        const velmo::protobuf::protocol::GameclientMessageCharacterTradeConfigurationAction& message);

private:
    const std::shared_ptr<TCharacterTradeStorage> storage;
};

}
