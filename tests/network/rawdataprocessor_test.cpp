#include "network/gameservernetworkpacketrawdataprocessor.h"
#include "shared/crypto/xteahelper.h"
#include "shared/files/compressionhelper.h"

#include <gtest/gtest.h>

using namespace velmo::network;

namespace {

class RawDataProcessor : public testing::Test {
protected:
    RawDataProcessor() { xtea->setKey("0123456789abcdef"); }

    QByteArray incoming(const QByteArray& payload, ECipherKind kind, ECompression compression = ECompression::None)
    {
        TGameserverNetworkPacket packet(payload);
        packet.cipherKind = kind;
        packet.compression = compression;
        processor.transformIncoming(packet);
        return packet.payload;
    }

    std::shared_ptr<velmo::shared::TXteaHelper> xtea =
        std::make_shared<velmo::shared::TXteaHelper>(QDataStream::LittleEndian);
    TGameserverNetworkPacketRawDataProcessor processor{xtea, std::make_shared<velmo::shared::TCompressionHelper>()};
};

}

TEST_F(RawDataProcessor, ReadsBackWhatItEnciphers)
{
    TGameserverNetworkPacket packet("hello");
    packet.cipherKind = ECipherKind::Enciphered;
    processor.transformOutgoing(packet);
    EXPECT_EQ(packet.payload.size(), 8);
    EXPECT_EQ(incoming(packet.payload, ECipherKind::Enciphered), "hello");

    TGameserverNetworkPacket login("login");
    login.cipherKind = ECipherKind::Login;
    processor.transformOutgoing(login);
    EXPECT_EQ(login.payload, "login");
}

TEST_F(RawDataProcessor, DropsAPacketOfAnUnknownCompression)
{
    const QByteArray deflated = QByteArray::fromHex("0300 4b0400");
    EXPECT_EQ(incoming(deflated, ECipherKind::None, ECompression::Finish), "a");
    EXPECT_THROW(incoming(deflated, ECipherKind::None, ECompression(3)), std::runtime_error);
}

TEST_F(RawDataProcessor, CutsToTheInnerLength)
{
    EXPECT_EQ(incoming(QByteArray::fromHex("0200616263"), ECipherKind::None), "ab");
    EXPECT_EQ(incoming(QByteArray::fromHex("0000"), ECipherKind::None), "");
}

TEST_F(RawDataProcessor, ThrowsForEveryDamage)
{
    EXPECT_THROW(incoming({}, ECipherKind::None), std::exception);
    EXPECT_THROW(incoming(QByteArray::fromHex("0400616263"), ECipherKind::None), std::exception);
    EXPECT_THROW(incoming(QByteArray(12, 'x'), ECipherKind::Enciphered), std::exception);
    EXPECT_THROW(incoming(QByteArray::fromHex("0400ffffffff"), ECipherKind::None, ECompression::Finish),
                 std::exception);
}
