#include "protocol/wirenotation.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/envelope.pb.h"
#include "velmoprotobuf/protocol/messagetypes.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"

#include <random>

namespace velmo::protocol {

using namespace protobuf::protocol;

TEST(ServerMessageTranslator, KnowsEveryType)
{
    const std::set<int> types = {
#define MESSAGE_TYPE(name, type) type,
        VELMO_GAMESERVER_MESSAGES(MESSAGE_TYPE)
#undef MESSAGE_TYPE
    };
    // A type without a reader comes out as an unknown message. Many messages make no sense with these bytes.
    const auto isKnown = [](int type) {
        const QByteArray bytes = QByteArray(1, char(type)) + QByteArray(2000, '\0');
        try {
            const auto message = makeServerMessageTranslator(bytes.toHex()).translateMessage();
            return message->type() == type && !message->HasExtension(GameserverMessageUnknown::extension);
        } catch (const std::runtime_error&) {
            return true;
        }
    };
    for (int type = 0; type < 256; ++type)
        EXPECT_EQ(isKnown(type), types.count(type) == 1) << type;
}

TEST(ServerMessageTranslator, KeepsOnlyTheTypeOfUnknownMessages)
{
    for (const int type : {0, 115, 255, 1, 2, 99}) {
        const QByteArray bytes = QByteArray(1, char(type)) + "rest";
        auto translator = makeServerMessageTranslator(bytes.toHex());
        const auto message = translator.translateMessage();
        EXPECT_EQ(message->type(), type == 115 || type == 255 ? 0 : type);
        EXPECT_EQ(message->GetExtension(GameserverMessageUnknown::extension).type_byte(), type);
        EXPECT_EQ(translator.readUInt8(), 'r');
    }
}

TEST(ServerMessageTranslator, TakesAnyBytes)
{
    // Small numbers make long messages: many bytes are counts and types.
    std::mt19937 random(1);
    for (int round = 0; round < 5'000; ++round) {
        QByteArray bytes(1 + int(random() % 300), '\0');
        const unsigned range = round % 2 == 0 ? 256 : 8;
        for (char& byte : bytes)
            byte = char(random() % range);
        bytes[0] = char(round);
        try {
            makeServerMessageTranslator(bytes.toHex()).translateMessage();
        } catch (const std::runtime_error&) {
            // Cut messages are expected.
        }
    }
}

TEST(ServerMessageTranslator, ReadsRecordedMessages)
{
    auto translator = makeServerMessageTranslator("0B 0C 08B3019A0B030885020A 08FF");
    const auto clientMessage = translator.readClientMessageType();
    EXPECT_EQ(clientMessage->type(), 11);
    EXPECT_EQ(clientMessage->GetExtension(GameclientMessageUnknown::extension).type_byte(), 11);
    EXPECT_EQ(translator.readUInt8(), 12);

    const auto serverMessage = translator.parseServerMessage(9);
    EXPECT_EQ(serverMessage->type(), 179);
    EXPECT_EQ(serverMessage->GetExtension(GameserverMessageCloseChannel::extension).channel_id(), 261);
    EXPECT_EQ(translator.readUInt8(), 10);
    EXPECT_THROW(translator.parseClientMessage(2), std::runtime_error);
}

TEST(ServerMessageTranslator, StoreRecords)
{
    expectServerMessages({
        {"A8 00 01 02", "1:{1:0 7:1 8:2}"},
        {"A8 01 05 01 02", "1:{1:1 2:5 7:1 8:2}"},
        {"A8 02 'Mounts' 'new' 01 02", "1:{1:2 3:{1:'Mounts' 2:'new'} 7:1 8:2}"},
        {"A8 03 09 01 02", "1:{1:3 4:9 7:1 8:2}"},
        {"A8 04 05000000 01 02", "1:{1:4 5:5 7:1 8:2}"},
        {"A8 05 'bear' 01 02", "1:{1:5 6:'bear' 7:1 8:2}"},
        {"A8 06 01 02", "1:{1:6 7:1 8:2}"},
    });

    const struct {
        const char* bytes;
        const char* fields;
    } visualisations[] = {
        {"00 'bear'", "1:0 2:'bear'"},
        {"01 0501", "1:1 3:261"},
        {"02 1500 00000000", "1:2 4:{1:21 2:{1:0 2:0 3:0 4:0}}"},
        {"03 0501", "1:3 5:261"},
        {"04 02 1500 1600 01020304", "1:4 6:{1:2 2:21 3:22 4:{1:1 2:2 3:3 4:4}}"},
        {"05", "1:5"},
    };
    for (const auto& c : visualisations) {
        StoreVisualisation visualisation;
        makeServerMessageTranslator(c.bytes).readStoreVisualisation(&visualisation);
        EXPECT_EQ(visualisation.SerializeAsString(), serialised(c.fields)) << c.bytes;
    }
}

}
