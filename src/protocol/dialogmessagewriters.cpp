#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeAnswerModalDialog(TProtobufClientMessageTranslator& out, const GameclientMessageAnswerModalDialog& message)
{
    out.writeUInt32(message.dialog_id());
    out.writeUInt8(message.button());
    out.writeUInt8(message.choice());
}

void writeUpdateExivaOptions(TProtobufClientMessageTranslator& out, const GameclientMessageUpdateExivaOptions& message)
{
    const ExivaOptionsUpdate& options = message.options();
    out.writeBool(options.first_flag());
    out.writeBool(options.second_flag());
    out.writeBool(options.third_flag());
    out.writeBool(options.fourth_flag());
    out.writeBool(options.fifth_flag());
    out.writeBool(options.sixth_flag());
    for (const auto* names :
         {&options.first_names(), &options.second_names(), &options.third_names(), &options.fourth_names()})
        out.writeList<quint16>(*names, [&](const std::string& name) { out.writeString(name); });
}

void writeBugReport(TProtobufClientMessageTranslator& out, const GameclientMessageBugReport& message)
{
    enum { Map = 0, Typo = 1 };

    out.writeUInt8(message.category());
    out.writeString(message.comment());
    switch (message.category()) {
    case Map:
        out.writePosition(message.position());
        break;
    case Typo:
        out.writeString(message.typo().text());
        out.writeString(message.typo().correction());
        break;
    }
}

void writeRuleViolationReport(TProtobufClientMessageTranslator& out,
                              const GameclientMessageRuleViolationReport& message)
{
    enum { CharacterName = 0, Statement = 1, HirelingName = 3 };

    out.writeUInt8(message.kind());
    out.writeUInt8(message.reason());
    out.writeString(message.character_name());
    out.writeString(message.comment());
    switch (message.kind()) {
    case CharacterName:
        out.writeString(message.text());
        break;
    case Statement:
        out.writeString(message.text());
        out.writeUInt32(message.number());
        break;
    case HirelingName:
        out.writeString(message.text());
        out.writeUInt32(message.second_number());
        break;
    }
}

void writeMarkGameNewsAsRead(TProtobufClientMessageTranslator& out, const GameclientMessageMarkGameNewsAsRead& message)
{
    out.writeUInt32(message.news_id());
    out.writeBool(message.read());
}

const TClientMessageWriter writers[] = {
    writes<writeAnswerModalDialog>,   writes<writeUpdateExivaOptions>, writes<writeBugReport>,
    writes<writeRuleViolationReport>, writes<writeMarkGameNewsAsRead>,
};

}

TClientMessageWriters dialogMessageWriters()
{
    return writers;
}

}
