#include "gamewindow/teamfinder/teammembersmodel.h"

#include "shared/text/gametexts.h"

namespace velmo::gamewindow {

using namespace teamfinder;

namespace {

enum ERole { CharacterId = Qt::UserRole + 1, Name, Level, Vocation, VocationString, Status, IsLeader };

}

void TTeamMembersModel::showMembers(std::vector<TTeamMember> members, const QString& newOwnName)
{
    ownName = newOwnName;
    std::ranges::stable_sort(members, {},
                             [](const TTeamMember& member) { return std::pair(rankOf(member.status), member.name); });
    setEntries(std::move(members));
    emit countChanged();
}

int TTeamMembersModel::countOf(ETeamFinderStatus status) const
{
    return int(std::ranges::count(entries, status, &TTeamMember::status));
}

int TTeamMembersModel::countAcceptedOf(int vocation) const
{
    return int(std::ranges::count_if(entries, [&](const TTeamMember& member) {
        return member.status == TeamFinderStatusAccepted && member.vocation == vocation;
    }));
}

QHash<int, QByteArray> TTeamMembersModel::roleNames() const
{
    return {{CharacterId, "characterId"},       {Name, "name"},     {Level, "level"},      {Vocation, "vocation"},
            {VocationString, "vocationString"}, {Status, "status"}, {IsLeader, "isLeader"}};
}

QVariant TTeamMembersModel::dataForEntry(const TTeamMember& member, int role) const
{
    switch (role) {
    case CharacterId:
        return member.characterId;
    case Name:
        return member.name;
    case Level:
        return int(member.level);
    case Vocation:
        return int(member.vocation);
    case VocationString:
        return shared::vocationText(member.vocation, false);
    case Status:
        return int(member.status);
    case IsLeader:
        return member.name == ownName;
    default:
        return {};
    }
}

}
