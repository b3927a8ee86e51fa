#pragma once

#include "shared/qmlsupport/filtermodel.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"
#include "teamfinder/teamfinderdata.h"

#include <array>

namespace velmo::cyclopedia {
class TCyclopediaMapStaticDataStorage;
}
namespace velmo::teamfinder {
class TTeamfinderActivityNameResolver;
}

namespace velmo::gamewindow {

/// Something that a team can be for, with its texts.
struct TActivity {
    TActivity(const teamfinder::TTeamActivity& activity, const teamfinder::TTeamfinderActivityNameResolver& names);

    teamfinder::TTeamActivity activity;
    QString typeName;
    QString name;
    QString alias;
    /// All of these, for the search.
    QString searchText;
};

/// All bosses, hunting grounds and quests, and some general entries before them.
std::vector<TActivity> allActivities(const std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage>& map);

class TActivitiesModel : public shared::TSimpleVectorAbstractListModel<TActivity> {
public:
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TActivity& activity, int role) const override;
    const std::vector<TActivity>& getActivities() const { return entries; }
};

/// The activities that the player searches for, by type and name.
class TActivitiesSortProxyModel : public shared::TFilterModel {
    Q_OBJECT
    Q_PROPERTY(QString nameFilter READ getNameFilter WRITE setNameFilter NOTIFY filterChanged)
    Q_PROPERTY(bool showBosses READ showsBosses WRITE setShowBosses NOTIFY filterChanged)
    Q_PROPERTY(bool showHunts READ showsHunts WRITE setShowHunts NOTIFY filterChanged)
    Q_PROPERTY(bool showQuests READ showsQuests WRITE setShowQuests NOTIFY filterChanged)
    Q_PROPERTY(bool showOther READ showsOther WRITE setShowOther NOTIFY filterChanged)

public:
    TActivitiesSortProxyModel();

    void setActivities(std::vector<TActivity> activities) { model.setEntries(std::move(activities)); }
    /// Null for a row that isn't there.
    const TActivity* activityAt(int row) const;

    const QString& getNameFilter() const { return nameFilter; }
    void setNameFilter(const QString& filter) { change(nameFilter, filter); }
    bool showsBosses() const { return shownTypes[teamfinder::Boss]; }
    void setShowBosses(bool shown) { change(shownTypes[teamfinder::Boss], shown); }
    bool showsHunts() const { return shownTypes[teamfinder::Hunt]; }
    void setShowHunts(bool shown) { change(shownTypes[teamfinder::Hunt], shown); }
    bool showsQuests() const { return shownTypes[teamfinder::Quest]; }
    void setShowQuests(bool shown) { change(shownTypes[teamfinder::Quest], shown); }
    bool showsOther() const { return shownTypes[teamfinder::Other]; }
    void setShowOther(bool shown) { change(shownTypes[teamfinder::Other], shown); }

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    TActivitiesModel model;
    QString nameFilter;
    std::array<bool, 5> shownTypes{true, true, true, true, true};
};

}
