#pragma once

#include "game/premiummessage.h"
#include "network/messagequeuefwd.h"

#include <vector>

namespace velmo::game {

class TPremiumTimeStorage;

/// Keeps the client's premium time up to date during a game, and passes on what the server advertises of premium.
class TPremiumProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    void receiveFrom(const network::TProtocolMessageQueue& queue);
    /// Without one the premium time is not kept.
    void setPremiumTimeStorage(std::shared_ptr<TPremiumTimeStorage> storage)
    {
        premiumTimeStorage = std::move(storage);
    }

    /// Throws std::runtime_error for an unknown feature.
    void handlePremiumTriggerMessage(const protobuf::protocol::GameserverMessagePremiumTrigger& message);
    void handlePlayerDataBasicMessage(const protobuf::protocol::GameserverMessagePlayerDataBasic& message);

signals:
    void newPremiumFeatureList(const std::vector<velmo::game::EPremiumFeature>& PremiumFeatureList);

private:
    std::shared_ptr<TPremiumTimeStorage> premiumTimeStorage;
};

}
