#include "config/clientoptions.h"
#include "eventually.h"
#include "manualclock.h"
#include "network/gameserverdualconnection.h"

#include <gmock/gmock.h>
#include <QSignalSpy>
#include <QTcpServer>
#include <QtTest>

using namespace velmo::network;
using testing::ElementsAre;

namespace {

/// No program gets this port by chance, as it may get one that a test has closed.
const QUrl Closed("tcp://127.0.0.1:1");

class GameserverDualConnection : public testing::Test {
protected:
    GameserverDualConnection()
    {
        const auto info = std::make_shared<TDualConnectionInfo>();
        for (int i = 0; i < 2; ++i) {
            info->connections.push_back(std::make_shared<TGameserverNetworkPacketConnection>(
                std::make_shared<TGameserverTCPConnection>(std::make_shared<QTcpSocket>())));
        }
        connection = std::make_unique<TGameserverDualConnection>(info, clock, options);
        for (QTcpServer* server : {&protectedServer, &unprotectedServer})
            server->listen(QHostAddress::LocalHost);
    }

    static QUrl urlOf(const QTcpServer& server)
    {
        return QStringLiteral("tcp://127.0.0.1:%1").arg(server.serverPort());
    }

    void start() { start(urlOf(protectedServer), urlOf(unprotectedServer)); }
    void start(const QUrl& protectedUrl, const QUrl& unprotectedUrl)
    {
        const auto urls = std::make_shared<TDualConnectionUrlInfo>();
        (*urls)[protectedUrl].isProtected = true;
        (*urls)[unprotectedUrl] = {};
        connection->setConnectionUrls(urls, "Emberlake");
    }

    void tick()
    {
        connection->processBufferedData();
        connection->processDisconnectEvents();
        if (!connection->isQuitting())
            connection->requestNextConnection();
    }

    template <typename TCondition>
    bool tickUntil(TCondition condition)
    {
        return eventually([&] {
            tick();
            return condition();
        });
    }

    /// The client may know of its connection before the server does.
    static QTcpSocket* accept(QTcpServer& server)
    {
        EXPECT_TRUE(eventually([&] { return server.hasPendingConnections(); }));
        return server.nextPendingConnection();
    }

    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<velmo::config::TClientOptions> options = std::make_shared<velmo::config::TClientOptions>();
    QTcpServer protectedServer;
    QTcpServer unprotectedServer;
    std::unique_ptr<TGameserverDualConnection> connection;
};

}

TEST_F(GameserverDualConnection, BeginsWithTheProtectedAddressAndTheNameOfTheWorld)
{
    QSignalSpy connected(connection.get(), &TGameserverDualConnection::connected);
    start();
    ASSERT_TRUE(tickUntil([&] { return connected.count() == 1; }));
    EXPECT_EQ(connected[0][0].toUrl(), urlOf(protectedServer));
    EXPECT_EQ(connection->getConnectionsUsed(), EConnectionsUsed::Protected);

    QTcpSocket* client = accept(protectedServer);
    ASSERT_TRUE(eventually([&] { return client->canReadLine(); }));
    EXPECT_EQ(client->readAll(), "Emberlake\n");
}

TEST_F(GameserverDualConnection, TriesTheOtherAddressBeforeItReportsAnError)
{
    QSignalSpy connected(connection.get(), &TGameserverDualConnection::connected);
    QSignalSpy errors(connection.get(), &TGameserverDualConnection::error);
    start(Closed, urlOf(unprotectedServer));
    clock->milliseconds += 1;
    ASSERT_TRUE(tickUntil([&] { return connected.count() == 1; }));
    EXPECT_EQ(connected[0][0].toUrl(), urlOf(unprotectedServer));
    EXPECT_EQ(errors.count(), 0);
}

TEST_F(GameserverDualConnection, RestsLongerAfterEachFailureOfAnAddress)
{
    const auto urls = std::make_shared<TDualConnectionUrlInfo>();
    (*urls)[Closed].isProtected = true;
    QSignalSpy errors(connection.get(), &TGameserverDualConnection::error);
    connection->setConnectionUrls(urls, "Emberlake");

    std::vector<qint64> rests;
    for (int failure = 1; failure <= 7; ++failure) {
        ASSERT_TRUE(tickUntil([&] { return errors.count() == failure; }));
        rests.push_back(urls->at(Closed).nextAttempt - clock->milliseconds);
        clock->milliseconds = urls->at(Closed).nextAttempt - 1;
        tick();
        QTest::qWait(1);
        tick();
        EXPECT_EQ(errors.count(), failure) << "too early";
        clock->milliseconds += 1;
    }
    EXPECT_THAT(rests, ElementsAre(1000, 2000, 4000, 8000, 16000, 16000, 16000));
}

TEST_F(GameserverDualConnection, OpensTheSecondConnectionWhenServerAndPlayerAllowIt)
{
    QSignalSpy connected(connection.get(), &TGameserverDualConnection::connected);
    QSignalSpy secondary(connection.get(), &TGameserverDualConnection::secondaryConnected);
    QSignalSpy disconnected(connection.get(), &TGameserverDualConnection::disconnected);
    QSignalSpy errors(connection.get(), &TGameserverDualConnection::error);
    options->setBoolOption(velmo::config::ConnectionStabilityOptimizationEnabled, false);
    start();
    clock->milliseconds += 1;
    ASSERT_TRUE(tickUntil([&] { return connected.count() == 1; }));
    connection->allowSecondaryConnection();
    QTest::qWait(5);
    tick();
    EXPECT_FALSE(unprotectedServer.hasPendingConnections());

    options->setBoolOption(velmo::config::ConnectionStabilityOptimizationEnabled, true);
    ASSERT_TRUE(tickUntil([&] { return secondary.count() == 1; }));
    EXPECT_EQ(connection->getConnectionsUsed(), EConnectionsUsed::Both);

    accept(protectedServer)->close();
    ASSERT_TRUE(tickUntil([&] { return connection->getConnectionsUsed() == EConnectionsUsed::Unprotected; }));
    EXPECT_EQ(disconnected.count() + errors.count(), 0) << "the game goes on";

    clock->milliseconds += 1000;
    ASSERT_TRUE(tickUntil([&] { return secondary.count() == 2; }));

    connection->quit();
    ASSERT_TRUE(tickUntil([&] { return disconnected.count() == 1; }));
    clock->milliseconds += 100000;
    tick();
    EXPECT_EQ(connection->getConnectionsUsed(), EConnectionsUsed::None);
    EXPECT_EQ(errors.count(), 0);
}

TEST_F(GameserverDualConnection, GivesUpAnAttemptWhenItQuits)
{
    QSignalSpy connected(connection.get(), &TGameserverDualConnection::connected);
    start();
    connection->quit();
    QTest::qWait(20);
    tick();
    EXPECT_EQ(connected.count(), 0);
}

// The second half of the packet must not become the beginning of the next connection's first.
TEST_F(GameserverDualConnection, ForgetsAnIncompletePacketWithItsConnection)
{
    QSignalSpy connected(connection.get(), &TGameserverDualConnection::connected);
    std::vector<QByteArray> received;
    QObject::connect(connection.get(), &TGameserverDualConnection::packetReceived,
                     [&](const TGameserverNetworkPacket& packet) { received.push_back(packet.payload); });
    start(urlOf(protectedServer), Closed);
    for (int attempt = 1; attempt <= 2; ++attempt) {
        clock->milliseconds += 1000;
        ASSERT_TRUE(tickUntil([&] { return connected.count() == attempt; }));
        QTcpSocket* client = accept(protectedServer);
        client->write(QByteArray::fromHex("06000000000061620600000000"));
        client->disconnectFromHost();
        ASSERT_TRUE(tickUntil([&] { return connection->getConnectionsUsed() == EConnectionsUsed::None; }));
    }
    EXPECT_THAT(received, ElementsAre("ab", "ab"));
}
