#include "network/gameservernetworkpacketsequenceflowprocessor.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

#include <gmock/gmock.h>

using namespace velmo::network;
using namespace velmo::protobuf::protocol;
using testing::ElementsAre;

namespace {

constexpr auto A = EConnectionType::Protected;
constexpr auto B = EConnectionType::Unprotected;

class SequenceFlow : public testing::Test {
protected:
    SequenceFlow()
    {
        QObject::connect(
            &flow, &TGameserverNetworkPacketSequenceFlowProcessor::packetForwarded,
            [this](const TGameserverNetworkPacket& packet) { forwarded.push_back(packet.sequenceNumber); });
        QObject::connect(&flow, &TGameserverNetworkPacketSequenceFlowProcessor::sendConnectionPing,
                         [this](EConnectionType type) { pinged.push_back(type); });
    }

    void receive(EConnectionType type, std::initializer_list<TPacketSequenceNumber> numbers)
    {
        for (const auto number : numbers) {
            TGameserverNetworkPacket packet;
            packet.sequenceNumber = number;
            packet.connectionType = type;
            flow.handlePacket(packet);
        }
    }

    void translatePing(TPacketSequenceNumber number, EConnectionType source)
    {
        const auto message = std::make_shared<GameserverMessage>();
        message->MutableExtension(GameserverMessagePing::extension);
        message->mutable_meta_data()->set_sequence_number(number);
        message->mutable_meta_data()->set_source(int(source));
        flow.handleAnyMessage(message);
    }

    TGameserverNetworkPacketSequenceFlowProcessor flow;
    std::vector<TPacketSequenceNumber> forwarded;
    std::vector<EConnectionType> pinged;
};

}

TEST_F(SequenceFlow, PassesEachPacketOnceAndInOrderWhicheverConnectionIsFaster)
{
    flow.onConnectionsUsedChanged(EConnectionsUsed::Protected);
    receive(A, {0, 1, 2});
    flow.onConnectionsUsedChanged(EConnectionsUsed::Both);
    receive(B, {0, 5, 6});
    EXPECT_THAT(forwarded, ElementsAre(0, 1, 2, 0));
    receive(A, {3, 4, 5, 6, 7});
    receive(B, {7, 8});
    receive(A, {8});
    EXPECT_THAT(forwarded, ElementsAre(0, 1, 2, 0, 3, 4, 5, 6, 7, 8));
}

TEST_F(SequenceFlow, EndsAtAPacketThatNoConnectionCanBring)
{
    const std::function<void()> ways[] = {
        [this] {
            receive(B, {1, 3});
        },
        [this] { flow.onConnectionsUsedChanged(EConnectionsUsed::Protected); },
    };
    for (const auto& loseIt : ways) {
        QSignalSpy lost(&flow, &TGameserverNetworkPacketSequenceFlowProcessor::packetLost);
        forwarded.clear();
        flow.onConnectionsUsedChanged(EConnectionsUsed::Both);
        receive(A, {1, 3});
        EXPECT_EQ(lost.count(), 0);
        loseIt();
        receive(A, {4});
        EXPECT_EQ(lost.count(), 1);
        EXPECT_THAT(forwarded, ElementsAre(1));
        flow.onConnectionsUsedChanged(EConnectionsUsed::None);
    }
}

// The slower connection goes on alone, and first brings what was already there.
TEST_F(SequenceFlow, RepeatsNothingAfterTheFasterConnectionIsLost)
{
    flow.onConnectionsUsedChanged(EConnectionsUsed::Both);
    receive(A, {1, 2, 3});
    flow.onConnectionsUsedChanged(EConnectionsUsed::Unprotected);
    receive(B, {1, 2, 3, 4});
    EXPECT_THAT(forwarded, ElementsAre(1, 2, 3, 4));
}

TEST_F(SequenceFlow, GoesOnWhenTheCountStartsAgain)
{
    flow.onConnectionsUsedChanged(EConnectionsUsed::Both);
    receive(A, {MaximumSequenceNumber - 1, MaximumSequenceNumber});
    receive(B, {MaximumSequenceNumber - 1, MaximumSequenceNumber, 1, 2});
    receive(A, {1, 2, 3});
    EXPECT_THAT(forwarded, ElementsAre(MaximumSequenceNumber - 1, MaximumSequenceNumber, 1, 2, 3));

    flow.onConnectionsUsedChanged(EConnectionsUsed::None);
    flow.onConnectionsUsedChanged(EConnectionsUsed::Protected);
    receive(A, {1});
    EXPECT_EQ(forwarded.size(), 6u) << "a new connection counts anew";
}

TEST_F(SequenceFlow, AsksForAnAnswerToTheSecondCopyOfAPing)
{
    flow.onConnectionsUsedChanged(EConnectionsUsed::Protected);
    receive(A, {1});
    translatePing(1, A);
    EXPECT_TRUE(pinged.empty());

    flow.onConnectionsUsedChanged(EConnectionsUsed::Both);
    receive(A, {2});
    translatePing(2, A);
    EXPECT_TRUE(pinged.empty());
    receive(B, {2});
    EXPECT_THAT(pinged, ElementsAre(B));

    // Both copies are there before the first is read.
    receive(B, {3, 4});
    receive(A, {3, 4});
    translatePing(4, B);
    EXPECT_THAT(pinged, ElementsAre(B, A));
}
