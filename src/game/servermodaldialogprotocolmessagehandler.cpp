#include "game/servermodaldialogprotocolmessagehandler.h"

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
