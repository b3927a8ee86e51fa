#pragma once

#include "shared/qmlsupport/orderedvectorabstractlistmodel.h"
#include "teamfinder/teamfinderdata.h"

namespace velmo::gamewindow {

/// Who belongs to the player's team or wants to. Those who wait for his answer come first.
class TTeamMembersModel : public shared::TOrderedVectorAbstractListModel<teamfinder::TTeamMember> {
    Q_OBJECT
    Q_PROPERTY(int countAccepted READ countAccepted NOTIFY countChanged)
    Q_PROPERTY(int countInvited READ countInvited NOTIFY countChanged)
    Q_PROPERTY(int countRejected READ countRejected NOTIFY countChanged)
    Q_PROPERTY(int countPending READ countPending NOTIFY countChanged)
    // Of those that are accepted.
    Q_PROPERTY(int countDruid READ countDruid NOTIFY countChanged)
    Q_PROPERTY(int countKnight READ countKnight NOTIFY countChanged)
    Q_PROPERTY(int countPaladin READ countPaladin NOTIFY countChanged)
    Q_PROPERTY(int countSorcerer READ countSorcerer NOTIFY countChanged)

public:
    void showMembers(std::vector<teamfinder::TTeamMember> members, const QString& ownName);

    int countAccepted() const { return countOf(teamfinder::TeamFinderStatusAccepted); }
    int countInvited() const { return countOf(teamfinder::TeamFinderStatusInvited); }
    int countRejected() const { return countOf(teamfinder::TeamFinderStatusRejected); }
    int countPending() const { return countOf(teamfinder::TeamFinderStatusRequest); }
    int countDruid() const { return countAcceptedOf(4); }
    int countKnight() const { return countAcceptedOf(1); }
    int countPaladin() const { return countAcceptedOf(2); }
    int countSorcerer() const { return countAcceptedOf(3); }

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const teamfinder::TTeamMember& member, int role) const override;

signals:
    void countChanged();

private:
    int countOf(teamfinder::ETeamFinderStatus status) const;
    int countAcceptedOf(int vocation) const;

    QString ownName;
};

}
