#include "network/protocolmessagequeue.h"
#include "protocol/protobufservermessagetranslator.h"
#include "protocol/protocolservermessageprocessor.h"
#include "server/sessionrecording.h"
#include "sessiondump/sessiondumpfactory.h"
#include "sessiondump/sessiondumpmessageprocessor.h"
#include "sessiondump/sessiondumpprocessor.h"
#include "shared/files/iodevicereader.h"
#include "shared/thrown.h"
#include "velmoprotobuf/protocol/envelope.pb.h"

#include <gmock/gmock.h>
#include <QBuffer>

namespace velmo::sessiondump {

using localworld::TByteWriter;
using localworld::TSessionRecording;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A file that may still grow, and the messages that are decoded from it.
class TDecodedFile {
public:
    explicit TDecodedFile(const QByteArray& start) : bytes(start)
    {
        QObject::connect(queue.get(), &network::TProtocolMessageQueue::receivedMessage,
                         [this](const auto& message) { types.push_back(message->type()); });
        QObject::connect(queue.get(), &network::TProtocolMessageQueue::clientMessageReadyToProcess,
                         [this](const auto& message) { types.push_back(-message->type()); });
        const protocol::TProtobufServerMessageTranslator::TObjectTypeIds none;
        const auto translator = std::make_shared<protocol::TProtobufServerMessageTranslator>(
            std::make_shared<protocol::TProtocolReader>(device), none, none, none);
        processor = std::make_shared<TSessiondumpFactory>()->createProcessor(
            device, std::make_shared<protocol::TProtocolServerMessageProcessor>(translator, queue, false));
        processor->open();
    }

    void grow(const QByteArray& more) { bytes += more; }

    /// Those of the server, and the client's with a minus.
    std::vector<int> takeUntil(qint64 time)
    {
        processor->processPacketsUntil(time);
        return std::exchange(types, {});
    }

    QByteArray bytes;
    std::shared_ptr<shared::TIODeviceReader> device =
        std::make_shared<shared::TIODeviceReader>(std::make_shared<QBuffer>(&bytes), QDataStream::LittleEndian);
    std::shared_ptr<TSessiondumpProcessor> processor;

private:
    std::shared_ptr<network::TProtocolMessageQueue> queue = std::make_shared<network::TProtocolMessageQueue>();
    std::vector<int> types;
};

constexpr quint8 Ping = 29, PingBack = 30, LoginAdvice = 21, UnknownType = 115;

QByteArray packet(quint32 time, const QByteArray& payload, quint8 type = 1)
{
    return TByteWriter().u8('p').u32(quint32(payload.size() + 5)).u8(type).u32(time).raw(payload);
}

QByteArray entry(const QByteArray& body, char direction = 'm')
{
    return TByteWriter().u8(quint8(direction)).u16(quint16(body.size())).raw(body);
}

QByteArray headOnly()
{
    return TSessionRecording("Emberlake", "Newt", 1'700'000'000).file();
}

}

TEST(SessiondumpMetadata, KnowTheFieldsOfEachVersion)
{
    const QByteArray encoding = TByteWriter().u8(1), trailer = TByteWriter().u8(7).u8(2).raw("ab").u16(8).u16(9);
    const struct {
        quint16 version;
        QByteArray encoding, trailer;
    } cases[] = {{4, {}, {}}, {5, {}, trailer}, {6, encoding, trailer}, {7, encoding, trailer}};
    for (const auto& c : cases) {
        const QByteArray block = TByteWriter()
                                     .u16(c.version)
                                     .u32(1)
                                     .raw(c.encoding)
                                     .u32(2)
                                     .u32(1'700'000'000)
                                     .u8(9)
                                     .raw("Emberlake")
                                     .u32(3)
                                     .u8(4)
                                     .raw("Newt")
                                     .raw(c.trailer);
        TDecodedFile file(TByteWriter().raw("dmp").u16(quint16(block.size())).raw(block));
        const TSessiondumpMetadata data = file.processor->readMetadata();
        ASSERT_TRUE(data.complete) << c.version;
        EXPECT_EQ(data.recordingTime.toSecsSinceEpoch(), 1'700'000'000);
        EXPECT_EQ(data.worldName, "Emberlake");
        EXPECT_EQ(data.characterName, "Newt");
        EXPECT_EQ(data.messageEncoding, c.encoding.isEmpty() ? 0u : 1u);
        EXPECT_EQ(data.opaqueText, c.trailer.isEmpty() ? "" : "ab");
        EXPECT_EQ(file.processor->reader()->metadataReader()->dataStartPosition(), file.bytes.size());
        EXPECT_EQ(file.device->pos(), file.bytes.size());
    }
}

TEST(SessiondumpProcessor, TakesNothingThatIsNotWholeYet)
{
    const QByteArray whole = headOnly() + packet(0, entry({1, Ping})) + packet(10, {}) +
                             packet(20, entry({1, Ping}) + entry({1, PingBack}, 'c') + entry({1, PingBack})) +
                             packet(21, entry({1, Ping}));
    TDecodedFile file({});
    std::vector<int> types;
    for (const char byte : whole) {
        file.grow({1, byte});
        file.processor->readMetadata();
        for (const int type : file.takeUntil(20))
            types.push_back(type);
    }
    EXPECT_THAT(types, ElementsAre(Ping, Ping, -PingBack, PingBack));
    EXPECT_EQ(file.processor->nextPacketInfo().time, 21);
    EXPECT_THAT(file.takeUntil(21), ElementsAre(Ping));
    EXPECT_TRUE(file.processor->atEnd());
}

TEST(SessiondumpProcessor, SkipsWhatThisVersionDoesNotKnow)
{
    TDecodedFile file(headOnly() + packet(0, entry(TByteWriter().u8(UnknownType).u32(5)) + entry({1, Ping})));
    EXPECT_THAT(file.takeUntil(0), ElementsAre(0, Ping));
}

TEST(SessiondumpProcessor, ComplainsOfDamage)
{
    const QByteArray beyond = TByteWriter().u8('m').u16(2).u8(Ping);
    const struct {
        QByteArray bytes;
        const char* complaint;
    } cases[] = {
        {"<html>", "Magic bytes of sessiondump are invalid"},
        {headOnly() + "x123456789", "Magic byte of sessiondump packet is invalid"},
        {headOnly() + packet(0, {}, 3), "Packet type of sessiondump packet is invalid"},
        {headOnly() + packet(0, entry({1, Ping}, 'x')), "Invalid magic bytes in message header"},
        {headOnly() + TByteWriter().u8('p').u32(4).u8(1).u32(0).u8(0),
         "A packet of the recording is shorter than its own head."},
        {headOnly() + packet(0, beyond) + packet(0, entry({1, Ping})),
         "A message of the recording reaches beyond its packet."},
        {headOnly() + packet(0, entry(TByteWriter().u8(LoginAdvice).string("a").u8(0))),
         "Sessiondump message was not consumed completely"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(thrownText([&] { TDecodedFile(c.bytes).takeUntil(0); }), c.complaint);
}

}
