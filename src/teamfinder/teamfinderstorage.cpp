#include "teamfinder/teamfinderstorage.h"

#include <algorithm>
#include <utility>

namespace velmo::teamfinder {

void TTeamFinderStorage::clear()
{
    setTeamParameters({});
    setMembers({});
}

void TTeamFinderStorage::setTeamParameters(const TTeamParameters& newParameters)
{
    parameters = newParameters;
    emit teamParametersChanged();
}

void TTeamFinderStorage::setMembers(std::vector<TTeamMember> newMembers)
{
    if (members == newMembers)
        return;
    members = std::move(newMembers);
    emit membersChanged();
}

void TTeamFinderStorage::setTeams(std::vector<TTeamData> newTeams)
{
    if (teams == newTeams)
        return;
    teams = std::move(newTeams);
    emit teamsChanged();
}

void TTeamFinderStorage::setMemberStatus(quint32 characterId, ETeamFinderStatus status)
{
    const auto member = std::ranges::find(members, characterId, &TTeamMember::characterId);
    if (member == members.end())
        return;
    member->status = status;
    emit membersChanged();
}

void TTeamFinderStorage::setTeamStatus(quint32 teamId, ETeamFinderStatus status)
{
    const auto team = std::ranges::find(teams, teamId, &TTeamData::teamId);
    if (team == teams.end())
        return;
    team->status = status;
    emit teamsChanged();
}

}
