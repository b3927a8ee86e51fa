#include "network/networkqualityprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

namespace velmo::network {

using namespace protobuf::protocol;

namespace {

constexpr int MaximumUnansweredPings = 3;
constexpr qint64 PingInterval = 5000;
constexpr qint64 PauseAfterAnswer = 15000;
constexpr qint64 Timeout = std::chrono::milliseconds(LongestUnnoticedSilence).count() - PauseAfterAnswer;
/// An unanswered ping shows as latency from this age on, in steps.
constexpr qint64 NoticeableAge = 1000;
constexpr qint64 AgeStep = 500;

}

TNetworkQualityProtocolMessageHandler::TNetworkQualityProtocolMessageHandler(
    std::shared_ptr<shared::IClockService> clock)
    : clock(std::move(clock))
{
}

void TNetworkQualityProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TNetworkQualityProtocolMessageHandler;
    receive(queue, this, &T::handleAnyMessage, &T::handlePingMessage, &T::handlePingBackMessage,
            &T::handleLoginSuccessMessage);
}

void TNetworkQualityProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TNetworkQualityProtocolMessageHandler;
    send(this, queue, &T::sendConnectionPingBackMessage, &T::sendPingBackMessage, &T::sendPingMessage);
}

void TNetworkQualityProtocolMessageHandler::sendPing()
{
    const qint64 now = clock->nowMilliseconds();
    if (unansweredPings < MaximumUnansweredPings && now >= referenceTime &&
        now - referenceTime >= unansweredPings * PingInterval) {
        sendTimes.push_back(now);
        ++unansweredPings;
        emit sendPingMessage({});
    }
    if (!sendTimes.empty() && now - sendTimes.front() > NoticeableAge)
        status = {(now - sendTimes.front()) / AgeStep * AgeStep, false};
    if (now - std::max(referenceTime, lastMessageTime) >= Timeout && !timeoutPending) {
        timeoutPending = true;
        emit pingTimeoutOccurred();
    }
}

void TNetworkQualityProtocolMessageHandler::handleLoginSuccessMessage(const GameserverMessageLoginSuccess&)
{
    status = {};
    unansweredPings = 0;
    sendTimes.clear();
    referenceTime = clock->nowMilliseconds();
    timeoutPending = false;
}

void TNetworkQualityProtocolMessageHandler::handlePingBackMessage(const GameserverMessagePingBack&)
{
    const qint64 now = clock->nowMilliseconds();
    referenceTime = now + PauseAfterAnswer;
    if (unansweredPings > 1)
        --unansweredPings;
    if (sendTimes.empty())
        return;
    status = {now - sendTimes.front(), true};
    sendTimes.pop_front();
}

void TNetworkQualityProtocolMessageHandler::handleAnyMessage(const std::shared_ptr<GameserverMessage>& message)
{
    const bool isPing = message->HasExtension(GameserverMessagePing::extension);
    if (isPing) {
        emit pingMessageReceived(message->meta_data().sequence_number(),
                                 EConnectionType(message->meta_data().source()));
    }

    const qint64 now = clock->nowMilliseconds();
    if (!isPing && !message->HasExtension(GameserverMessagePingBack::extension) && now < referenceTime) {
        referenceTime = std::min(referenceTime, now + PingInterval);
        unansweredPings = 0;
    }
    lastMessageTime = now;
    if (std::exchange(timeoutPending, false))
        emit pingTimeoutRecovered();
}

void TNetworkQualityProtocolMessageHandler::handlePingMessage(const GameserverMessagePing&)
{
    emit sendPingBackMessage({});
}

void TNetworkQualityProtocolMessageHandler::answerConnectionPing(EConnectionType connectionType)
{
    GameclientMessageConnectionPingBack message;
    message.set_target_connection(protocol::ConnectionTypes.toProtocol(connectionType));
    emit sendConnectionPingBackMessage(message);
}

}
