#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/teamfinder.pb.h"
#include "velmoprotobuf/protocol/tournaments.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeTeamFinderActivity(TProtobufClientMessageTranslator& out, const TeamFinderActivity& activity)
{
    enum { Boss = 1, Hunt = 2, Quest = 3 };

    out.writeUInt8(activity.activity_type());
    switch (activity.activity_type()) {
    case Boss:
        out.writeUInt16(activity.boss_id());
        break;
    case Hunt:
        out.writeUInt16(activity.first_id());
        out.writeUInt16(activity.second_id());
        break;
    case Quest:
        out.writeUInt16(activity.quest_id());
        break;
    }
}

void writeTeamFinderSettings(TProtobufClientMessageTranslator& out, const TeamFinderSettings& settings)
{
    out.writeUInt16(settings.min_level());
    out.writeUInt16(settings.max_level());
    out.writeUInt8(settings.vocations());
    out.writeUInt16(settings.team_size());
    out.writeUInt16(settings.free_slots());
    out.writeBool(settings.include_party());
    out.writeUInt32(settings.start_time());
    writeTeamFinderActivity(out, settings.activity());
}

void writeTeamFinderAssembleTeam(TProtobufClientMessageTranslator& out,
                                 const GameclientMessageTeamFinderAssembleTeam& message)
{
    enum { SetMemberStatus = 2, Publish = 3 };

    out.writeUInt8(message.action());
    switch (message.action()) {
    case SetMemberStatus:
        out.writeUInt32(message.character_id());
        out.writeUInt8(message.answer());
        break;
    case Publish:
        writeTeamFinderSettings(out, message.settings());
        break;
    }
}

void writeTeamFinderJoinTeam(TProtobufClientMessageTranslator& out, const GameclientMessageTeamFinderJoinTeam& message)
{
    enum { Join = 1, Leave = 2 };

    out.writeUInt8(message.action());
    if (message.action() == Join || message.action() == Leave)
        out.writeUInt32(message.leader_id());
}

void writeTournamentLeaderboard(TProtobufClientMessageTranslator& out,
                                const GameclientMessageTournamentLeaderboard& message)
{
    enum { PageOfWorld = 0, PageOfCharacter = 1 };

    out.writeUInt8(message.kind());
    switch (message.kind()) {
    case PageOfWorld:
        out.writeString(message.world());
        out.writeUInt16(message.page());
        break;
    case PageOfCharacter:
        out.writeString(message.character_name());
        out.writeString(message.world());
        break;
    }
    out.writeUInt8(message.page_size());
}

void writeTournamentTicketAction(TProtobufClientMessageTranslator& out,
                                 const GameclientMessageTournamentTicketAction& message)
{
    out.writeUInt8(message.action());
    out.writeString(message.first_text());
    out.writeUInt8(message.choice());
    out.writeString(message.second_text());
}

void writeClaimTournamentReward(TProtobufClientMessageTranslator& out,
                                const GameclientMessageClaimTournamentReward& message)
{
    out.writeUInt8(message.reward());
}

void writeSubscribeToUpdates(TProtobufClientMessageTranslator& out, const GameclientMessageSubscribeToUpdates& message)
{
    out.writeBool(message.subscribe());
    out.writeUInt8(message.topic());
}

const TClientMessageWriter writers[] = {
    writes<writeTeamFinderAssembleTeam>,
    writes<writeTeamFinderJoinTeam>,
    isTypeOnly<GameclientMessageTournamentInformation>,
    writes<writeTournamentLeaderboard>,
    writes<writeTournamentTicketAction>,
    writes<writeClaimTournamentReward>,
    writes<writeSubscribeToUpdates>,
};

}

TClientMessageWriters tournamentMessageWriters()
{
    return writers;
}

}
