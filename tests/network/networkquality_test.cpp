#include "manualclock.h"
#include "network/networkqualityprotocolmessagehandler.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::network;
using namespace velmo::protobuf::protocol;

namespace {

class NetworkQuality : public testing::Test {
protected:
    NetworkQuality()
    {
        QObject::connect(&handler, &TNetworkQualityProtocolMessageHandler::sendPingMessage, [this] { ++pings; });
    }

    void after(qint64 milliseconds)
    {
        clock->milliseconds += milliseconds;
        handler.sendPing();
    }

    template <typename TMessage>
    void receive()
    {
        const auto message = std::make_shared<GameserverMessage>();
        message->MutableExtension(TMessage::extension);
        handler.handleAnyMessage(message);
    }

    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    TNetworkQualityProtocolMessageHandler handler{clock};
    QSignalSpy timeouts{&handler, &TNetworkQualityProtocolMessageHandler::pingTimeoutOccurred};
    QSignalSpy recoveries{&handler, &TNetworkQualityProtocolMessageHandler::pingTimeoutRecovered};
    int pings = 0;
};

}

TEST_F(NetworkQuality, PingsOnlyAfterTheLogin)
{
    after(100000);
    EXPECT_EQ(pings, 0);
    handler.handleLoginSuccessMessage({});
    after(0);
    EXPECT_EQ(pings, 1);
}

TEST_F(NetworkQuality, MeasuresTheAnswerAndPauses)
{
    handler.handleLoginSuccessMessage({});
    after(0);
    after(1700);
    EXPECT_EQ(handler.getConnectionStatus().roundTripMilliseconds, 1500);
    EXPECT_FALSE(handler.getConnectionStatus().isMeasured);

    clock->milliseconds += 23;
    handler.handlePingBackMessage({});
    EXPECT_EQ(handler.getConnectionStatus().roundTripMilliseconds, 1723);
    EXPECT_TRUE(handler.getConnectionStatus().isMeasured);
    after(14999);
    EXPECT_EQ(pings, 1);

    handler.handlePingBackMessage({});
    handler.handlePingBackMessage({});
    EXPECT_EQ(handler.getConnectionStatus().roundTripMilliseconds, 1723) << "an answer that nobody asked for";
}

TEST_F(NetworkQuality, ReportsASilentServerOnceAndItsReturn)
{
    handler.handleLoginSuccessMessage({});
    for (int second = 0; second <= 60; ++second)
        after(1000);
    EXPECT_EQ(pings, 3);
    EXPECT_EQ(timeouts.count(), 1);
    EXPECT_EQ(recoveries.count(), 0);
    receive<GameserverMessageStop>();
    EXPECT_EQ(recoveries.count(), 1);
}

TEST_F(NetworkQuality, ReportsNoServerThatOnlyAnswersNoPings)
{
    handler.handleLoginSuccessMessage({});
    for (int second = 0; second <= 60; ++second) {
        after(1000);
        if (second % 10 == 0)
            receive<GameserverMessageStop>();
    }
    EXPECT_EQ(timeouts.count(), 0);
    after(14999);
    EXPECT_EQ(timeouts.count(), 0);
    after(1);
    EXPECT_EQ(timeouts.count(), 1);
}

TEST_F(NetworkQuality, AnswersForOneConnection)
{
    int target = -1;
    QObject::connect(&handler, &TNetworkQualityProtocolMessageHandler::sendConnectionPingBackMessage,
                     [&](const GameclientMessageConnectionPingBack& message) { target = message.target_connection(); });
    handler.answerConnectionPing(EConnectionType::Unprotected);
    EXPECT_EQ(target, 1);
    EXPECT_THROW(handler.answerConnectionPing(EConnectionType(2)), std::runtime_error);
}
