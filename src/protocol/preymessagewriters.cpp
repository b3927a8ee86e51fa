#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/prey.pb.h"
#include "velmoprotobuf/protocol/quests.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writePreyAction(TProtobufClientMessageTranslator& out, const GameclientMessagePreyAction& message)
{
    enum { ChooseFromList = 2, ChooseRace = 4, ChangeExtension = 5 };

    out.writeUInt8(message.slot());
    out.writeUInt8(message.action());
    switch (message.action()) {
    case ChooseFromList:
        out.writeUInt8(message.option());
        break;
    case ChooseRace:
        out.writeUInt16(message.race_id());
        break;
    case ChangeExtension:
        out.writeUInt8(message.bonus_kind());
        break;
    }
}

void writePreyHuntingTaskAction(TProtobufClientMessageTranslator& out,
                                const GameclientMessagePreyHuntingTaskAction& message)
{
    constexpr int StartHunt = 3;

    out.writeUInt8(message.slot());
    out.writeUInt8(message.action());
    if (message.action() == StartHunt) {
        out.writeBool(message.flag());
        out.writeUInt16(message.race_id());
    }
}

void writeGetQuestLine(TProtobufClientMessageTranslator& out, const GameclientMessageGetQuestLine& message)
{
    out.writeUInt16(message.quest_id());
}

void writeTrackQuestflags(TProtobufClientMessageTranslator& out, const GameclientMessageTrackQuestflags& message)
{
    out.writeList<quint8>(message.quest_ids(), [&](quint32 questId) { out.writeUInt16(questId); });
}

const TClientMessageWriter writers[] = {
    writes<writePreyAction>,   writes<writePreyHuntingTaskAction>, isTypeOnly<GameclientMessageGetQuestLog>,
    writes<writeGetQuestLine>, writes<writeTrackQuestflags>,
};

}

TClientMessageWriters preyMessageWriters()
{
    return writers;
}

}
