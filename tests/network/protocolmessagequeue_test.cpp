#include "eventually.h"
#include "network/protocolmessagequeue.h"
#include "shared/guardedconnection.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

#include <gmock/gmock.h>
#include <QtTest>

using namespace velmo::network;
using namespace velmo::protobuf::protocol;
using testing::ElementsAre;

namespace {

std::shared_ptr<GameserverMessage> waitMessage(unsigned duration)
{
    const auto message = std::make_shared<GameserverMessage>();
    message->set_type(GameserverMessageWait::extension.number());
    message->MutableExtension(GameserverMessageWait::extension)->set_wait_duration(duration);
    return message;
}

class TThrowingHandler : public QObject {
public:
    void handleWaitMessage(const GameserverMessageWait& message)
    {
        throw std::runtime_error("unhandled value " + std::to_string(message.wait_duration()));
    }
};

class ProtocolMessageQueue : public testing::Test {
protected:
    void listenTo(TProtocolMessageQueue& queue)
    {
        QObject::connect(&queue, &TProtocolMessageQueue::receivedWaitMessage,
                         [this](const GameserverMessageWait& message) { received.push_back(message.wait_duration()); });
    }

    std::vector<unsigned> received;
};

}

TEST_F(ProtocolMessageQueue, TellsOfEachMessageInGeneralThenByItsType)
{
    TProtocolMessageQueue queue;
    std::vector<std::string> order;
    QObject::connect(&queue, &TProtocolMessageQueue::receivedMessage, [&] { order.push_back("any"); });
    QObject::connect(&queue, &TProtocolMessageQueue::receivedWaitMessage, [&] { order.push_back("wait"); });
    QObject::connect(&queue, &TProtocolMessageQueue::receivedStopMessage, [&] { order.push_back("stop"); });
    queue.enqueueServerMessage(waitMessage(1));
    EXPECT_THAT(order, ElementsAre("any", "wait"));

    const auto unknown = std::make_shared<GameserverMessage>();
    unknown->MutableExtension(GameserverMessageUnknown::extension);
    queue.enqueueServerMessage(unknown);
    EXPECT_THAT(order, ElementsAre("any", "wait", "any"));
}

TEST_F(ProtocolMessageQueue, WrapsClientMessagesWithTheirType)
{
    TProtocolMessageQueue queue;
    std::shared_ptr<GameclientMessage> released;
    QObject::connect(&queue, &TProtocolMessageQueue::clientMessageReadyToProcess,
                     [&](const std::shared_ptr<GameclientMessage>& message) { released = message; });
    GameclientMessageTalk talk;
    talk.set_text("hello");
    queue.sendTalk(talk);
    ASSERT_TRUE(released);
    EXPECT_EQ(released->type(), 150);
    EXPECT_EQ(released->GetExtension(GameclientMessageTalk::extension).text(), "hello");
}

TEST_F(ProtocolMessageQueue, LetsAMessageThatComesDuringAnotherWaitForItsEnd)
{
    TProtocolMessageQueue queue;
    bool isOuter = true;
    QObject::connect(&queue, &TProtocolMessageQueue::receivedWaitMessage, [&] {
        if (std::exchange(isOuter, false))
            queue.enqueueServerMessage(waitMessage(2));
    });
    listenTo(queue);
    queue.enqueueServerMessage(waitMessage(1));
    EXPECT_THAT(received, ElementsAre(1, 2));
}

TEST_F(ProtocolMessageQueue, DelaysWithoutChangingTheOrder)
{
    constexpr int Lag = 20;
    const auto configuration = std::make_shared<TProtocolMessageQueueConfiguration>();
    configuration->simulatedGameserverLag = Lag;
    TProtocolMessageQueue queue(configuration);
    QElapsedTimer sinceTheFirst;
    qint64 shortestDelay = std::numeric_limits<qint64>::max();
    QObject::connect(&queue, &TProtocolMessageQueue::receivedWaitMessage,
                     [&] { shortestDelay = std::min(shortestDelay, sinceTheFirst.elapsed()); });
    listenTo(queue);
    sinceTheFirst.start();
    queue.enqueueServerMessage(waitMessage(1));
    queue.enqueueServerMessage(waitMessage(2));
    QTest::qWait(10);
    queue.enqueueServerMessage(waitMessage(3));
    EXPECT_TRUE(eventually([&] { return received.size() == 3; }));
    EXPECT_THAT(received, ElementsAre(1, 2, 3));
    // Both clocks count whole milliseconds.
    EXPECT_GE(shortestDelay, Lag - 1);
}

TEST_F(ProtocolMessageQueue, GoesOnAfterAHandlerThatThrows)
{
    TProtocolMessageQueue queue;
    TThrowingHandler handler;
    velmo::shared::connectGuarded(&queue, &TProtocolMessageQueue::receivedWaitMessage, &handler,
                                  &TThrowingHandler::handleWaitMessage);
    listenTo(queue);
    static int lines;
    lines = 0;
    const auto previous = qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString&) { ++lines; });
    for (const unsigned number : {1, 2, 3})
        queue.enqueueServerMessage(waitMessage(number));
    qInstallMessageHandler(previous);
    EXPECT_THAT(received, ElementsAre(1, 2, 3));
    EXPECT_EQ(lines, 1) << "each throws with another text";
}
