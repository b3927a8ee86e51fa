#include "network/protocolmessagequeue.h"

#include "velmoprotobuf/protocol/all.pb.h"

#include <QScopeGuard>

namespace velmo::network {

using namespace protobuf::protocol;

TProtocolMessageQueue::TProtocolMessageQueue(std::shared_ptr<TProtocolMessageQueueConfiguration> configuration)
    : serverMessages("TProtocolMessageQueue::fireEmitSignalForNewProtocolMessage()",
                     configuration ? configuration->simulatedGameserverLag : 0)
    , clientMessages("TProtocolMessageQueue::fireEmitSignalForNewClientProtocolMessage()",
                     configuration ? configuration->simulatedGameclientLag : 0)
{
    clock.start();
    for (QTimer* timer : {&serverMessages.timer, &clientMessages.timer}) {
        timer->setSingleShot(true);
        timer->setTimerType(Qt::PreciseTimer);
    }
    connect(&serverMessages.timer, &QTimer::timeout, this, &TProtocolMessageQueue::fireEmitSignalForNewProtocolMessage);
    connect(&clientMessages.timer, &QTimer::timeout, this,
            &TProtocolMessageQueue::fireEmitSignalForNewClientProtocolMessage);
}

TProtocolMessageQueue::~TProtocolMessageQueue() = default;

template <typename TMessage>
void TProtocolMessageQueue::enqueue(TLane<TMessage>& lane, const std::shared_ptr<TMessage>& message)
{
    lane.entries.push_back({message, lane.lag > 0 ? clock.elapsed() + lane.lag : 0});
}

template <typename TMessage, typename TRelease>
void TProtocolMessageQueue::releaseDueMessages(TLane<TMessage>& lane, TRelease release)
{
    const shared::TReentrancyGuard guard(lane.marker);
    const auto startTimer = qScopeGuard([&] {
        if (!lane.entries.empty() && !lane.timer.isActive())
            lane.timer.start(int(std::max<qint64>(0, lane.entries.front().due - clock.elapsed())));
    });
    if (!guard.isAcquired())
        return;

    while (!lane.entries.empty() && (lane.lag == 0 || lane.entries.front().due <= clock.elapsed())) {
        const auto message = std::move(lane.entries.front().message);
        lane.entries.pop_front();
        release(message);
    }
}

void TProtocolMessageQueue::enqueueServerMessage(const std::shared_ptr<GameserverMessage>& message)
{
    enqueue(serverMessages, message);
    fireEmitSignalForNewProtocolMessage();
}

void TProtocolMessageQueue::enqueueClientMessage(const std::shared_ptr<GameclientMessage>& message)
{
    enqueue(clientMessages, message);
    fireEmitSignalForNewClientProtocolMessage();
}

void TProtocolMessageQueue::fireEmitSignalForNewProtocolMessage()
{
    releaseDueMessages(serverMessages, [this](const std::shared_ptr<GameserverMessage>& message) {
        emit receivedMessage(message);
        emitReceived(*message);
    });
}

void TProtocolMessageQueue::fireEmitSignalForNewClientProtocolMessage()
{
    releaseDueMessages(clientMessages, [this](const std::shared_ptr<GameclientMessage>& message) {
        emit clientMessageReadyToProcess(message);
    });
}

void TProtocolMessageQueue::emitReceived(const GameserverMessage& message)
{
    switch (message.type()) {
#define VELMO_EMIT_RECEIVED(name, type)                                                                                \
    case type:                                                                                                         \
        emit received##name##Message(message.GetExtension(GameserverMessage##name::extension));                        \
        break;
        VELMO_GAMESERVER_MESSAGES(VELMO_EMIT_RECEIVED)
#undef VELMO_EMIT_RECEIVED
    default:
        break;
    }
}

template <typename TMessage>
void TProtocolMessageQueue::sendTyped(const TMessage& message)
{
    const auto envelope = std::make_shared<GameclientMessage>();
    envelope->set_type(TMessage::extension.number());
    envelope->MutableExtension(TMessage::extension)->CopyFrom(message);
    enqueueClientMessage(envelope);
}

#define VELMO_DEFINE_SEND_SLOT(name, type)                                                                             \
    void TProtocolMessageQueue::send##name(const GameclientMessage##name& message)                                     \
    {                                                                                                                  \
        sendTyped(message);                                                                                            \
    }
VELMO_GAMECLIENT_MESSAGES(VELMO_DEFINE_SEND_SLOT)
#undef VELMO_DEFINE_SEND_SLOT

}
