#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/quests.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readQuestLog(TTranslator& in, GameserverMessageQuestLog& message)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        QuestLine* line = message.add_quest_lines();
        line->set_quest_line_id(in.readUInt16());
        line->set_quest_line_name(in.readString());
        line->set_completed(in.readBool());
    }
}

void readQuestLine(TTranslator& in, GameserverMessageQuestLine& message)
{
    message.set_quest_line_id(in.readUInt16());
    for (int count = in.readUInt8(); count > 0; --count) {
        QuestFlag* flag = message.add_quest_flags();
        flag->set_questflag_id(in.readUInt16());
        flag->set_name(in.readString());
        flag->set_description(in.readString());
    }
}

void readTrackQuestflags(TTranslator& in, GameserverMessageTrackQuestflags& message)
{
    const bool isFullList = in.readBool();
    int count = 1;
    if (isFullList) {
        message.set_is_full_list(true);
        message.set_value_2(in.readUInt8());
        count = in.readUInt8();
    }
    for (; count > 0; --count) {
        QuestflagInfo* flag = message.add_questflags();
        flag->set_questflag_id(in.readUInt16());
        if (isFullList)
            flag->set_quest_line_name(in.readString());
        flag->set_quest_line_part(in.readString());
        flag->set_description(in.readString());
    }
}

const TServerMessageReader readers[] = {
    reads<readQuestLine>,
    reads<readQuestLog>,
    reads<readTrackQuestflags>,
};

}

TServerMessageReaders questMessageReaders()
{
    return readers;
}

}
