#include "news/newsprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"

namespace velmo::news {

using namespace protobuf::protocol;
using T = TNewsProtocolMessageHandler;

void T::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &T::handleLoginSuccessMessage, &T::handleShowGameNewsMessage);
}

void T::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &T::sendMarkGameNewsAsRead);
}

void T::markGameNewsAsRead(TNewsEntryID id, bool selectedActively)
{
    GameclientMessageMarkGameNewsAsRead message;
    message.set_news_id(id);
    message.set_read(selectedActively);
    emit sendMarkGameNewsAsRead(message);
}

void T::handleLoginSuccessMessage(const GameserverMessageLoginSuccess& message)
{
    if (storage)
        storage->setLoginValue(message.news_value());
}

void T::handleShowGameNewsMessage(const GameserverMessageShowGameNews& message)
{
    const auto type = ENewsType(message.news_value());
    if (type == ENewsType::Regular || (storage && storage->findEntryOfType(type)))
        emit showGameNewsMessage(type, message.news_flag());
}

}
