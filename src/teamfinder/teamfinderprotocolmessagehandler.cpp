#include "teamfinder/teamfinderprotocolmessagehandler.h"

#include "chat/whiteblacklist.h"
#include "network/messageconnections.h"
#include "teamfinder/teamfinderstorage.h"
#include "velmoprotobuf/protocol/teamfinder.pb.h"

namespace velmo::teamfinder {

using namespace protobuf::protocol;
using T = TTeamFinderProtocolMessageHandler;

namespace {

enum ENewsKind { Data, UpdateAvailable };
enum ELeaderAction { RequestOwnTeam, Unlist, SetMemberStatus, Publish };
enum EMemberAction { RequestTeams, Join, Leave };

ETeamFinderStatus statusOf(int number)
{
    return number > TeamFinderStatusNotInTeam && number <= TeamFinderStatusRejected ? ETeamFinderStatus(number)
                                                                                    : TeamFinderStatusNotInTeam;
}

TTeamActivity activityOf(const TeamFinderActivity& activity)
{
    switch (activity.activity_type()) {
    case Boss:
        return TBossActivity{quint16(activity.boss_id())};
    case Hunt:
        return THuntActivity{quint16(activity.first_id()), quint16(activity.second_id())};
    case Quest:
        return TQuestActivity{activity.quest_id()};
    case Other:
        return TOtherActivity();
    default:
        return TNoActivity();
    }
}

GameclientMessageTeamFinderAssembleTeam leaderMessage(ELeaderAction action)
{
    GameclientMessageTeamFinderAssembleTeam message;
    message.set_action(action);
    return message;
}

GameclientMessageTeamFinderJoinTeam memberMessage(EMemberAction action, quint32 teamId)
{
    GameclientMessageTeamFinderJoinTeam message;
    message.set_action(action);
    message.set_leader_id(teamId);
    return message;
}

}

TTeamParameters convertTeamFinderSettingsFromProtobuf(const TeamFinderSettings& settings)
{
    return {.minLevel = quint16(settings.min_level()),
            .maxLevel = quint16(settings.max_level()),
            .vocationMask = quint8(settings.vocations()),
            .teamSize = quint16(settings.team_size()),
            .freeSlots = quint16(settings.free_slots()),
            .startTime = settings.start_time(),
            .activity = activityOf(settings.activity()),
            .includeParty = settings.include_party()};
}

TeamFinderSettings convertTeamFinderSettingsToProtobuf(const TTeamParameters& parameters)
{
    TeamFinderSettings settings;
    settings.set_min_level(parameters.minLevel);
    settings.set_max_level(parameters.maxLevel);
    settings.set_vocations(parameters.vocationMask);
    settings.set_team_size(parameters.teamSize);
    settings.set_free_slots(parameters.freeSlots);
    settings.set_start_time(parameters.startTime);
    settings.set_include_party(parameters.includeParty);

    TeamFinderActivity& activity = *settings.mutable_activity();
    activity.set_activity_type(int(parameters.activity.index()));
    if (const auto* const boss = std::get_if<TBossActivity>(&parameters.activity))
        activity.set_boss_id(boss->raceId);
    if (const auto* const quest = std::get_if<TQuestActivity>(&parameters.activity))
        activity.set_quest_id(quest->questId);
    if (const auto* const hunt = std::get_if<THuntActivity>(&parameters.activity)) {
        activity.set_first_id(hunt->areaId);
        activity.set_second_id(hunt->subAreaId);
    }
    return settings;
}

void TTeamFinderProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &T::handleTeamFinderTeamLeaderMessage, &T::handleTeamFinderTeamMemberMessage);
}

void TTeamFinderProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &T::sendTeamFinderAssembleTeam, &T::sendTeamFinderJoinTeam);
}

void TTeamFinderProtocolMessageHandler::requestOwnTeam()
{
    emit sendTeamFinderAssembleTeam(leaderMessage(RequestOwnTeam));
}

void TTeamFinderProtocolMessageHandler::publishTeamSettings(TTeamParameters parameters)
{
    constexpr quint16 NotGiven = TTeamParameters::NotGiven;
    if (parameters.freeSlots == NotGiven && parameters.teamSize != NotGiven && parameters.teamSize > 1)
        parameters.freeSlots = parameters.teamSize - 1;
    if (parameters.teamSize == NotGiven && parameters.freeSlots != NotGiven)
        parameters.teamSize = parameters.freeSlots + 1;
    storage->setTeamParameters(parameters);
    updateTeamSettings(parameters);
}

void TTeamFinderProtocolMessageHandler::updateTeamSettings(const TTeamParameters& parameters)
{
    auto message = leaderMessage(Publish);
    *message.mutable_settings() = convertTeamFinderSettingsToProtobuf(parameters);
    emit sendTeamFinderAssembleTeam(message);
}

void TTeamFinderProtocolMessageHandler::unlistTeam()
{
    storage->clear();
    emit sendTeamFinderAssembleTeam(leaderMessage(Unlist));
}

void TTeamFinderProtocolMessageHandler::sendMemberStatus(quint32 characterId, ETeamFinderStatus status)
{
    storage->setMemberStatus(characterId, status);
    auto message = leaderMessage(SetMemberStatus);
    message.set_character_id(characterId);
    message.set_answer(status);
    emit sendTeamFinderAssembleTeam(message);
}

void TTeamFinderProtocolMessageHandler::requestTeamList()
{
    GameclientMessageTeamFinderJoinTeam message;
    message.set_action(RequestTeams);
    emit sendTeamFinderJoinTeam(message);
}

void TTeamFinderProtocolMessageHandler::joinTeam(quint32 teamId)
{
    storage->setTeamStatus(teamId, TeamFinderStatusRequest);
    emit sendTeamFinderJoinTeam(memberMessage(Join, teamId));
}

void TTeamFinderProtocolMessageHandler::leaveTeam(quint32 teamId)
{
    storage->setTeamStatus(teamId, TeamFinderStatusNotInTeam);
    emit sendTeamFinderJoinTeam(memberMessage(Leave, teamId));
}

void TTeamFinderProtocolMessageHandler::handleTeamFinderTeamLeaderMessage(
    const GameserverMessageTeamFinderTeamLeader& message)
{
    if (message.result() == UpdateAvailable)
        emit ownTeamUpdateAvailable();
    if (message.result() != Data)
        return;

    storage->setTeamParameters(convertTeamFinderSettingsFromProtobuf(message.settings()));
    std::vector<TTeamMember> members;
    for (const TeamFinderMember& entry : message.members()) {
        TTeamMember& member = members.emplace_back(
            TTeamMember{entry.character_id(), QString::fromStdString(entry.name()), quint16(entry.level()),
                        quint8(entry.vocation()), statusOf(entry.member_status())});
        if (member.status == TeamFinderStatusRequest && whiteBlacklist &&
            whiteBlacklist->isMessageFromNameFiltered(member.name)) {
            member.status = TeamFinderStatusRejected;
            sendMemberStatus(member.characterId, member.status);
        }
    }
    storage->setMembers(std::move(members));
}

void TTeamFinderProtocolMessageHandler::handleTeamFinderTeamMemberMessage(
    const GameserverMessageTeamFinderTeamMember& message)
{
    if (message.result() == UpdateAvailable)
        emit teamLisUpdateAvailable();
    if (message.result() != Data)
        return;

    std::vector<TTeamData> teams;
    for (const TeamFinderTeam& team : message.teams()) {
        teams.push_back({team.leader_id(), QString::fromStdString(team.leader_name()),
                         convertTeamFinderSettingsFromProtobuf(team.settings()), statusOf(team.application_status())});
    }
    storage->setTeams(std::move(teams));
    emit teamListReceived();
}

}
