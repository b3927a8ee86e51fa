#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/teamfinder.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readTeamFinderActivity(TTranslator& in, TeamFinderActivity* activity)
{
    enum { Boss = 1, Hunt = 2, Quest = 3 };

    activity->set_activity_type(in.readUInt8());
    switch (activity->activity_type()) {
    case Boss:
        activity->set_boss_id(in.readUInt16());
        break;
    case Hunt:
        activity->set_first_id(in.readUInt16());
        activity->set_second_id(in.readUInt16());
        break;
    case Quest:
        activity->set_quest_id(in.readUInt16());
        break;
    }
}

void readTeamFinderSettings(TTranslator& in, TeamFinderSettings* settings)
{
    settings->set_min_level(in.readUInt16());
    settings->set_max_level(in.readUInt16());
    settings->set_vocations(in.readUInt8());
    settings->set_team_size(in.readUInt16());
    settings->set_free_slots(in.readUInt16());
    settings->set_start_time(in.readUInt32());
    readTeamFinderActivity(in, settings->mutable_activity());
}

void readTeamFinderTeamLeader(TTranslator& in, GameserverMessageTeamFinderTeamLeader& message)
{
    message.set_result(in.readUInt8());
    if (message.result() != 0)
        return;

    readTeamFinderSettings(in, message.mutable_settings());
    for (int count = in.readUInt16(); count > 0; --count) {
        TeamFinderMember* member = message.add_members();
        member->set_character_id(in.readUInt32());
        member->set_name(in.readString());
        member->set_level(in.readUInt16());
        member->set_vocation(in.readUInt8());
        member->set_member_status(in.readUInt8());
    }
}

void readTeamFinderTeamMember(TTranslator& in, GameserverMessageTeamFinderTeamMember& message)
{
    message.set_result(in.readUInt8());
    if (message.result() != 0)
        return;

    for (int count = in.readUInt16(); count > 0; --count) {
        TeamFinderTeam* team = message.add_teams();
        team->set_leader_id(in.readUInt32());
        team->set_leader_name(in.readString());
        readTeamFinderSettings(in, team->mutable_settings());
        team->set_application_status(in.readUInt8());
    }
}

const TServerMessageReader readers[] = {reads<readTeamFinderTeamLeader>, reads<readTeamFinderTeamMember>};

}

TServerMessageReaders teamFinderMessageReaders()
{
    return readers;
}

}
