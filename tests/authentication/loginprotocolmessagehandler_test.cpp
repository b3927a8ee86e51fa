#include "authentication/authenticationandencryptioninfo.h"
#include "authentication/loginprotocolmessagehandler.h"
#include "shared/crypto/xteahelper.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::authentication;
using namespace velmo::protobuf::protocol;

namespace {

class LoginProtocolMessageHandler : public testing::Test {
protected:
    void listenTo(TLoginProtocolMessageHandler& handler)
    {
        QObject::connect(&handler, &TLoginProtocolMessageHandler::sendLoginMessage,
                         [this](const GameclientMessageLogin& message) { logins.push_back(message); });
        QObject::connect(
            &handler, &TLoginProtocolMessageHandler::sendSecondaryLoginMessage,
            [this](const GameclientMessageSecondaryLogin& message) { secondaryLogins.push_back(message); });
    }

    static std::shared_ptr<GameserverMessage> challenge(int connection)
    {
        const auto message = std::make_shared<GameserverMessage>();
        auto* challenge = message->MutableExtension(GameserverMessageLoginChallenge::extension);
        challenge->set_challenge_time(1000);
        challenge->set_challenge_random(7);
        message->mutable_meta_data()->set_source(connection);
        return message;
    }

    std::shared_ptr<TAuthenticationAndEncryptionInfo> info = std::make_shared<TAuthenticationAndEncryptionInfo>();
    std::vector<GameclientMessageLogin> logins;
    std::vector<GameclientMessageSecondaryLogin> secondaryLogins;
};

}

TEST_F(LoginProtocolMessageHandler, AnswersAChallengeWithTheKeyThatIsThenInForce)
{
    TLoginProtocolMessageHandler handler(info);
    listenTo(handler);
    handler.handleLoginSuccessMessage({});
    handler.handleReceivedMessage(std::make_shared<GameserverMessage>());
    EXPECT_TRUE(logins.empty());
    handler.handleReceivedMessage(challenge(1));
    ASSERT_EQ(logins.size(), 1u);
    EXPECT_FALSE(handler.isLoggedIn()) << "a new login has begun";

    const LoginRSAEncryptedBlock& block = logins[0].encrypted_block();
    EXPECT_EQ(logins[0].login_mode(), 1);
    EXPECT_EQ(block.challenge_timestamp(), 1000u);
    EXPECT_EQ(block.challenge_random(), 7u);
    velmo::shared::TXteaHelper server(QDataStream::LittleEndian);
    server.setKey(QByteArray::fromStdString(block.xtea_key()));
    EXPECT_EQ(server.decrypt(info->xteaHelper()->encrypt("12345678")), "12345678");
}

TEST_F(LoginProtocolMessageHandler, ShowsTheServersTextOnTheSecondConnection)
{
    TLoginProtocolMessageHandler handler(info);
    listenTo(handler);
    info->sessionKeyDigest = "DIGEST";
    info->generateXteaKey();
    const QByteArray key = info->xteaKey();
    GameserverMessageReadyForSecondaryConnection ready;
    ready.set_secondary_login_text("text");
    handler.handleReadyForSecondaryConnectionMessage(ready);
    handler.handleReceivedMessage(challenge(1));
    EXPECT_TRUE(logins.empty());
    ASSERT_EQ(secondaryLogins.size(), 1u);
    EXPECT_EQ(secondaryLogins[0].encrypted_block().session_token(), "DIGEST");
    EXPECT_EQ(secondaryLogins[0].encrypted_block().session_name(), "text");
    EXPECT_EQ(info->xteaKey(), key) << "both connections share it";
}

TEST_F(LoginProtocolMessageHandler, NamesTheOperatingSystem)
{
    using enum velmo::shared::EOperatingSystem;
    const struct {
        velmo::shared::EOperatingSystem operatingSystem;
        int clientType;
    } cases[] = {{Unknown, 5}, {Windows, 5}, {MacOS, 6}, {Linux, 7}};
    for (const auto& c : cases) {
        TLoginProtocolMessageHandler handler(info, c.operatingSystem);
        listenTo(handler);
        handler.handleReceivedMessage(challenge(0));
        EXPECT_EQ(logins.back().client_type(), c.clientType);
    }
}

TEST_F(LoginProtocolMessageHandler, PassesTheServersAnswersOn)
{
    TLoginProtocolMessageHandler handler(info);
    QSignalSpy waits(&handler, &TLoginProtocolMessageHandler::gameLoginWaitMessage);
    GameserverMessageLoginWait wait;
    wait.set_text("Grüße");
    wait.set_wait_time(30);
    handler.handleLoginWaitMessage(wait);
    ASSERT_EQ(waits.count(), 1);
    EXPECT_EQ(waits[0][0].toString(), "Grüße");
    EXPECT_EQ(waits[0][1].toLongLong(), 30);
}
