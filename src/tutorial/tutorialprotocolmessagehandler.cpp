#include "tutorial/tutorialprotocolmessagehandler.h"

#include "input/gameactions.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"

namespace velmo::tutorial {

namespace {
constexpr quint32 NumberOfHints = 6;
}

void TTutorialProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TTutorialProtocolMessageHandler::handleTutorialHintMessage);
}

void TTutorialProtocolMessageHandler::handleTutorialHintMessage(
    const protobuf::protocol::GameserverMessageTutorialHint& TutorialHintMessage)
{
    const quint32 number = TutorialHintMessage.hint_id();
    if (number >= 1 && number <= NumberOfHints)
        emit publishGameAction(input::makeGameAction<input::TGameActionShowTutorialHint>(int(number) - 1));
}

}
