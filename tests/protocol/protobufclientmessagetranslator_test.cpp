#include "protocol/protobufclientmessagetranslator.h"
#include "protocol/wirenotation.h"
#include "shared/crypto/rsahelper.h"
#include "shared/thrown.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/envelope.pb.h"
#include "velmoprotobuf/protocol/messagetypes.h"

#include <cryptopp/osrng.h>
#include <cryptopp/rsa.h>
#include <QBuffer>

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

/// Catches what is logged while it lives.
class TCaughtLog {
public:
    TCaughtLog()
    {
        lines.clear();
        previousHandler =
            qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString& text) { lines += text; });
    }
    TCaughtLog(const TCaughtLog&) = delete;
    TCaughtLog& operator=(const TCaughtLog&) = delete;
    ~TCaughtLog() { qInstallMessageHandler(previousHandler); }

    static inline QStringList lines;

private:
    QtMessageHandler previousHandler;
};

/// A translator that enciphers for a private key of its own.
class ClientMessageTranslator : public testing::Test {
protected:
    static constexpr int KeySize = 128;

    ClientMessageTranslator()
    {
        privateKey.Initialize(random, KeySize * 8, 65537);
        QByteArray modulus(KeySize, '\0');
        privateKey.GetModulus().Encode(reinterpret_cast<CryptoPP::byte*>(modulus.data()), KeySize);
        rsaHelper->setPublicKey(modulus);
        buffer->open(QIODevice::ReadWrite);
    }

    QByteArray decipher(const QByteArray& block)
    {
        const CryptoPP::Integer number(reinterpret_cast<const CryptoPP::byte*>(block.data()), block.size());
        QByteArray plain(KeySize, '\0');
        privateKey.CalculateInverse(random, number).Encode(reinterpret_cast<CryptoPP::byte*>(plain.data()), KeySize);
        return plain;
    }

    QByteArray translate(const GameclientMessage& message)
    {
        buffer->seek(0);
        buffer->buffer().clear();
        translator.translateMessage(message);
        return buffer->data();
    }

    CryptoPP::AutoSeededRandomPool random;
    CryptoPP::InvertibleRSAFunction privateKey;
    std::shared_ptr<shared::TRsaHelper> rsaHelper = std::make_shared<shared::TRsaHelper>();
    std::shared_ptr<QBuffer> buffer = std::make_shared<QBuffer>();
    TProtobufClientMessageTranslator translator{
        std::make_shared<TProtocolWriter>(std::make_shared<shared::TIODeviceWriter>(buffer, QDataStream::LittleEndian)),
        rsaHelper, std::make_shared<TProtobufObjectPositionHelper>()};
};

}

TEST_F(ClientMessageTranslator, EnciphersTheLogin)
{
    GameclientMessage message;
    message.set_type(10);
    auto* login = message.MutableExtension(GameclientMessageLogin::extension);
    ASSERT_TRUE(login->ParseFromString(
        serialised("1:7 2:1291 3:1301 4:'13.01' 5:258 6:1 7:{1:'Ann' 2:'session' 3:5 4:6 5:'0123456789abcdef'"
                   " 6:'mail' 7:'secret'}")));

    const QByteArray plainPart = gameBytes("0A 0700 0B05 15050000 '13.01' 0201 01");
    QByteArray bytes = translate(message);
    ASSERT_EQ(bytes.size(), plainPart.size() + KeySize);
    EXPECT_TRUE(bytes.startsWith(plainPart));
    EXPECT_TRUE(decipher(bytes.right(KeySize))
                    .startsWith(gameBytes("00 30313233343536373839616263646566 00 'session' 'Ann' 05000000 06")));

    login->set_client_type(4);
    EXPECT_TRUE(
        decipher(translate(message).right(KeySize))
            .startsWith(gameBytes("00 30313233343536373839616263646566 00 'mail' 'Ann' 'secret' 0000 05000000 06")));

    // 101 characters are the most that fit.
    login->set_client_type(7);
    login->mutable_encrypted_block()->set_session_key(std::string(98, 'x'));
    EXPECT_EQ(translate(message).size(), plainPart.size() + KeySize);
    login->mutable_encrypted_block()->set_session_key(std::string(99, 'x'));
    EXPECT_EQ(thrownText([&] { translate(message); }), "The login data is too long to be enciphered");
}

TEST_F(ClientMessageTranslator, EnciphersTheSecondLogin)
{
    GameclientMessage message;
    message.set_type(11);
    ASSERT_TRUE(message.MutableExtension(GameclientMessageSecondaryLogin::extension)
                    ->ParseFromString(serialised("1:2 2:{1:'token' 2:'Ann'}")));
    const QByteArray bytes = translate(message);
    ASSERT_EQ(bytes.size(), 2 + KeySize);
    EXPECT_TRUE(bytes.startsWith(gameBytes("0B 02")));
    EXPECT_TRUE(decipher(bytes.right(KeySize)).startsWith(gameBytes("00 'token' 'Ann'")));
}

TEST_F(ClientMessageTranslator, WritesTheFirstOfSeveralMessages)
{
    GameclientMessage message;
    message.set_type(105);
    message.MutableExtension(GameclientMessageAttack::extension)->set_creature_id(5);
    message.MutableExtension(GameclientMessageGoPath::extension)->add_directions(3);
    EXPECT_EQ(translate(message).toHex(), "690103");
}

TEST_F(ClientMessageTranslator, KnowsEveryTypeButOne)
{
    constexpr int types[] = {
#define MESSAGE_TYPE(name, type) type,
        VELMO_GAMECLIENT_MESSAGES(MESSAGE_TYPE)
#undef MESSAGE_TYPE
    };
    for (const int type : types) {
        const std::string number = std::to_string(type);
        GameclientMessage message;
        ASSERT_TRUE(message.ParseFromString(serialised(("1:" + number + " " + number + ":{}").c_str())));
        const TCaughtLog log;
        EXPECT_EQ(quint8(translate(message)[0]), type);
        EXPECT_EQ(log.lines.isEmpty(), type != 169) << type;
    }
}

TEST_F(ClientMessageTranslator, LeavesOutWhatACountCannotTell)
{
    GameclientMessage message;
    message.set_type(100);
    for (int i = 0; i < 300; ++i)
        message.MutableExtension(GameclientMessageGoPath::extension)->add_directions(3);
    const TCaughtLog log;
    EXPECT_EQ(translate(message), gameBytes("64 FF") + QByteArray(255, 3));
    EXPECT_EQ(log.lines, QStringList("Only the first 255 of 300 entries fit into a client message"));
}

TEST_F(ClientMessageTranslator, WritesPlacesOfObjects)
{
    const struct {
        const char* position;
        const char* object;
        const char* bytes;
    } cases[] = {
        {"1:{1:{1:32000 2:31000 3:7} 2:2}", "1:257 2:9", "007D 1879 07 0101 02"},
        {"2:{1:5}", "1:257 2:9", "FFFF 0500 00 0101 05"},
        {"3:{1:3 2:7}", "1:257 2:9", "FFFF 4300 07 0101 07"},
        {"3:{1:3 3:1}", "1:257 2:9", "FFFF 4300 FE 0101 00"},
        {"3:{1:3 4:1}", "1:257 2:9", "FFFF 4300 FF 0101 00"},
        {"3:{1:3 4:0}", "1:257 2:9", "FFFF 4300 00 0101 00"},
        {"4:{1:2}", "1:257 2:9", "FFFF 2000 02 0101 00"},
        {"5:{1:2}", "1:257 2:9", "FFFF 2100 02 0101 00"},
        {"6:1", "1:257 2:9", "FFFF 0000 00 0101 09"},
        {"6:1", "1:257", "FFFF 0000 00 0101 00"},
        {"6:0", "1:257 2:9", "0000 0000 00 0101 00"},
        {"", "", "0000 0000 00 0000 00"},
    };
    for (const auto& c : cases) {
        ObjectPosition position;
        ObjectIdentifier object;
        ASSERT_TRUE(position.ParseFromString(serialised(c.position)));
        ASSERT_TRUE(object.ParseFromString(serialised(c.object)));
        buffer->buffer().clear();
        buffer->seek(0);
        translator.writeObject(position, object);
        EXPECT_EQ(buffer->data().toHex(), gameBytes(c.bytes).toHex()) << c.position;
    }
}

TEST_F(ClientMessageTranslator, WritesTextsInLatin1)
{
    translator.writeString("Gr\u00fc\u00dfe \u20ac");
    EXPECT_EQ(buffer->data(), gameBytes("0700 4772FCDF65 20 3F"));
}

TEST(ClientMessages, ConnectionAndMovement)
{
    expectClientMessages({
        {15, "", "0F"},
        {28, "1:1", "1C"},
        {100, "1:3 1:1 1:8", "64 03 03 01 08"},
        {100, "", "64 00"},
        {105, "", "69"},
        {115, "1:{1:32000 2:31000 3:7}", "73 007D 1879 07"},
        {160, "1:2 2:1 3:0 4:3", "A0 02 01 00 03"},
        {161, "1:268435457 2:5", "A1 01000010 05000000"},
        {162, "1:1 2:2", "A2 01000000 02000000"},
    });
}

}
