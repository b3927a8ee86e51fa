#include "network/protocolmessagequeue.h"
#include "network/unencryptedrawmessagestream.h"
#include "protocol/protobufclientmessagetranslator.h"
#include "protocol/protocolclientmessageprocessor.h"
#include "protocol/protocolservermessageprocessor.h"
#include "protocol/wirenotation.h"
#include "shared/crypto/rsahelper.h"
#include "shared/thrown.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using network::ECipherKind;
using network::EConnectionType;
using network::ERouting;

namespace {

struct TReceivedMessages {
    TReceivedMessages(const char* bytes, bool isStrict)
        : processor(std::make_shared<TProtobufServerMessageTranslator>(makeServerMessageTranslator(bytes)), queue,
                    isStrict)
    {
        QObject::connect(queue.get(), &network::TProtocolMessageQueue::receivedMessage,
                         [this](const auto& message) { received.push_back(message); });
    }

    std::shared_ptr<network::TProtocolMessageQueue> queue = std::make_shared<network::TProtocolMessageQueue>();
    TProtocolServerMessageProcessor processor;
    std::vector<std::shared_ptr<GameserverMessage>> received;
};

}

TEST(ServerMessageProcessor, SaysWhenAndWhereAMessageCame)
{
    TReceivedMessages live("B3 0501", true);
    live.processor.processMessage(1234567890123, 42, EConnectionType::Unprotected);
    ASSERT_EQ(live.received.size(), 1u);
    EXPECT_EQ(live.received[0]->SerializeAsString(), serialised("1:179 179:{1:261} 1000:{1:1234567890123 2:42 3:1}"));

    TReceivedMessages recorded("08B3019A0B03088502", false);
    recorded.processor.processSerializedMessage(9, 5, 0, EConnectionType::Protected);
    ASSERT_EQ(recorded.received.size(), 1u);
    EXPECT_EQ(recorded.received[0]->SerializeAsString(), serialised("1:179 179:{1:261} 1000:{1:5 2:0 3:0}"));
}

TEST(ServerMessageProcessor, RefusesUnknownMessagesInLiveSessions)
{
    TReceivedMessages live("73", true);
    EXPECT_EQ(thrownText([&] { live.processor.processMessage(0, 0, EConnectionType::Protected); }),
              "Unknown Gameserver Message: 115");
    EXPECT_TRUE(live.received.empty());

    TReceivedMessages recorded("73", false);
    recorded.processor.processMessage(0, 0, EConnectionType::Protected);
    EXPECT_EQ(recorded.received.size(), 1u);
}

TEST(ServerMessageProcessor, QueuesRecordedClientMessages)
{
    TReceivedMessages recorded("0F 1D", false);
    QStringList sent;
    QObject::connect(recorded.queue.get(), &network::TProtocolMessageQueue::clientMessageReadyToProcess,
                     [&sent](const auto& message) { sent += QString::number(message->type()); });
    recorded.processor.processClientMessage();
    recorded.processor.processClientMessage();
    EXPECT_EQ(sent, QStringList({"15", "29"}));
}

TEST(ServerMessageProcessor, QueuesNothingThatFails)
{
    TReceivedMessages live("B3 05", true);
    EXPECT_EQ(thrownText([&] { live.processor.processMessage(0, 0, EConnectionType::Protected); }),
              "not enough bytes available");
    TReceivedMessages other("B3 0501", true);
    EXPECT_EQ(thrownText([&] { other.processor.processMessage(0, 0, EConnectionType(2)); }), "unhandled enum value");
    EXPECT_TRUE(live.received.empty() && other.received.empty());
}

TEST(ClientMessageProcessor, RoutesPackets)
{
    const auto stream = std::make_shared<network::TUnencryptedRawMessageStream>();
    const auto translator = std::make_shared<TProtobufClientMessageTranslator>(
        std::make_shared<TProtocolWriter>(std::make_shared<shared::TIODeviceWriter>(stream, QDataStream::LittleEndian)),
        std::make_shared<shared::TRsaHelper>(), std::make_shared<TProtobufObjectPositionHelper>());
    TProtocolClientMessageProcessor processor(translator, stream);

    const struct {
        const char* message;
        const char* payload;
        ECipherKind cipherKind;
        ERouting routing;
    } cases[] = {
        {"1:29 29:{}", "1D", ECipherKind::Enciphered, ERouting::All},
        {"1:28 28:{1:0}", "1C", ECipherKind::Enciphered, ERouting::Protected},
        {"1:28 28:{1:1}", "1C", ECipherKind::Enciphered, ERouting::Unprotected},
        {"1:28 28:{1:2}", "1C", ECipherKind::Enciphered, ERouting::Unset},
        // The type alone tells a login.
        {"1:10 29:{}", "0A", ECipherKind::Login, ERouting::Unset},
        {"1:11 29:{}", "0B", ECipherKind::Login, ERouting::Unset},
    };
    for (const auto& c : cases) {
        const auto message = std::make_shared<GameclientMessage>();
        ASSERT_TRUE(message->ParseFromString(serialised(c.message)));
        const network::TGameserverNetworkPacket packet = processor.processMessage(message);
        EXPECT_EQ(packet.payload, gameBytes(c.payload)) << c.message;
        EXPECT_EQ(packet.cipherKind, c.cipherKind) << c.message;
        EXPECT_EQ(packet.routing, c.routing) << c.message;
        EXPECT_EQ(stream->size(), 0);
    }
}

}
