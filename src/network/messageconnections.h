#pragma once

#include "network/protocolmessagequeue.h"
#include "shared/guardedconnection.h"

/// Joins handlers to the message queue. The type of a message finds the queue's signal or slot, so a handler names only
/// its own side.
namespace velmo::network {

// clang-format off
#define VELMO_QUEUE_SIGNAL(name, type) \
    constexpr auto queueSide(const protobuf::protocol::GameserverMessage##name*) { return &TProtocolMessageQueue::received##name##Message; }
VELMO_GAMESERVER_MESSAGES(VELMO_QUEUE_SIGNAL)
#undef VELMO_QUEUE_SIGNAL

#define VELMO_QUEUE_SLOT(name, type) \
    constexpr auto queueSide(const protobuf::protocol::GameclientMessage##name*) { return &TProtocolMessageQueue::send##name; }
VELMO_GAMECLIENT_MESSAGES(VELMO_QUEUE_SLOT)
#undef VELMO_QUEUE_SLOT
// clang-format on

/// Who takes the envelope gets every message.
constexpr auto queueSide(const std::shared_ptr<protobuf::protocol::GameserverMessage>*)
{
    return &TProtocolMessageQueue::receivedMessage;
}

/// Each of the operations is called with the messages that it takes. What it throws is logged and harms nobody else.
template <typename THandler, typename... TClass, typename... TMessage>
void receive(const TProtocolMessageQueue& queue, THandler* handler, void (TClass::*... operations)(const TMessage&))
{
    (shared::connectGuarded(&queue, queueSide(static_cast<const TMessage*>(nullptr)), handler, operations), ...);
}

/// What the signals carry goes to the server.
template <typename TSender, typename... TClass, typename... TMessage>
void send(const TSender* sender, const TProtocolMessageQueue& queue, void (TClass::*... senderSignals)(const TMessage&))
{
    (QObject::connect(sender, senderSignals, &queue, queueSide(static_cast<const TMessage*>(nullptr))), ...);
}

}
