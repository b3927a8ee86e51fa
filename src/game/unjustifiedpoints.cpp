#include "game/unjustifiedpoints.h"

#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"

namespace velmo::game {

using namespace protobuf::protocol;

static TUnjustifiedKills readKills(const UnjustifiedPointsInfo& info)
{
    return {quint8(info.progress()), quint8(info.kills_to_next_skull())};
}

void TUnjustifiedPointsStorage::setUnjustifiedPoints(const TUnjustifiedPoints& newPoints)
{
    points = newPoints;
    emit unjustifiedPointsDataChanged();
}

void TUnjustifiedPointsStorage::setOpenPvpSituationCount(quint8 count)
{
    openPvpSituationCount = count;
    emit unjustifiedPointsDataChanged();
}

void TUnjustifiedPointsProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TUnjustifiedPointsProtocolMessageHandler::handleUnjustifiedPoints,
            &TUnjustifiedPointsProtocolMessageHandler::handlePvpSituations);
}

void TUnjustifiedPointsProtocolMessageHandler::handleUnjustifiedPoints(
    const GameserverMessageUnjustifiedPoints& message)
{
    storage->setUnjustifiedPoints({readKills(message.day()), readKills(message.week()), readKills(message.month()),
                                   quint8(message.skull_duration())});
}

void TUnjustifiedPointsProtocolMessageHandler::handlePvpSituations(const GameserverMessagePvpSituations& message)
{
    storage->setOpenPvpSituationCount(quint8(message.open_pvp_situation_count()));
}

}
