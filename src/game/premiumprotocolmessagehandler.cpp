#include "game/premiumprotocolmessagehandler.h"

#include "game/premiumtimestorage.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"

namespace velmo::game {

void TPremiumProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TPremiumProtocolMessageHandler;
    receive(queue, this, &T::handlePremiumTriggerMessage, &T::handlePlayerDataBasicMessage);
}

void TPremiumProtocolMessageHandler::handlePremiumTriggerMessage(
    const protobuf::protocol::GameserverMessagePremiumTrigger& message)
{
    std::vector<EPremiumFeature> features;
    for (const int trigger : message.triggers()) {
        if (trigger < 0 || trigger >= PremiumFeatureCount)
            throw std::runtime_error(
                QStringLiteral("EPremiumFeature %1 couldn't be converted").arg(trigger).toStdString());
        features.push_back(EPremiumFeature(trigger));
    }
    emit newPremiumFeatureList(features);
}

void TPremiumProtocolMessageHandler::handlePlayerDataBasicMessage(
    const protobuf::protocol::GameserverMessagePlayerDataBasic& message)
{
    if (premiumTimeStorage)
        premiumTimeStorage->setPremiumTime(message.is_premium(), message.premium_until());
}

}
