#include "game/edittextprotocolmessagehandler.h"

#include "appearances/appearanceinstancefactory.h"
#include "network/messageconnections.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"

#include <stdexcept>

namespace velmo::game {

namespace {

void checkListType(int type)
{
    if (type < int(EEditListType::List0) || type > int(EEditListType::List3))
        throw std::invalid_argument("Invalid enum value");
}

}

TEditTextProtocolMessageHandler::TEditTextProtocolMessageHandler(
    std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory,
    std::shared_ptr<shared::IClockService> clock)
    : appearanceInstanceFactory(std::move(appearanceInstanceFactory)), clock(std::move(clock))
{
}

TEditTextProtocolMessageHandler::~TEditTextProtocolMessageHandler() = default;

void TEditTextProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TEditTextProtocolMessageHandler;
    receive(queue, this, &T::handleEditTextMessage, &T::handleEditListMessage, &T::handleEditGuildMessageMessage);
}

void TEditTextProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TEditTextProtocolMessageHandler;
    send(this, queue, &T::sendEditText, &T::sendEditList, &T::sendEditGuildMessage);
}

void TEditTextProtocolMessageHandler::handleEditTextMessage(
    const protobuf::protocol::GameserverMessageEditText& EditTextMessage)
{
    emit requestEditTextDialog(EditTextMessage.text_id(), QString::fromStdString(EditTextMessage.text()),
                               EditTextMessage.max_length(),
                               appearanceInstanceFactory->createFromProtocolObject(EditTextMessage.object(), {0, 0, 0},
                                                                                   clock->nowMilliseconds()),
                               QString::fromStdString(EditTextMessage.author()), EditTextMessage.warning_flag(),
                               QString::fromStdString(EditTextMessage.date()));
}

void TEditTextProtocolMessageHandler::handleEditListMessage(
    const protobuf::protocol::GameserverMessageEditList& EditListMessage)
{
    checkListType(EditListMessage.list_type());
    emit requestEditListDialog(EditListMessage.list_id(), QString::fromStdString(EditListMessage.text()),
                               EEditListType(EditListMessage.list_type()));
}

void TEditTextProtocolMessageHandler::handleEditGuildMessageMessage(
    const protobuf::protocol::GameserverMessageEditGuildMessage& EditGuildMessageMessage)
{
    emit requestEditGuildMessageDialog(QString::fromStdString(EditGuildMessageMessage.text()));
}

void TEditTextProtocolMessageHandler::submitEditList(TEditIdentifier identifier, const QString& text,
                                                     EEditListType type)
{
    checkListType(int(type));
    protobuf::protocol::GameclientMessageEditList message;
    message.set_list_id(identifier);
    message.set_text(text.toStdString());
    message.set_list_type(int(type));
    emit sendEditList(message);
}

}
