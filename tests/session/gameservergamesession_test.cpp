#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesmanager.h"
#include "authentication/loginprotocolmessagehandler.h"
#include "config/clientoptions.h"
#include "config/installation.h"
#include "eventually.h"
#include "game/gamesessionmetainfo.h"
#include "manualclock.h"
#include "network/gameserverpacketcodec.h"
#include "project/projectfolders.h"
#include "server/messagetypes.h"
#include "server/script.h"
#include "session/gameservergamesession.h"
#include "session/relay.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/servermap.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"

#include <gmock/gmock.h>
#include <QSettings>
#include <QSignalSpy>
#include <QtTest>
#include <random>

using namespace velmo::game;
using namespace velmo::network;
using namespace velmo::protobuf::protocol;
using localworld::EFromClient;
using localworld::EToClient;
using localworld::message;
using localworld::TByteWriter;
using localworld::TGameServer;
using localworld::TLogin;

namespace {

const QByteArray Stop = message(EToClient::Stop);

/// Asks for a login and answers it with these bytes; without any it closes.
class TLoginTaker : public QTcpServer {
public:
    int attempts = 0;
    int ended = 0;
    bool asks = true;
    /// Comes before the question.
    QByteArray greeting;
    std::function<QByteArray()> answer;

    TLoginTaker()
    {
        listen(QHostAddress::LocalHost);
        connect(this, &QTcpServer::newConnection, [this] {
            ++attempts;
            QTcpSocket* const client = nextPendingConnection();
            connect(client, &QTcpSocket::disconnected, this, [this] { ++ended; });
            if (!asks) {
                client->write(answer());
                return;
            }
            client->write(greeting + frame(TByteWriter().string(message(EToClient::LoginChallenge).u32(1).u8(2))));
            connect(client, &QTcpSocket::readyRead, [this, client] {
                constexpr int LongestWorldName = 30;
                if (client->readAll().size() <= LongestWorldName)
                    return;
                if (answer)
                    client->write(answer());
                else
                    client->disconnectFromHost();
            });
        });
    }

    static QByteArray frame(const QByteArray& payload)
    {
        return TGameserverPacketCodec::encode(TGameserverNetworkPacket(payload));
    }
};

class GameserverGameSession : public testing::Test {
protected:
    GameserverGameSession()
    {
        silent.listen(QHostAddress::LocalHost);
        for (const auto type : {EConnectionType::Protected, EConnectionType::Unprotected})
            server.listen(type);
        QObject::connect(&server, &TGameServer::loggedIn, [this](const TLogin& login) { logins.push_back(login); });
        QObject::connect(&server, &TGameServer::messageReceived, [this](const QByteArray& message) {
            if (message.at(0) != char(EFromClient::Ping))
                sent.push_back(message);
        });
        QObject::connect(&server, &TGameServer::protocolError,
                         [](const QString& description) { ADD_FAILURE() << description.toStdString(); });

        metaInfo->loginRequestData.credentials.sessionKey = "session key";
        metaInfo->loginRequestData.character = {"Grüßender Ritter",
                                                "127.0.0.1",
                                                "127.0.0.1",
                                                server.port(EConnectionType::Unprotected),
                                                server.port(EConnectionType::Protected),
                                                "Emberlake",
                                                false,
                                                true};
        metaInfo->loginRequestData.catalogVersion = 77;
        // The server has the private half of the key that comes with the client.
        metaInfo->gameserverPublicKey =
            velmo::config::TVelmoConfig(std::make_shared<QSettings>(":/conf/config.ini", QSettings::IniFormat))
                .getGameserverPublicKey();
        options->setBoolOption(velmo::config::ConnectionStabilityOptimizationEnabled, true);

        createSession();
        QObject::connect(&tick, &QTimer::timeout, [this] {
            if (session)
                session->serviceConnections();
        });
        tick.start(1);
    }

    void createSession()
    {
        const auto appearances = std::make_shared<velmo::appearances::TAppearancesManager>();
        session = std::make_shared<TGameserverGameSession>(
            installation.files, appearances,
            std::make_shared<velmo::appearances::TAppearanceInstanceFactory>(appearances), options, nullptr, nullptr,
            clock, nullptr);
        session->initialize(metaInfo);
        QObject::connect(session->getProtocolMessageQueue().get(), &TProtocolMessageQueue::receivedWaitMessage,
                         [this](const GameserverMessageWait& message) { received.push_back(message.wait_duration()); });
    }

    void logIn()
    {
        logins.clear();
        session->connectToGameserver();
        ASSERT_TRUE(eventually([this] { return !logins.empty(); }));
        server.send(message(EToClient::LoginSuccess)
                        .u32(1)
                        .u16(50)
                        .decimal(2, 40025)
                        .decimal(2, 5050)
                        .decimal(2, -175075)
                        .u8(0)
                        .u8(0)
                        .u8(0)
                        .string("https://images.example/")
                        .u16(20)
                        .u8(0)
                        .u8(0));
        ASSERT_TRUE(eventually([this] { return session->getLoginProtocolMessageHandler()->isLoggedIn(); }));
    }

    void openSecondConnection()
    {
        QSignalSpy secondLogin(&server, &TGameServer::secondConnectionLoggedIn);
        server.offerSecondConnection("second");
        clock->milliseconds += 1000;
        ASSERT_TRUE(eventually([&] { return secondLogin.count() == 1; }));
    }

    /// The second connection stands and never logs in.
    void connectToSilentSecondAddress()
    {
        metaInfo->loginRequestData.character.unprotectedPort = silent.serverPort();
        createSession();
        logIn();
        server.offerSecondConnection("second");
        clock->milliseconds += 1000;
        ASSERT_TRUE(eventually([this] { return session->getConnectionsUsed() == EConnectionsUsed::Both; }));
    }

    static QByteArray wait(quint16 number) { return message(EToClient::Wait).u16(number); }

    void sendWaits(unsigned from, unsigned to)
    {
        for (unsigned number = from; number <= to; ++number)
            server.send(wait(quint16(number)));
    }

    /// Waits for the last of them; whatever is lost, doubled or out of order shows.
    void expectWaits(unsigned from, unsigned to)
    {
        EXPECT_TRUE(eventually([&] { return !received.empty() && received.back() >= to; }));
        std::vector<unsigned> expected(to - from + 1);
        std::iota(expected.begin(), expected.end(), from);
        EXPECT_EQ(received, expected);
        received.clear();
    }

    TInstallation installation;
    TGameServer server;
    /// Takes connections and never says a word.
    QTcpServer silent;
    std::vector<TLogin> logins;
    /// By the client, without its pings.
    std::vector<QByteArray> sent;
    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<velmo::config::TClientOptions> options = std::make_shared<velmo::config::TClientOptions>();
    std::shared_ptr<TGameserverGameSessionMetaInfo> metaInfo = std::make_shared<TGameserverGameSessionMetaInfo>();
    std::shared_ptr<TGameserverGameSession> session;
    std::vector<unsigned> received;
    QTimer tick;
};

}

TEST_F(GameserverGameSession, HasEveryObject)
{
    // The client would bring the prices.
    const std::set<std::string> missing = {"ItemPriceStorage"};
#define EXPECT_OBJECT(module, Name, member) EXPECT_EQ(!session->get##Name(), missing.contains(#Name)) << #Name;
    VELMO_SESSION_OBJECTS(EXPECT_OBJECT)
#undef EXPECT_OBJECT
}

TEST_F(GameserverGameSession, HandsEveryMessageToAHandler)
{
    struct TSender : QObject {
        using QObject::isSignalConnected;
    };
    const auto isHeard = [&](auto signal) {
        return (*session->getProtocolMessageQueue().*&TSender::isSignalConnected)(QMetaMethod::fromSignal(signal));
    };
    // The login takes the challenge from its connection, and the type comes with the creature's other data as well.
    const std::set<std::string> unheard = {"LoginChallenge", "CreatureType"};
#define EXPECT_HEARD(name, type)                                                                                       \
    EXPECT_NE(isHeard(&TProtocolMessageQueue::received##name##Message), unheard.contains(#name)) << #name;
    VELMO_GAMESERVER_MESSAGES(EXPECT_HEARD)
#undef EXPECT_HEARD
}

TEST_F(GameserverGameSession, LogsInAndSpeaksEncipheredInBothDirections)
{
    QSignalSpy challenged(session.get(), &IGameSession::gameLoginChallengeMessage);
    // Too early: there is no key yet.
    QObject::connect(session.get(), &IGameSession::connected,
                     [this] { session->getProtocolMessageQueue()->sendStop({}); });
    logIn();
    EXPECT_EQ(challenged.count(), 1);
    const TLogin& login = logins[0];
    EXPECT_EQ(login.worldName, "Emberlake");
    EXPECT_EQ(login.characterName, QString("Grüßender Ritter").toLatin1());
    EXPECT_EQ(login.sessionKey, "session key");
    EXPECT_EQ(login.clientType, 7);
    EXPECT_EQ(login.protocolVersion, 1261);
    EXPECT_EQ(login.clientVersion, 1260u);
    EXPECT_EQ(login.clientVersionText, "12.60.10503");
    EXPECT_EQ(login.assetVersion, 77);
    EXPECT_EQ(login.connection, 0);

    GameclientMessageTalk talk;
    talk.set_mode(1);
    talk.set_text("Grüße");
    session->getProtocolMessageQueue()->sendTalk(talk);
    ASSERT_TRUE(eventually([this] { return !sent.empty(); }));
    EXPECT_THAT(sent,
                testing::ElementsAre(TByteWriter().u8(EFromClient::Talk).u8(1).string(QString("Grüße").toLatin1())));

    server.send(wait(1) + wait(2) + wait(3));
    expectWaits(1, 3);
}

TEST_F(GameserverGameSession, EntersTheWorldOfAScript)
{
    QFile file(velmo::project::sourcePath("tests/session/login.txt"));
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    localworld::TScript(file.readAll()).play(server);

    TProtocolMessageQueue& queue = *session->getProtocolMessageQueue();
    QObject::connect(&queue, &TProtocolMessageQueue::receivedPendingStateEnteredMessage,
                     [&queue] { queue.sendEnterWorld({}); });
    GameserverMessageLoginSuccess success;
    GameserverMessageFullMap map;
    QObject::connect(&queue, &TProtocolMessageQueue::receivedLoginSuccessMessage,
                     [&](const GameserverMessageLoginSuccess& message) { success = message; });
    QObject::connect(&queue, &TProtocolMessageQueue::receivedFullMapMessage,
                     [&](const GameserverMessageFullMap& message) { map = message; });
    session->connectToGameserver();
    ASSERT_TRUE(eventually([&] { return map.has_area(); }));

    EXPECT_DOUBLE_EQ(success.speed_formula_c(), -1750.75);
    ASSERT_EQ(map.area().field_data().fields().fields_size(), 9);
    const MapField& field = map.area().field_data().fields().fields(1);
    const Coordinate& position = field.GetExtension(MapFieldExtraData::extension).position();
    EXPECT_EQ(position.x(), 32000u);
    EXPECT_EQ(position.y(), 32000u);
    EXPECT_EQ(position.z(), 7u);
    const CreatureData& creature = field.objects(0).GetExtension(CreatureData::extension);
    EXPECT_EQ(creature.creature_id(), success.player_creature_id());
    EXPECT_EQ(creature.name(), "Ritter");

    QSignalSpy disconnected(session.get(), &IGameSession::disconnected);
    queue.sendQuitGame({});
    EXPECT_TRUE(eventually([&] { return disconnected.count() == 1; }));
}

TEST_F(GameserverGameSession, InflatesPacketsOfBothKinds)
{
    for (const auto compression : {ECompression::Finish, ECompression::Sync}) {
        // The kind of the first packet holds for the session.
        createSession();
        logIn();
        for (quint16 packet = 0; packet < 20; ++packet) {
            QByteArray messages;
            for (quint16 number = 1; number <= 100; ++number)
                messages += wait(packet * 100 + number);
            server.send(messages, packet % 3 == 0 ? ECompression::None : compression);
        }
        expectWaits(1, 2000);
    }
}

TEST_F(GameserverGameSession, ReadsPacketsThatAreCutAtEveryByte)
{
    server.faults(EConnectionType::Protected).pieceSize = 1;
    logIn();
    sendWaits(1, 20);
    expectWaits(1, 20);
}

TEST_F(GameserverGameSession, LosesOneOfTwoConnectionsWithoutNoticeInTheGame)
{
    QSignalSpy disconnected(session.get(), &IGameSession::disconnected);
    QSignalSpy errors(session.get(), &IGameSession::connectionError);
    QSignalSpy secondLogins(&server, &TGameServer::secondConnectionLoggedIn);
    server.faults(EConnectionType::Protected).delay = 3;
    logIn();
    openSecondConnection();
    EXPECT_EQ(session->getConnectionsUsed(), EConnectionsUsed::Both);
    server.faults(EConnectionType::Protected).dropNext = 5;
    sendWaits(1, 25);
    server.faults(EConnectionType::Unprotected).dropNext = 5;
    sendWaits(26, 50);
    expectWaits(1, 50);

    // The protected one brings everything late, and now it ends.
    sendWaits(51, 80);
    server.closeConnection(EConnectionType::Protected);
    sendWaits(81, 100);
    expectWaits(51, 100);
    EXPECT_TRUE(eventually([this] { return session->getConnectionsUsed() == EConnectionsUsed::Unprotected; }));

    clock->milliseconds += 1000;
    ASSERT_TRUE(eventually([&] { return secondLogins.count() == 2; }));
    server.faults(EConnectionType::Protected).delay = 0;
    server.faults(EConnectionType::Unprotected).delay = 3;
    sendWaits(101, 150);
    server.closeConnection(EConnectionType::Unprotected);
    sendWaits(151, 200);
    expectWaits(101, 200);
    EXPECT_EQ(disconnected.count() + errors.count(), 0);

    GameclientMessageTalk talk;
    for (int i = 0; i < 10; ++i) {
        talk.set_text(std::to_string(i));
        session->getProtocolMessageQueue()->sendTalk(talk);
    }
    EXPECT_TRUE(eventually([this] { return sent.size() == 10; }));
}

TEST_F(GameserverGameSession, AnswersPingsOnBothConnections)
{
    logIn();
    openSecondConnection();
    QSignalSpy connectionAnswers(&server, &TGameServer::connectionPingAnswered);
    server.send(message(EToClient::Ping));
    ASSERT_TRUE(eventually([&] { return !sent.empty() && connectionAnswers.count() == 1; }));
    EXPECT_EQ(sent.back(), TByteWriter().u8(EFromClient::PingBack));

    clock->milliseconds += 20000;
    EXPECT_TRUE(eventually([this] { return session->getConnectionStatus().isMeasured; }));
}

TEST_F(GameserverGameSession, ReportsAServerThatIsGoneAndFindsItAgain)
{
    QSignalSpy disconnected(session.get(), &IGameSession::disconnected);
    QSignalSpy errors(session.get(), &IGameSession::connectionError);
    logIn();
    const quint16 port = server.port(EConnectionType::Protected);
    server.closeAll();
    ASSERT_TRUE(eventually([&] { return disconnected.count() == 1; }));
    EXPECT_EQ(errors.count(), 1);

    session->getProtocolMessageQueue()->sendStop({});
    server.listen(EConnectionType::Protected, port);
    clock->milliseconds += 999;
    QTest::qWait(20);
    EXPECT_EQ(logins.size(), 1u);
    clock->milliseconds += 1;
    ASSERT_TRUE(eventually([this] { return logins.size() == 2; }));
    EXPECT_NE(logins[0].xteaKey, logins[1].xteaKey);
    EXPECT_TRUE(sent.empty()) << "what the player did meanwhile must not happen later";
}

TEST_F(GameserverGameSession, TriesNoOtherAddressInTheTurnInWhichItEnds)
{
    QTcpServer other;
    other.listen(QHostAddress::LocalHost);
    metaInfo->loginRequestData.character.unprotectedPort = other.serverPort();
    createSession();
    logIn();
    clock->milliseconds += 1000;
    QSignalSpy disconnected(session.get(), &IGameSession::disconnected);
    QObject::connect(session.get(), &IGameSession::disconnected, &tick, &QTimer::stop);
    server.closeConnection(EConnectionType::Protected);
    ASSERT_TRUE(disconnected.wait(60'000));
    EXPECT_FALSE(other.waitForNewConnection(100));
}

TEST_F(GameserverGameSession, DropsOnlyWhatItCannotRead)
{
    logIn();
    constexpr char UnknownType = 115;
    constexpr char CutMessage = char(EToClient::Wait);
    server.send(wait(1) + UnknownType + wait(7));
    server.send(wait(2) + CutMessage);
    server.send(wait(3));
    server.faults(EConnectionType::Protected).damageNext = 1;
    server.send(wait(8));
    sendWaits(4, 5);
    expectWaits(1, 5);
}

TEST_F(GameserverGameSession, EndsWhenAPacketIsLostOrItsStreamIsBroken)
{
    for (const bool isDamaged : {false, true}) {
        createSession();
        QSignalSpy errors(session.get(), &IGameSession::connectionError);
        logIn();
        server.send(wait(1), ECompression::Sync);
        expectWaits(1, 1);
        auto& faults = server.faults(EConnectionType::Protected);
        (isDamaged ? faults.damageNext : faults.dropNext) = 1;
        // So short that its length lies in the block that is damaged.
        server.send(Stop, ECompression::Sync);
        server.send(wait(3));
        EXPECT_TRUE(eventually([&] { return errors.count() == 1; })) << isDamaged;
        EXPECT_TRUE(received.empty());
    }
}

TEST_F(GameserverGameSession, DoesNotWaitForAConnectionThatHasNotLoggedIn)
{
    connectToSilentSecondAddress();

    QSignalSpy errors(session.get(), &IGameSession::connectionError);
    server.faults(EConnectionType::Protected).dropNext = 1;
    sendWaits(1, 3);
    EXPECT_TRUE(eventually([&] { return errors.count() == 1; }));
}

TEST_F(GameserverGameSession, EndsWithTheLastConnectionThatHasLoggedIn)
{
    connectToSilentSecondAddress();
    clock->milliseconds += 14999;
    QTest::qWait(20);
    EXPECT_EQ(session->getConnectionsUsed(), EConnectionsUsed::Both);
    clock->milliseconds += 1;
    ASSERT_TRUE(eventually([this] { return session->getConnectionsUsed() == EConnectionsUsed::Protected; }));
    clock->milliseconds += 1000;
    ASSERT_TRUE(eventually([this] { return session->getConnectionsUsed() == EConnectionsUsed::Both; }));

    QSignalSpy disconnected(session.get(), &IGameSession::disconnected);
    QSignalSpy errors(session.get(), &IGameSession::connectionError);
    server.closeConnection(EConnectionType::Protected);
    EXPECT_TRUE(eventually([&] { return disconnected.count() == 1; }));
    EXPECT_EQ(errors.count(), 1);
}

TEST_F(GameserverGameSession, GivesTheSecondConnectionUpWhenThePlayerSwitchesItOff)
{
    logIn();
    openSecondConnection();
    options->setBoolOption(velmo::config::ConnectionStabilityOptimizationEnabled, false);
    EXPECT_TRUE(eventually([this] { return session->getConnectionsUsed() == EConnectionsUsed::Protected; }));
    sendWaits(1, 20);
    expectWaits(1, 20);
    clock->milliseconds += 1000;
    options->setBoolOption(velmo::config::ConnectionStabilityOptimizationEnabled, true);
    EXPECT_TRUE(eventually([this] { return session->getConnectionsUsed() == EConnectionsUsed::Both; }));
}

TEST_F(GameserverGameSession, KeepsTheOlderConnectionThatSpeaksWhenThePlayerWantsOnlyOne)
{
    constexpr unsigned Messages = 20;
    struct {
        EConnectionType silent;
        unsigned firstLost;
        EConnectionsUsed kept;
    } cases[] = {
        {EConnectionType::Protected, 1, EConnectionsUsed::Unprotected},
        {EConnectionType::Unprotected, 1, EConnectionsUsed::Protected},
        // It is only the slower one.
        {EConnectionType::Protected, Messages - 2, EConnectionsUsed::Protected},
    };
    for (const auto& c : cases) {
        options->setBoolOption(velmo::config::ConnectionStabilityOptimizationEnabled, true);
        createSession();
        logIn();
        openSecondConnection();
        for (unsigned number = 1; number <= Messages; ++number) {
            if (number == c.firstLost)
                server.faults(c.silent).dropNext = 1'000'000;
            clock->milliseconds += 100;
            sendWaits(number, number);
            expectWaits(number, number);
        }
        options->setBoolOption(velmo::config::ConnectionStabilityOptimizationEnabled, false);
        EXPECT_TRUE(eventually([&] { return session->getConnectionsUsed() == c.kept; })) << &c - cases;
        server.faults(c.silent) = {};
        sendWaits(Messages + 1, 2 * Messages);
        expectWaits(Messages + 1, 2 * Messages);
    }
}

TEST_F(GameserverGameSession, TakesTheOtherAddressWhenTheFirstIsNoGameServer)
{
    const QByteArray answers[] = {
        // Closes at once, sends packets in which nothing can be read, and speaks something else.
        "", QByteArray("\0\0\0\0", 4), QByteArray::fromHex("0800000000000200ffff"), "HTTP/1.1 502 Bad Gateway\r\n\r\n"};
    for (const QByteArray& answer : answers) {
        SCOPED_TRACE(answer.toHex().toStdString());
        QTcpServer relay;
        relay.listen(QHostAddress::LocalHost);
        QObject::connect(&relay, &QTcpServer::newConnection, [&] {
            QTcpSocket* client = relay.nextPendingConnection();
            client->write(answer);
            if (answer.isEmpty())
                client->disconnectFromHost();
        });
        metaInfo->loginRequestData.character.protectedPort = relay.serverPort();
        createSession();
        QSignalSpy errors(session.get(), &IGameSession::connectionError);
        QSignalSpy disconnected(session.get(), &IGameSession::disconnected);
        logins.clear();
        session->connectToGameserver();
        EXPECT_TRUE(eventually([&] {
            clock->milliseconds += 10;
            return logins.size() == 1;
        }));
        EXPECT_EQ(errors.count() + disconnected.count(), 0);
    }
}

TEST_F(GameserverGameSession, LogsInWhereAnUnreadablePacketComesBeforeTheQuestion)
{
    TLoginTaker world;
    bool hasLogin = false;
    world.greeting = QByteArray::fromHex("0800000000000200ffff");
    world.answer = [&] {
        hasLogin = true;
        return QByteArray();
    };
    metaInfo->loginRequestData.character.protectedPort = world.serverPort();
    createSession();
    session->connectToGameserver();
    EXPECT_TRUE(eventually([&] { return hasLogin || world.ended > 0; }));
    EXPECT_TRUE(hasLogin);
}

TEST_F(GameserverGameSession, TriesTheSlowerAddressWhenTheFasterOneTakesNoLogin)
{
    TRelay slow(server.port(EConnectionType::Protected));
    slow.stall(true);
    TLoginTaker faster;
    metaInfo->loginRequestData.character.protectedPort = slow.port();
    metaInfo->loginRequestData.character.unprotectedPort = faster.serverPort();
    createSession();
    QSignalSpy errors(session.get(), &IGameSession::connectionError);
    session->connectToGameserver();
    clock->milliseconds += 3000;
    ASSERT_TRUE(eventually([&] { return faster.attempts == 1; }));
    slow.stall(false);
    EXPECT_TRUE(eventually([&] { return logins.size() == 1 || errors.count() > 0; }));
    EXPECT_EQ(errors.count(), 0);
}

TEST_F(GameserverGameSession, LeavesAWorldThatRefusesItAndStaysConnected)
{
    for (const QByteArray& refusal : {QByteArray(message(EToClient::LoginError).text("Not you.")),
                                      QByteArray(message(EToClient::LoginWait).text("Not now.").u8(30))}) {
        createSession();
        QSignalSpy disconnected(session.get(), &IGameSession::disconnected);
        QSignalSpy errors(session.get(), &IGameSession::connectionError);
        logins.clear();
        session->connectToGameserver();
        ASSERT_TRUE(eventually([this] { return !logins.empty(); }));
        server.send(refusal);
        EXPECT_TRUE(eventually([&] { return disconnected.count() == 1; }));
        EXPECT_EQ(errors.count(), 0);
    }
}

TEST_F(GameserverGameSession, LosesNothingButASecondConnectionThatIsRefused)
{
    const QByteArray refusal = TByteWriter().string(message(EToClient::LoginError).text("One is enough."));
    const std::pair<bool, std::function<QByteArray()>> ways[] = {
        {false, [&] { return TLoginTaker::frame(refusal); }},
        {true, [&] { return TLoginTaker::frame(refusal); }},
        {true, [&] { return TLoginTaker::frame(localworld::TXtea(logins[0].xteaKey).encipher(refusal)); }},
    };
    for (const auto& [asks, answer] : ways) {
        TLoginTaker second;
        second.asks = asks;
        second.answer = answer;
        metaInfo->loginRequestData.character.unprotectedPort = second.serverPort();
        createSession();
        QSignalSpy refusals(session.get(), &IGameSession::gameLoginErrorMessage);
        logIn();
        server.offerSecondConnection("second");
        const auto isRefusedAfter = [&](qint64 pause, int attempt) {
            clock->milliseconds += pause;
            return eventually([&] {
                return second.ended == attempt && session->getConnectionsUsed() == EConnectionsUsed::Protected;
            });
        };
        EXPECT_TRUE(isRefusedAfter(1, 1));
        EXPECT_TRUE(isRefusedAfter(1000, 2));
        clock->milliseconds += 1999;
        QTest::qWait(20);
        EXPECT_EQ(second.attempts, 2) << "the second pause is longer";
        EXPECT_TRUE(isRefusedAfter(1, 3));
        sendWaits(1, 3);
        expectWaits(1, 3);
        EXPECT_EQ(refusals.count(), 0);
    }
}

TEST_F(GameserverGameSession, SendsOneLoginToAWorldThatThinksAboutIt)
{
    QSignalSpy errors(session.get(), &IGameSession::connectionError);
    session->connectToGameserver();
    ASSERT_TRUE(eventually([this] { return !logins.empty(); }));
    clock->milliseconds += 60000;
    QTest::qWait(20);
    EXPECT_EQ(logins.size(), 1u);
    EXPECT_EQ(session->getConnectionsUsed(), EConnectionsUsed::Protected);
    EXPECT_EQ(errors.count(), 0);
}

TEST_F(GameserverGameSession, TriesTheOtherAddressWhenTheFirstStaysSilent)
{
    metaInfo->loginRequestData.character.protectedPort = silent.serverPort();
    createSession();
    QSignalSpy errors(session.get(), &IGameSession::connectionError);
    session->connectToGameserver();
    clock->milliseconds += 2999;
    ASSERT_TRUE(eventually([this] { return session->getConnectionsUsed() == EConnectionsUsed::Protected; }));
    QTest::qWait(20);
    EXPECT_TRUE(logins.empty());

    clock->milliseconds += 1;
    ASSERT_TRUE(eventually([this] { return logins.size() == 1; }));
    EXPECT_TRUE(eventually([this] { return session->getConnectionsUsed() == EConnectionsUsed::Unprotected; }));
    sendWaits(1, 3);
    expectWaits(1, 3);
    EXPECT_EQ(errors.count(), 0);

    metaInfo->loginRequestData.character.unprotectedPort = silent.serverPort();
    createSession();
    QSignalSpy bothSilent(session.get(), &IGameSession::connectionError);
    session->connectToGameserver();
    EXPECT_TRUE(eventually([&] {
        clock->milliseconds += 500;
        return bothSilent.count() > 0;
    }));
}

TEST_F(GameserverGameSession, HearsAndSaysNothingAfterQuit)
{
    QSignalSpy disconnected(session.get(), &IGameSession::disconnected);
    QSignalSpy errors(session.get(), &IGameSession::connectionError);
    logIn();
    QObject::connect(session->getProtocolMessageQueue().get(), &TProtocolMessageQueue::receivedStopMessage,
                     [this] { session->quit(); });
    server.send(wait(1) + Stop + wait(2));
    server.send(wait(3));
    ASSERT_TRUE(eventually([&] { return disconnected.count() == 1; }));
    session->getProtocolMessageQueue()->sendStop({});
    clock->milliseconds += 100000;
    QTest::qWait(20);
    EXPECT_EQ(received, std::vector<unsigned>{1});
    EXPECT_TRUE(sent.empty());
    EXPECT_EQ(logins.size(), 1u);
    EXPECT_EQ(errors.count(), 0);
}

// Whoever hears one of these may drop the session, while its socket or its queue is still on the stack below.
TEST_F(GameserverGameSession, SurvivesItsReleaseByAListener)
{
    const auto release = [this] { session.reset(); };
    const std::function<void()> listeners[] = {
        [&] { QObject::connect(session.get(), &IGameSession::connected, release); },
        [&] { QObject::connect(session.get(), &IGameSession::connectionError, release); },
        [&] { QObject::connect(session.get(), &IGameSession::disconnected, release); },
        [&] {
            QObject::connect(session->getProtocolMessageQueue().get(), &TProtocolMessageQueue::receivedStopMessage,
                             release);
        },
    };
    for (const qint64 lag : {0, 1}) {
        metaInfo->protocolMessageQueueConfiguration =
            std::make_shared<TProtocolMessageQueueConfiguration>(TProtocolMessageQueueConfiguration{lag, 0});
        for (const auto& listen : listeners) {
            createSession();
            listen();
            const std::weak_ptr<TGameserverGameSession> released = session;
            const auto loggedIn = QObject::connect(&server, &TGameServer::loggedIn, [this] {
                server.send(wait(1) + Stop + wait(2));
                server.closeConnection(EConnectionType::Protected);
            });
            session->connectToGameserver();
            EXPECT_TRUE(eventually([&] { return released.expired(); }));
            QObject::disconnect(loggedIn);
        }
    }
}

TEST_F(GameserverGameSession, SendsItsLastMessageBeforeItGoes)
{
    logIn();
    session->getProtocolMessageQueue()->sendStop({});
    session->quit();
    session.reset();
    EXPECT_TRUE(eventually([this] { return !sent.empty(); }));
}

TEST_F(GameserverGameSession, GoesOnAfterBothConnectionsWereLost)
{
    logIn();
    openSecondConnection();
    sendWaits(1, 5);
    session->getProtocolMessageQueue()->sendStop({});
    expectWaits(1, 5);
    ASSERT_TRUE(eventually([this] { return sent.size() == 1; }));

    QSignalSpy secondLogins(&server, &TGameServer::secondConnectionLoggedIn);
    server.closeConnection(EConnectionType::Protected);
    server.closeConnection(EConnectionType::Unprotected);
    // The client doesn't know yet: this one takes a number and never arrives.
    session->getProtocolMessageQueue()->sendStop({});
    ASSERT_TRUE(eventually([this] { return session->getConnectionsUsed() == EConnectionsUsed::None; }));
    clock->milliseconds += 1000;
    ASSERT_TRUE(eventually([&] { return secondLogins.count() == 2; }));
    sendWaits(6, 10);
    session->getProtocolMessageQueue()->sendStop({});
    expectWaits(6, 10);
    EXPECT_TRUE(eventually([this] { return sent.size() == 2; }));
}

TEST_F(GameserverGameSession, LogsInAfreshWhileItIsStillConnected)
{
    logIn();
    sendWaits(1, 20);
    expectWaits(1, 20);
    logIn();
    sendWaits(1, 5);
    expectWaits(1, 5);
}

TEST_F(GameserverGameSession, KeepsEveryMessageInOrderWhateverBefallsItsConnections)
{
    constexpr int Rounds = 50, MessagesInARound = 100;
    constexpr EConnectionType Types[] = {EConnectionType::Protected, EConnectionType::Unprotected};
    std::mt19937 random(20);
    const auto upTo = [&random](int largest) { return int(random() % unsigned(largest + 1)); };

    QSignalSpy secondLogins(&server, &TGameServer::secondConnectionLoggedIn);
    logIn();
    server.offerSecondConnection("second");
    std::vector<QByteArray> expected;
    for (int round = 0; round < Rounds; ++round) {
        SCOPED_TRACE(round);
        ASSERT_TRUE(eventually([&] {
            clock->milliseconds += 100;
            return secondLogins.count() == round + 1;
        })) << "not back";
        // What left while there was only one connection, an answer to a ping say, must not go down with it.
        sendWaits(0, 0);
        expectWaits(0, 0);
        for (const EConnectionType type : Types)
            server.faults(type) = {.delay = upTo(3), .pieceSize = upTo(1) * (5 + upTo(60))};

        const int loss = upTo(MessagesInARound / 2);
        for (int i = 0; i < MessagesInARound; ++i) {
            const int number = round * MessagesInARound + i + 1;
            server.send(wait(quint16(number)), upTo(1) ? ECompression::Sync : ECompression::None);
            GameclientMessageTalk talk;
            talk.set_text(std::to_string(number));
            session->getProtocolMessageQueue()->sendTalk(talk);
            expected.push_back(TByteWriter().u8(EFromClient::Talk).u8(0).string(QByteArray::number(number)));
            if (upTo(3) == 0)
                QCoreApplication::processEvents();
            if (i == loss)
                server.closeConnection(Types[upTo(1)]);
            // It may be back before the round is over.
            clock->milliseconds += 100;
        }
        expectWaits(unsigned(round * MessagesInARound + 1), unsigned((round + 1) * MessagesInARound));
        EXPECT_TRUE(eventually([&] { return sent.size() == expected.size(); }));
        ASSERT_EQ(sent, expected);
    }
}

TEST_F(GameserverGameSession, RefusesALoginThatDoesNotFitIntoItsBlock)
{
    metaInfo->loginRequestData.credentials.sessionKey = QString(120, 'x');
    createSession();
    QSignalSpy refusals(session.get(), &IGameSession::connectionError);
    session->connectToGameserver();
    EXPECT_TRUE(eventually([&] { return refusals.count() == 1; }));
    EXPECT_TRUE(logins.empty());
}

TEST_F(GameserverGameSession, EndsTheRampUpOnceEvenIfAListenerFails)
{
    int ends = 0;
    QObject::connect(session.get(), &IGameSession::loginRampUpFinished, [&ends] {
        ++ends;
        throw std::runtime_error("no picture");
    });
    const auto message = std::make_shared<GameserverMessage>();
    message->set_type(GameserverMessagePlayerDataCurrent::kExtensionFieldNumber);
    for (int i = 0; i < 2; ++i)
        EXPECT_NO_THROW(session->getProtocolMessageQueue()->enqueueServerMessage(message));
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(session->isLoginRampUpFinished());
}

TEST_F(GameserverGameSession, TakesOnlyItsOwnKindOfRequest)
{
    EXPECT_THROW(session->initialize(std::make_shared<TSessiondumpGameSessionMetaInfo>()), std::invalid_argument);
}

TEST_F(GameserverGameSession, SurvivesWithTwoConnectionsWhatItSurvivesWithOne)
{
    enum ELine { First, Second };
    enum EFate { Stalls, GoesOn, IsCut };
    const std::vector<std::pair<ELine, EFate>> stories[] = {
        {{First, Stalls}, {Second, GoesOn}, {First, GoesOn}},
        {{First, Stalls}, {Second, IsCut}, {First, GoesOn}, {First, Stalls}, {Second, IsCut}},
        {{Second, Stalls}, {First, Stalls}, {Second, IsCut}, {Second, GoesOn}},
        {{Second, Stalls}, {Second, IsCut}, {First, Stalls}, {First, GoesOn}, {Second, GoesOn}, {First, Stalls}},
    };
    constexpr unsigned MessagesInAPart = 5;
    for (const auto& story : stories) {
        for (const bool isOptionOn : {false, true}) {
            SCOPED_TRACE(testing::Message() << "story " << &story - stories << ", option " << isOptionOn);
            options->setBoolOption(velmo::config::ConnectionStabilityOptimizationEnabled, isOptionOn);
            TRelay lines[] = {TRelay(server.port(EConnectionType::Protected)),
                              TRelay(server.port(EConnectionType::Unprotected))};
            metaInfo->loginRequestData.character.protectedPort = lines[First].port();
            metaInfo->loginRequestData.character.unprotectedPort = lines[Second].port();
            createSession();
            sent.clear();
            logIn();
            server.offerSecondConnection("second");

            unsigned count = 0;
            const auto hasAll = [&] {
                const auto talks =
                    std::ranges::count_if(sent, [](const auto& said) { return said.at(0) == char(EFromClient::Talk); });
                return received.size() == count && unsigned(talks) == count;
            };
            const auto talk = [&] {
                for (unsigned i = 0; i < MessagesInAPart; ++i) {
                    server.send(wait(quint16(++count)));
                    session->getProtocolMessageQueue()->sendTalk({});
                }
            };
            for (const auto& [line, fate] : story) {
                if (fate == IsCut)
                    lines[line].cut();
                else
                    lines[line].stall(fate == Stalls);
                talk();
                // Time enough for a new connection, on most computers.
                clock->milliseconds += 1000;
                QTest::qWait(10);
            }
            for (TRelay& line : lines)
                line.stall(false);
            ASSERT_TRUE(eventually(hasAll));
            if (isOptionOn) {
                QSignalSpy bothAnswer(&server, &TGameServer::connectionPingAnswered);
                ASSERT_TRUE(eventually([&] {
                    clock->milliseconds += 100;
                    server.send(message(EToClient::Ping));
                    return bothAnswer.count() > 0;
                }));
                talk();
                ASSERT_TRUE(eventually(hasAll));
                lines[First].cut();
                talk();
                ASSERT_TRUE(eventually(hasAll)) << "survives more than that";
            }
            expectWaits(1, count);
        }
    }
}
