#include "network/gameservernetworkpacketsequenceflowprocessor.h"

#include "velmoprotobuf/protocol/serverconnection.pb.h"

namespace velmo::network {

using namespace protobuf::protocol;

void TGameserverNetworkPacketSequenceFlowProcessor::handlePacket(const TGameserverNetworkPacket& packet)
{
    if (isBroken)
        return;
    if (packet.sequenceNumber == 0) {
        emit packetForwarded(packet);
        return;
    }

    if (lastForwarded == Nothing)
        lastForwarded = TPosition(packet.sequenceNumber) - 1;
    const TPosition position = positionOf(packet.sequenceNumber);
    received[size_t(packet.connectionType)] = position;
    if (pingsWithOneCopy.erase(position) > 0)
        emit sendConnectionPing(packet.connectionType);
    if (position > lastForwarded)
        held.emplace(position, packet);
    forwardHeldPackets();
}

void TGameserverNetworkPacketSequenceFlowProcessor::forwardHeldPackets()
{
    while (!held.empty() && held.begin()->first == lastForwarded + 1) {
        const auto next = held.extract(held.begin());
        lastForwarded = next.key();
        emit packetForwarded(next.mapped());
    }
    if (!held.empty() && std::min(received[0], received[1]) > lastForwarded)
        giveUp();
}

void TGameserverNetworkPacketSequenceFlowProcessor::giveUp()
{
    isBroken = true;
    held.clear();
    emit packetLost();
}

TGameserverNetworkPacketSequenceFlowProcessor::TPosition
TGameserverNetworkPacketSequenceFlowProcessor::positionOf(TPacketSequenceNumber sequenceNumber) const
{
    constexpr TPosition Count = MaximumSequenceNumber;
    TPosition distance = (TPosition(sequenceNumber) - lastForwarded) % Count;
    if (distance > Count / 2)
        distance -= Count;
    else if (distance < -Count / 2)
        distance += Count;
    return lastForwarded + distance;
}

void TGameserverNetworkPacketSequenceFlowProcessor::handleAnyMessage(const std::shared_ptr<GameserverMessage>& message)
{
    const GameserverMessageMetaData& metaData = message->meta_data();
    const bool isTwofold =
        metaData.sequence_number() != 0 && lastForwarded != Nothing && std::max(received[0], received[1]) != Everything;
    if (!isTwofold || !message->HasExtension(GameserverMessagePing::extension))
        return;

    const TPosition position = positionOf(metaData.sequence_number());
    const auto other = metaData.source() == int(EConnectionType::Protected) ? EConnectionType::Unprotected
                                                                            : EConnectionType::Protected;
    if (received[size_t(other)] >= position)
        emit sendConnectionPing(other);
    else
        pingsWithOneCopy.insert(position);
}

void TGameserverNetworkPacketSequenceFlowProcessor::onConnectionsUsedChanged(EConnectionsUsed connectionsUsed)
{
    const auto update = [&](EConnectionType type, EConnectionsUsed flag) {
        TPosition& last = received[size_t(type)];
        if (!(int(connectionsUsed) & int(flag)))
            last = Everything;
        else if (last == Everything)
            last = Nothing;
    };
    update(EConnectionType::Protected, EConnectionsUsed::Protected);
    update(EConnectionType::Unprotected, EConnectionsUsed::Unprotected);
    if (connectionsUsed != EConnectionsUsed::Both)
        pingsWithOneCopy.clear();

    forwardHeldPackets();
    if (connectionsUsed == EConnectionsUsed::None) {
        lastForwarded = Nothing;
        isBroken = false;
    }
}

}
