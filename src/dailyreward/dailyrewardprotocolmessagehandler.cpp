#include "dailyreward/dailyrewardprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"

namespace velmo::dailyreward {

using namespace protobuf::protocol;
using THandler = TDailyRewardProtocolMessageHandler;

void THandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &THandler::handleRestingAreaStateMessage);
}

void THandler::handleRestingAreaStateMessage(const GameserverMessageRestingAreaState& message)
{
    emit restingAreaStateChanged(message.is_in_resting_area(), message.is_active(),
                                 QString::fromStdString(message.text()));
}

}
