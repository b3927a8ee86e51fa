#pragma once

#include "teamfinder/teamfinderdata.h"

#include <QObject>

namespace velmo::teamfinder {

/// The player's own team and the teams that look for members.
class TTeamFinderStorage : public QObject {
    Q_OBJECT

public:
    /// The player leads no team any more.
    void clear();

    const TTeamParameters& getTeamParameters() const { return parameters; }
    void setTeamParameters(const TTeamParameters& newParameters);
    const std::vector<TTeamMember>& getMembers() const { return members; }
    void setMembers(std::vector<TTeamMember> newMembers);
    const std::vector<TTeamData>& getTeams() const { return teams; }
    void setTeams(std::vector<TTeamData> newTeams);

    // An unknown id changes nothing.
    void setMemberStatus(quint32 characterId, ETeamFinderStatus status);
    void setTeamStatus(quint32 teamId, ETeamFinderStatus status);

signals:
    /// Also when the same ones were set.
    void teamParametersChanged();
    void membersChanged();
    void teamsChanged();

private:
    TTeamParameters parameters;
    std::vector<TTeamMember> members;
    std::vector<TTeamData> teams;
};

}
