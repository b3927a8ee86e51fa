#pragma once

#include "shared/qmlsupport/filtermodel.h"
#include "shared/qmlsupport/partialupdatevectorabstractlistmodel.h"
#include "teamfinder/teamfinderdata.h"
#include "teamfinder/teamsettings.h"

#include <array>

namespace velmo::teamfinder {
class TTeamfinderActivityNameResolver;
}

namespace velmo::gamewindow {

/// A team with the texts by which it is shown, sorted and found.
struct TListedTeam : teamfinder::TTeamData {
    TListedTeam(const TTeamData& team, const teamfinder::TTeamfinderActivityNameResolver& names);

    bool operator==(const TListedTeam&) const = default;

    QString typeName;
    QString name;
    QString alias;
    /// All of these and the leader's name.
    QString searchText;
};

/// All teams that look for members.
class TTeamsListModel : public shared::TPartialUpdateVectorAbstractListModel<TListedTeam> {
public:
    const std::vector<TListedTeam>& getTeams() const { return entries; }
    /// Marks the player's own team.
    void setOwnName(const QString& name);

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TListedTeam& team, int role) const override;

private:
    QString ownName;
};

/// The teams that pass the player's filters, those first to which he has applied. The filters begin with what suits his
/// own character. Levels and sizes are texts, empty for none.
class TTeamsListSortProxyModel : public shared::TFilterModel {
    Q_OBJECT
    /// Without the filters.
    Q_PROPERTY(int numberOfTeams READ numberOfTeams NOTIFY numberOfTeamsChagned)
    /// That the team must take.
    Q_PROPERTY(QString filterLevel READ getFilterLevel WRITE setFilterLevel NOTIFY filterChanged)
    Q_PROPERTY(QString minTeamSize READ getMinTeamSize WRITE setMinTeamSize NOTIFY filterChanged)
    Q_PROPERTY(QString maxTeamSize READ getMaxTeamSize WRITE setMaxTeamSize NOTIFY filterChanged)
    Q_PROPERTY(bool druidWanted READ isDruidWanted WRITE setDruidWanted NOTIFY filterChanged)
    Q_PROPERTY(bool knightWanted READ isKnightWanted WRITE setKnightWanted NOTIFY filterChanged)
    Q_PROPERTY(bool paladinWanted READ isPaladinWanted WRITE setPaladinWanted NOTIFY filterChanged)
    Q_PROPERTY(bool sorcererWanted READ isSorcererWanted WRITE setSorcererWanted NOTIFY filterChanged)
    Q_PROPERTY(QString nameFilter READ getNameFilter WRITE setNameFilter NOTIFY filterChanged)
    Q_PROPERTY(bool showBosses READ showsBosses WRITE setShowBosses NOTIFY filterChanged)
    Q_PROPERTY(bool showHunts READ showsHunts WRITE setShowHunts NOTIFY filterChanged)
    Q_PROPERTY(bool showQuests READ showsQuests WRITE setShowQuests NOTIFY filterChanged)
    Q_PROPERTY(bool showOther READ showsOther WRITE setShowOther NOTIFY filterChanged)
    /// How many minutes after the wanted time a team may start.
    Q_PROPERTY(uint jitterTime READ getJitterTime WRITE setJitterTime NOTIFY filterChanged)
    Q_PROPERTY(QObject* startTimeManager READ startTimeManager CONSTANT)

public:
    TTeamsListSortProxyModel();

    void setTeams(const std::vector<teamfinder::TTeamData>& newTeams,
                  const teamfinder::TTeamfinderActivityNameResolver& names);
    void resetFilter();
    /// Only the first time after the filter was reset.
    void setFilterFromPlayer(const QString& name, int level, int vocation);

    int numberOfTeams() const { return source.rowCount(); }
    QString getFilterLevel() const { return numberText(filter.level); }
    void setFilterLevel(const QString& level) { change(filter.level, level.toUInt()); }
    QString getMinTeamSize() const { return numberText(filter.minTeamSize); }
    void setMinTeamSize(const QString& size) { change(filter.minTeamSize, size.toUInt()); }
    QString getMaxTeamSize() const { return numberText(filter.maxTeamSize); }
    void setMaxTeamSize(const QString& size) { change(filter.maxTeamSize, size.toUInt()); }
    bool isDruidWanted() const { return filter.vocations & teamfinder::Druids; }
    void setDruidWanted(bool wanted) { setVocationWanted(teamfinder::Druids, wanted); }
    bool isKnightWanted() const { return filter.vocations & teamfinder::Knights; }
    void setKnightWanted(bool wanted) { setVocationWanted(teamfinder::Knights, wanted); }
    bool isPaladinWanted() const { return filter.vocations & teamfinder::Paladins; }
    void setPaladinWanted(bool wanted) { setVocationWanted(teamfinder::Paladins, wanted); }
    bool isSorcererWanted() const { return filter.vocations & teamfinder::Sorcerers; }
    void setSorcererWanted(bool wanted) { setVocationWanted(teamfinder::Sorcerers, wanted); }
    const QString& getNameFilter() const { return filter.name; }
    void setNameFilter(const QString& name) { change(filter.name, name); }
    bool showsBosses() const { return filter.types[teamfinder::Boss]; }
    void setShowBosses(bool shown) { change(filter.types[teamfinder::Boss], shown); }
    bool showsHunts() const { return filter.types[teamfinder::Hunt]; }
    void setShowHunts(bool shown) { change(filter.types[teamfinder::Hunt], shown); }
    bool showsQuests() const { return filter.types[teamfinder::Quest]; }
    void setShowQuests(bool shown) { change(filter.types[teamfinder::Quest], shown); }
    bool showsOther() const { return filter.types[teamfinder::Other]; }
    void setShowOther(bool shown) { change(filter.types[teamfinder::Other], shown); }
    uint getJitterTime() const { return filter.jitterMinutes; }
    void setJitterTime(uint minutes) { change(filter.jitterMinutes, minutes); }
    QObject* startTimeManager() { return &startTime; }

signals:
    void numberOfTeamsChagned();

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    struct TFilter {
        // 0 for none.
        uint level = 0;
        uint minTeamSize = 0;
        uint maxTeamSize = 0;
        quint8 vocations = 0;
        QString name{};
        std::array<bool, 5> types{true, true, true, true, true};
        uint jitterMinutes = 0;

        bool operator==(const TFilter&) const = default;
    };

    static QString numberText(uint number) { return number == 0 ? QString() : QString::number(number); }
    void setVocationWanted(teamfinder::EVocationBit vocation, bool wanted);
    bool startsInTime(quint32 teamStart) const;

    TTeamsListModel source;
    TFilter filter;
    teamfinder::TTeamStartTimeManager startTime{false};
    bool isFilterSetUp = false;
};

}
