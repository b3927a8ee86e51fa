#include "screenshot/screenshotprotocolmessagehandler.h"

#include "input/gameactions.h"
#include "network/messageconnections.h"
#include "shared/screenshotevent.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"

namespace velmo::screenshot {

void TScreenshotProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TScreenshotProtocolMessageHandler::handleScreenshotEventMessage);
}

void TScreenshotProtocolMessageHandler::handleScreenshotEventMessage(
    const protobuf::protocol::GameserverMessageScreenshotEvent& message)
{
    using shared::EScreenshotEvent;
    const int event = message.event();
    if (event < int(EScreenshotEvent::Achievement) || event > int(EScreenshotEvent::SkillUp)) {
        throw std::runtime_error(
            QStringLiteral("EScreenshotEventType %1 couldn't be converted").arg(event).toStdString());
    }
    emit publishGameAction(input::makeGameAction<input::TGameActionTakeAutomaticScreenshot>(event));
}

}
