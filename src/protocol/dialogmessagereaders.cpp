#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

// A text to show and what it is about.
template <typename TMessage>
void readTypedMessageText(TTranslator& in, TMessage& message)
{
    message.set_message_type(in.readUInt8());
    message.set_text(in.readString());
}

constexpr auto readShowMessageDialog = readTypedMessageText<GameserverMessageShowMessageDialog>;
constexpr auto readStoreError = readTypedMessageText<GameserverMessageStoreError>;
constexpr auto readStoreSuccess = readTypedMessageText<GameserverMessageStoreSuccess>;

void readLabelValuePair(TTranslator& in, LabelValuePair* pair)
{
    pair->set_label(in.readString());
    pair->set_value(in.readUInt8());
}

void readShowModalDialog(TTranslator& in, GameserverMessageShowModalDialog& message)
{
    message.set_dialog_id(in.readUInt32());
    message.set_title(in.readString());
    message.set_text(in.readString());
    for (int count = in.readUInt8(); count > 0; --count)
        readLabelValuePair(in, message.add_buttons());
    for (int count = in.readUInt8(); count > 0; --count)
        readLabelValuePair(in, message.add_selections());
    message.set_default_escape_button(in.readUInt8());
    message.set_default_enter_button(in.readUInt8());
    message.set_flag(in.readBool());
}

void readUpdateExivaOptions(TTranslator& in, GameserverMessageUpdateExivaOptions& message)
{
    ExivaOptionsUpdate* options = message.mutable_options();
    options->set_first_flag(in.readBool());
    options->set_second_flag(in.readBool());
    options->set_third_flag(in.readBool());
    options->set_fourth_flag(in.readBool());
    options->set_fifth_flag(in.readBool());
    options->set_sixth_flag(in.readBool());
    for (auto* names : {options->mutable_first_names(), options->mutable_second_names(), options->mutable_third_names(),
                        options->mutable_fourth_names()}) {
        for (int count = in.readUInt16(); count > 0; --count)
            *names->Add() = in.readString();
    }
}

const TServerMessageReader readers[] = {
    reads<readShowMessageDialog>, reads<readShowModalDialog>,    reads<readStoreError>,
    reads<readStoreSuccess>,      reads<readUpdateExivaOptions>,
};

}

TServerMessageReaders dialogMessageReaders()
{
    return readers;
}

}
