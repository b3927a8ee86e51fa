#include "news/newsprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"

namespace velmo::news {

using namespace protobuf::protocol;

void TNewsProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TNewsProtocolMessageHandler::handleLoginSuccessMessage,
            &TNewsProtocolMessageHandler::handleShowGameNewsMessage);
}

void TNewsProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TNewsProtocolMessageHandler::sendMarkGameNewsAsRead);
}

void TNewsProtocolMessageHandler::markGameNewsAsRead(TNewsEntryID id, bool selectedActively)
{
    GameclientMessageMarkGameNewsAsRead message;
    message.set_news_id(id);
    message.set_read(selectedActively);
    emit sendMarkGameNewsAsRead(message);
}

void TNewsProtocolMessageHandler::handleLoginSuccessMessage(const GameserverMessageLoginSuccess& message)
{
    if (storage)
        storage->setLoginValue(message.news_value());
}

void TNewsProtocolMessageHandler::handleShowGameNewsMessage(const GameserverMessageShowGameNews& message)
{
    const auto type = ENewsType(message.news_value());
    if (type == ENewsType::Regular || (storage && storage->findEntryOfType(type)))
        emit showGameNewsMessage(type, message.news_flag());
}

}
