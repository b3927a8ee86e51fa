#include "game/servermodaldialogprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"

namespace velmo::game {

namespace {

std::vector<TServerModalDialogData::TEntry>
readEntries(const google::protobuf::RepeatedPtrField<protobuf::protocol::LabelValuePair>& pairs)
{
    std::vector<TServerModalDialogData::TEntry> entries;
    for (const auto& pair : pairs)
        entries.push_back({pair.value(), QString::fromStdString(pair.label())});
    return entries;
}

}

void TServerModalDialogProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TServerModalDialogProtocolMessageHandler;
    receive(queue, this, &T::handleShowModalDialogMessage);
}

void TServerModalDialogProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TServerModalDialogProtocolMessageHandler;
    send(this, queue, &T::sendAnswerModalDialog);
}

void TServerModalDialogProtocolMessageHandler::handleShowModalDialogMessage(
    const protobuf::protocol::GameserverMessageShowModalDialog& ShowModalDialogMessage)
{
    const auto& message = ShowModalDialogMessage;
    emit openModalDialog({message.dialog_id(), QString::fromStdString(message.title()),
                          QString::fromStdString(message.text()), readEntries(message.selections()),
                          readEntries(message.buttons()), message.default_enter_button(),
                          message.default_escape_button(), message.flag()});
}

}
