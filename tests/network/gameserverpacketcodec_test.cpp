#include "network/gameserverpacketcodec.h"
#include "network/unencryptedrawmessagestream.h"

#include <gtest/gtest.h>

using namespace velmo::network;

namespace {

TGameserverNetworkPacket packetOf(const QByteArray& payload, TPacketSequenceNumber number, ECompression compression)
{
    TGameserverNetworkPacket packet(payload);
    packet.sequenceNumber = number;
    packet.compression = compression;
    return packet;
}

}

TEST(GameserverPacketCodec, WritesTheFrameThatServersRead)
{
    EXPECT_EQ(TGameserverPacketCodec::encode(packetOf("ab", 0x01020304, ECompression::Sync)).toHex(),
              "0600040302816162");
    EXPECT_THROW(TGameserverPacketCodec::encode(packetOf(QByteArray(0xFFFC, 'x'), 1, ECompression::None)),
                 std::length_error);
}

TEST(GameserverPacketCodec, WaitsForTheWholePacketWhereverItIsCut)
{
    const TGameserverNetworkPacket packets[] = {
        packetOf("first", 7, ECompression::None),
        packetOf({}, 0, ECompression::Finish),
        packetOf(QByteArray(300, 'x'), MaximumSequenceNumber, ECompression::Sync),
    };
    QByteArray bytes;
    for (const auto& packet : packets)
        bytes += TGameserverPacketCodec::encode(packet);

    for (int cut = 0; cut <= bytes.size(); ++cut) {
        TUnencryptedRawMessageStream stream;
        std::vector<TGameserverNetworkPacket> received;
        for (const QByteArray& piece : {bytes.left(cut), bytes.mid(cut)}) {
            stream.append(piece);
            while (const auto packet = TGameserverPacketCodec::takePacket(stream))
                received.push_back(*packet);
        }
        ASSERT_EQ(received.size(), std::size(packets)) << "cut at " << cut;
        for (size_t i = 0; i < received.size(); ++i) {
            EXPECT_EQ(received[i].payload, packets[i].payload);
            EXPECT_EQ(received[i].sequenceNumber, packets[i].sequenceNumber);
            EXPECT_EQ(received[i].compression, packets[i].compression);
        }
    }
}

TEST(GameserverPacketCodec, RefusesAFrameWithoutRoomForItsNumber)
{
    TUnencryptedRawMessageStream stream;
    stream.append(QByteArray::fromHex("0300aabbccdd"));
    EXPECT_THROW(TGameserverPacketCodec::takePacket(stream), std::runtime_error);
}
