#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readScreenshotEvent(TTranslator& in, GameserverMessageScreenshotEvent& message)
{
    message.set_event(in.readUInt8());
}

void readEditText(TTranslator& in, GameserverMessageEditText& message)
{
    message.set_text_id(in.readUInt32());
    in.readObject(message.mutable_object());
    message.set_max_length(in.readUInt16());
    message.set_text(in.readString());
    message.set_author(in.readString());
    message.set_warning_flag(in.readBool());
    message.set_date(in.readString());
}

void readEditList(TTranslator& in, GameserverMessageEditList& message)
{
    message.set_list_type(in.readUInt8());
    message.set_list_id(in.readUInt32());
    message.set_text(in.readString());
}

void readShowGameNews(TTranslator& in, GameserverMessageShowGameNews& message)
{
    message.set_news_value(in.readUInt32());
    message.set_news_flag(in.readBool());
}

void readTutorialHint(TTranslator& in, GameserverMessageTutorialHint& message)
{
    message.set_hint_id(in.readUInt8());
}

const TServerMessageReader readers[] = {
    reads<readScreenshotEvent>, reads<readEditText>,     reads<readEditList>,
    reads<readShowGameNews>,    reads<readTutorialHint>, hasNoFields<GameserverMessageExivaSuppressed>,
};

}

TServerMessageReaders noticeMessageReaders()
{
    return readers;
}

}
